#include "planedit/dialogs/walls/wall_lists.h"

#include "common/core/number.h"
#include "common/core/text.h"
#include "planedit/dialogs/formwork/formwork_dialog.h"
#include "planedit/dialogs/walls/wall_dialog_layout.h"

using namespace ui;
using wall_dialog::kDeleteRow;

namespace {

constexpr int kBand = 100, kTitle = 101, kHeads = 102, kFormworkLines = 200, kLines = 201, kPage = 18;

const Control kNumberedControls[] = {
    {Label, kBand, {0, 0, 81, 11}},
    {Centred, kTitle, {4, 2, 72, 8}},
    {Label, kHeads, {5, 13, 47, 8}, "No.  名  称"},
    {List, kLines, {0, 23, 81, 128}},
    {Button, kDeleteRow, {58, 11, 22, 12}, "削除"},
};
const Control kFormworkControls[] = {
    {Label, kBand, {0, 0, 65, 11}},
    {Centred, kTitle, {4, 2, 48, 8}, "No. 名  称  "},
    {List, kFormworkLines, {0, 12, 65, 96}},
};
const Tint kTints[] = {{{kBand, kTitle}, kWhite, kBlue}};
const Layout IDD_DIALOG_171 = {"", 81, 151, kNumberedControls, kTints, kLightGrey, 11};
const Layout IDD_DIALOG_172 = {"", 65, 108, kFormworkControls, kTints, kLightGrey, 11};
const KeyCommand IDA_ACCEL_171[] = {{platform::Enter, kEnter}, {platform::Escape, kEscape}, {platform::Alt + platform::F4, 999}};

std::vector<std::string> SectionLines(const plan::PlanState& state) {
  std::vector<std::string> lines = {"  0 : 壁 削 除"};
  for (const WallSectionRecord& section : state.now.sections.walls) {
    const std::string line = Format("%3d : ", static_cast<int>(lines.size())) + std::string(section.name.view());
    lines.push_back(section.bearing != 0 ? Padded(line, 12) + "(壁式)" : line);
  }
  return lines;
}

std::vector<std::string> FittingLines(const plan::PlanState& state) {
  std::vector<std::string> lines = {"  0 : 自由開口"};
  for (int row = 0; row < std::min<int>(RegisteredFittings(state.keyPlan), std::ssize(state.fittings.name)); ++row)
    lines.push_back(Format("%3d : ", row + 1) + std::string(state.fittings.name[row].view()));
  return lines;
}

class Cad_171 : public WallList {
 public:
  Cad_171(Dialog& host, Kind kind, std::vector<std::string> lines, int topLine)
      : WallList(host, IDD_DIALOG_171, IDA_ACCEL_171, kind, kLines, {248, 334}), lines_(static_cast<int>(lines.size())) {
    SetText(kTitle, kind == Sections ? "壁 断面リスト" : "建具リスト");
    Enable(kDeleteRow, kind == Fittings);
    Fill(kLines, std::move(lines));
    SetTop(kLines, topLine);
  }

 protected:
  void Command(int id) override {
    Owner().Focus(Owner().Focused());
    if (id == kDeleteRow) Owner().Key(kDeleteRow);
  }
  int EvMessage(Message message) override {
    if (message.number != UM_LIST_PAGE) return 0;
    const int by = message.word == wall_dialog::kPageDown ? kPage : -kPage;
    SetTop(kLines, std::max(by > 0 ? std::min(TopLine() + by, lines_ - kPage) : TopLine() + by, 0));
    return 1;
  }

 private:
  const int lines_;
};

class Cad_172 : public WallList {
 public:
  Cad_172(Dialog& host, const KeyPlan& building) : WallList(host, IDD_DIALOG_172, {}, Formwork, kFormworkLines, {690, 380}) {
    Fill(kFormworkLines, FormworkLines(building));
  }

 protected:
  void Command(int) override { Owner().Focus(Owner().Focused()); }
};

}  // namespace

WallList::WallList(Dialog& host, const Layout& layout, std::span<const KeyCommand> keys, Kind kind, int list, Point place)
    : PickList(host, layout, keys), kind_(kind), list_(list) {
  const Rect around = host.Place(), own = Place();
  const int left = around.left + static_cast<int>(place.x * zoom), top = around.top + static_cast<int>(place.y * zoom);
  SetPlace(0, {left, top, left + own.right - own.left, top + own.bottom - own.top});
}

void WallList::EvSelChange(int) {
  const int line = Selected(list_);
  Select(list_, -1);  // so that the same line can be picked for the next field
  if (line >= 0) return Pick(Format("%d", line));
  platform::Beep();
  Owner().Focus(Owner().Focused());
}

std::unique_ptr<WallList> MakeWallList(Dialog& host, const plan::PlanState& state, WallList::Kind kind, int topLine) {
  if (kind == WallList::Formwork) return std::make_unique<Cad_172>(host, state.keyPlan);
  return std::make_unique<Cad_171>(host, kind, kind == WallList::Sections ? SectionLines(state) : FittingLines(state), topLine);
}
