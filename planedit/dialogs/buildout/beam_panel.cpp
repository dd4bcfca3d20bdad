#include "planedit/dialogs/buildout/beam_panel.h"

#include "common/buildout/beam_buildout_bars.h"
#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "planedit/dialogs/buildout/stirrup_choice.h"

using namespace beam_figure;

namespace {

bool IsThicker(const BeamPlacementRecord& beam) {
  return std::ranges::any_of(beam.buildoutThickness, [](int mm) { return mm != 0; });
}

}  // namespace

Cad_7g::Cad_7g(Dialog& host, PlanWindow& plan, const plan::Beam* one)
    : BuildoutPanel(host, plan, kLayout), one_(one ? std::optional(*one) : std::nullopt) {}

Lie Cad_7g::PickedLie() const {
  if (state_.pickMode == plan::PickMode::BeamArc || (one_ && plan::ShapeOf(*one_) == MemberShape::Arc)) return Lie::Arc;
  const plan::Segment line = state_.picked.FirstTwo();
  return line.a.x == line.b.x ? Lie::AlongY : Lie::Other;
}

void Cad_7g::ShowSpec() {
  for (int face = 0; face < 4; ++face) ShowFace(face, state_.placement.beam.buildoutThickness[face]);
  thicker_ = IsThicker(state_.placement.beam);
  ShowLength(*this, one_ ? std::optional(plan::BeamLength(*one_)) : std::nullopt);
  ShowSides(*this, PickedLie(), state_.placement.beam, one_.has_value());
  ShowSection(0, 0);
}

void Cad_7g::ShowSection(int family, int section) {
  beam_figure::ShowSection(*this, plan::Registered(state_.now.sections.BeamsOf(family), section));
  if (const auto& beam = state_.placement.formwork.beam)
    ShowFormwork(*this, state_.keyPlan, PickedLie(),
                 {{{beam->side1Formwork, beam->soffit1Width, beam->soffit1Formwork},
                   {beam->side2Formwork, beam->soffit2Width, beam->soffit2Formwork}}});
}

void Cad_7g::EvEntered(int id) {
  BeamPlacementRecord& beam = state_.placement.beam;
  beam.buildoutThickness[id - kFaces] = Number(Entry(id));
  if (takeoff::RulesOutJoint(beam)) beam.buildoutMode = takeoff::BeamBuildout::kNoJoint;
  if (id < kFaces + 3) return void(Focus(id + 1));
  Focus(kToFaces);
  const bool noMore = std::exchange(thicker_, IsThicker(beam)) && !thicker_;
  if (noMore) beam.buildoutMode = takeoff::BeamBuildout::kNoJoint;  // its stirrups went with it; a joint alone stays
  if (takeoff::RulesOutJoint(beam)) return ReturnToHost();
  Open(std::make_unique<Cad_7gs>(*this, beam));
}

void Cad_7g::Command(int id) {
  if (!TakeRunThrough(*this, id, state_.placement.beam)) return BuildoutPanel::Command(id);
  ShowSides(*this, PickedLie(), state_.placement.beam, one_.has_value());
}

int Cad_7g::EvMessage(ui::Message message) {
  if (message.number == UM_STIRRUP_CLOSED) ReturnToHost();
  return 0;
}

void Cad_7g::EvPaint(ui::Canvas& canvas) {
  const auto& beam = state_.placement.formwork.beam;
  Draw(canvas, beam && (beam->soffit1Formwork > 0 || beam->soffit2Formwork > 0));
}
