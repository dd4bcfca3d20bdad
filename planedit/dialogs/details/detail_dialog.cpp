#include "planedit/dialogs/details/detail_dialog.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"

using namespace ui;

namespace {

Rules WithReport(Rules rules, plan::AnswerCode code) {
  rules.report = ChildResult(code, -1);
  return rules;
}

int Beside(int marker, int size, int low, int high) {  // toward the middle, so that the member stays in sight
  constexpr int kGap = 20;
  const int at = marker > (low + high) / 2 ? marker - kGap - size : marker + kGap;
  return std::clamp(at, low, std::max(high - size, low));
}

BeamSectionRecord SectionOf(const plan::PlanState& state, const plan::Beam& beam) {
  const BeamSectionRecord* section = state.now.sections.Of(beam);
  return section ? *section : BeamSectionRecord{};
}

}  // namespace

DetailDialog::DetailDialog(PlanWindow& plan, const Layout& layout, plan::AnswerCode code, Rules rules)
    : PlanDialog(plan.Window(), plan, layout, IDA_ACCEL_5, WithReport(std::move(rules), code)) {}

void DetailDialog::EvInitDialog() {
  const Rect area = plan_.PlanArea(), place = Place();
  const Point marker = state_.scope.ToScreen(state_.marker);
  const int width = place.right - place.left, height = place.bottom - place.top;
  const int x = Beside(area.left + marker.x, width, area.left, area.right), y = Beside(area.top + marker.y, height, area.top, area.bottom);
  SetPlace(0, {x, y, x + width, y + height});
  ShowSpec();
}

void DetailDialog::Command(int id) { id == kCancel ? CmCancel() : PlanDialog::Command(id); }

bool DetailDialog::FollowAndChoose(int key) {
  if (key != kUp && key != kDown) return false;
  const int from = Focused();
  Follow(key);
  if (Focused() == from) return true;
  Tick(Focused());
  Command(Focused());
  return true;
}

bool DetailDialog::BeepAt(int id) {
  platform::Beep();
  Focus(id);
  return false;
}

void DetailDialog::ShowLength(int id, int mm) { SetText(id, mm != 0 ? Format("%4d", mm) : ""); }

int DetailDialog::PickedSlot() const { return state_.hits.front().member - 1; }

BeamDetailDialog::BeamDetailDialog(PlanWindow& plan, const Layout& layout, plan::AnswerCode code, std::vector<Move> moves)
    : DetailDialog(plan, layout, code, {.fields = {}, .moves = std::move(moves), .report = {}}),
      beam_(state_.now.beams[PickedSlot()]),
      section_(SectionOf(state_, beam_)),
      direction_(plan::ClassifySegment(plan::LineOf(beam_.axis))) {}

std::string BeamDetailDialog::Title() const {
  const auto [width, depth] = plan::SizesOf(state_.now.sections, beam_);
  return Format("%s (%d × %d)", std::string(CutText(section_.name.view(), 7)).c_str(), width, depth);
}

std::string BeamDetailDialog::Header() const {
  constexpr const char* kArrangements[] = {"", "", "端部/中央", "外/中/内", "", "左/中/右"};
  const auto arrangement = static_cast<std::size_t>(BeamArrangement{section_.arrangement});
  const auto [width, depth] = plan::SizesOf(state_.now.sections, beam_);
  return Format("%s (%d×%d) L=%dmm  %s", std::string(CutText(section_.name.view(), 7)).c_str(), width, depth, plan::BeamLength(beam_),
                arrangement < std::size(kArrangements) ? kArrangements[arrangement] : "");
}
