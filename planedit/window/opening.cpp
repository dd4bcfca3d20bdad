// The dialogs and boxes of the plan window: made, placed, and their answers taken to the controller
#include "common/core/number.h"
#include "planedit/dialogs/members/eccentricity_dialog.h"
#include "planedit/dialogs/members/haunch_dialog.h"
#include "planedit/dialogs/members/height_dialog.h"
#include "planedit/dialogs/members/member_panel.h"
#include "planedit/dialogs/value_popups.h"
#include "planedit/dialogs/walls/move_box.h"
#include "planedit/window/plan_editor.h"
#include "ui/messages.h"

namespace {

constexpr const char* kSlits = "構造スリット厚を再計算する";

std::vector<Options::Mark> KindMarks() {
  std::vector<Options::Mark> marks;
  for (int kind = 1; kind <= 6; ++kind) marks.push_back({plan::NameOfKind(kind)});
  return marks;
}

int KindsOf(const std::vector<bool>& marks) {
  int kinds = 0;
  for (int kind = 1; kind <= 6; ++kind)
    kinds |= marks[static_cast<std::size_t>(kind) - 1] ? MaskOf(static_cast<plan::MemberKind>(kind)) : 0;
  return kinds;
}

}  // namespace

void Cad_1::OpenDialog(plan::Waiting answer) {
  using enum plan::Waiting;
  switch (answer) {
    case StoreyList: return OpenStoreyList();
    case CopyBox: return OpenCopyBox();
    case ClearBox: return OpenClearBox();
    case DisplayBox: return OpenDisplayBox();
    case SectionBox: return OpenSectionBox();
    case MemberSet: Open(std::make_unique<Cad_7>(*this)); return;
    case Haunch: Open(std::make_unique<Cad_11>(*this)); return;
    case Eccentricity: Open(std::make_unique<Cad_12>(*this)); return;
    case ColumnHeight: Open(std::make_unique<Cad_16>(*this)); return;
    case MoveBox: return ShowMoveBox();
    case ValuePopup: return ShowPopup(*valuePopup_);
    case LevelPopup: return ShowPopup(*levelPopup_);
    default: return;
  }
}

// ---- boxes --------------------------------------------------------------------------------------------------------

void Cad_1::OpenStoreyList() {  // from the highest to the foundation
  const int storeys = Storeys(project_.state.keyPlan);
  std::vector<std::string> lines;
  for (int storey = storeys; storey >= 0; --storey) lines.push_back(Format("%2d: %s", storey, NameOf(project_, storey).c_str()));
  Open(std::make_unique<StoreyList>(*this, lines, storeys - project_.state.currentStorey, [this, storeys](std::optional<int> line) {
    Run([&] { controller_.ChooseStorey(line ? std::optional(storeys - *line) : std::nullopt); });
  }));
}

void Cad_1::OpenCopyBox() {
  Options options{"階のコピー", "※ コピーする部材と、コピー先の階", {}, KindMarks()};
  std::vector<int> storeys;
  for (int storey = Storeys(project_.state.keyPlan); storey >= 0; --storey) {
    if (storey == project_.state.currentStorey) continue;
    storeys.push_back(storey);
    options.marks.push_back({NameOf(project_, storey)});
  }
  options.marks.push_back({kSlits, SlitsAreRefitted()});
  Open(std::make_unique<OptionBox>(*this, options, [this, storeys](const std::optional<OptionBox::Choice>& choice) {
    plan::CopyChoice copy;
    if (choice) {
      copy.kinds = KindsOf(choice->marks);
      copy.slits = choice->marks.back();
      for (std::size_t i = 0; i < storeys.size(); ++i)
        if (choice->marks[6 + i]) copy.storeys.push_back(storeys[i]);
    }
    Run([&] { controller_.CopyStorey(copy); });
  }));
}

void Cad_1::OpenClearBox() {
  constexpr int kAll = 0x20;
  Open(std::make_unique<OptionBox>(*this, Options{"階のクリア", "※ 削除する部材", {"階の全体", "範囲を指定"}, KindMarks()},
                                   [this](const std::optional<OptionBox::Choice>& choice) {
                                     const int kinds = choice ? KindsOf(choice->marks) : 0;
                                     const int all = choice && choice->way == 0 && kinds != 0 ? kAll : 0;
                                     Run([&] { controller_.Answer(105, kinds | all); });
                                   }));
}

void Cad_1::OpenSectionBox() {
  const Options options{"伏図再計算の確認",
                        "※　コンクリート寸法を再計算します。",
                        {"当階のみ再計算する。", "全階を再計算する。"},
                        {{kSlits, SlitsAreRefitted()}},
                        "始めてもいいですか？"};
  Open(std::make_unique<OptionBox>(*this, options, [this](const std::optional<OptionBox::Choice>& choice) {
    using enum plan::Controller::Refit;
    const auto refit = !choice ? kNone : choice->way == 0 ? kThisStorey : kAllStoreys;
    Run([&] { controller_.ChangeSections(refit, choice && choice->marks[0]); });
  }));
}

void Cad_1::OpenDisplayBox() {
  static constexpr struct {
    const char* text;
    int plan::DisplayOptions::*word;
    int bit;
  } kRows[] = {
      // clang-format off
      {"柱の符号",             &plan::DisplayOptions::names,          plan::kColumns},
      {"梁の符号",             &plan::DisplayOptions::names,          plan::kBeams},
      {"スラブの符号",         &plan::DisplayOptions::names,          plan::kSlabs},
      {"独立基礎の符号",       &plan::DisplayOptions::names,          plan::kIsolatedFootings},
      {"連続基礎の符号",       &plan::DisplayOptions::names,          plan::kContinuousFootings},
      {"壁の符号",             &plan::DisplayOptions::names,          plan::kWalls},
      {"建具の符号",           &plan::DisplayOptions::names,          plan::kFittings},
      {"ｺﾝｸﾘｰﾄの名称",         &plan::DisplayOptions::names,          0x100},
      {"他ﾚﾍﾞﾙの梁は符号なし", &plan::DisplayOptions::plainOffLevel,  plan::kBeams},
      {"他ﾚﾍﾞﾙの床は符号なし", &plan::DisplayOptions::plainOffLevel,  plan::kSlabs},
      {"他ﾚﾍﾞﾙの梁を目立たす", &plan::DisplayOptions::offLevelGround, plan::kBeams},
      {"補助線と寸法",         &plan::DisplayOptions::auxiliaryLines, 1},
      {"継手の位置",           &plan::DisplayOptions::jointMarks,     1},
      {"継手の数",             &plan::DisplayOptions::joints,         1},
      {"明細番号",             &plan::DisplayOptions::detailNumbers,  1},
      {"構造スリット",         &plan::DisplayOptions::slits,          1},
      // clang-format on
  };
  Options options{"表示設定", "", {}};
  for (const auto& row : kRows) options.marks.push_back({row.text, (project_.state.display.*row.word & row.bit) != 0});
  Open(std::make_unique<OptionBox>(*this, options, [this](const std::optional<OptionBox::Choice>& choice) {
    plan::DisplayOptions display = project_.state.display;
    for (std::size_t row = 0; choice && row < std::size(kRows); ++row) {
      int& word = display.*kRows[row].word;
      word = choice->marks[row] ? word | kRows[row].bit : word & ~kRows[row].bit;
    }
    Run([&] { controller_.SetDisplay(display); });
  }));
}

bool Cad_1::SlitsAreRefitted() const { return project_.state.spec.RuleWord(4306) != 0; }

// ---- windows that live as long as the plan ------------------------------------------------------------------------

void Cad_1::ShowMoveBox() {  // beside the line, on the side away from the middle
  constexpr int kGap = 20;
  platform::Send(moveBox_->Handle(), {UM_MOVE_REFRESH});
  const ui::Rect area = PlanArea(), box = moveBox_->Place();
  const int width = box.right - box.left, height = box.bottom - box.top;
  const auto& [a, b] = project_.state.picked.FirstTwo();
  const ui::Point from = project_.state.scope.ToScreen(a), to = project_.state.scope.ToScreen(b);
  const bool right = (from.x + to.x) / 2 > (area.right - area.left) / 2;
  const int left = area.left + (right ? std::max(from.x, to.x) + kGap : std::min(from.x, to.x) - kGap - width);
  const int x = std::clamp(left, area.left, std::max(area.right - width, area.left));
  const int y = std::clamp(area.top + to.y - height / 2, area.top, std::max(area.bottom - height, area.top));
  moveBox_->SetPlace(0, {x, y, x + width, y + height});
  moveBox_->Show(0);
}

void Cad_1::ShowPopup(ui::Dialog& popup) {
  constexpr int kLeft = 750, kGap = 5;
  const ui::Rect area = PlanArea(), place = popup.Place();
  const ui::Point at{area.left + kLeft, area.bottom + kGap};
  popup.SetPlace(0, {at.x, at.y, at.x + place.right - place.left, at.y + place.bottom - place.top});
  popup.Show(0);
  platform::Send(popup.Handle(), {UM_SET_POPUP_MODE, controller_.popupMode});
}

void Cad_1::HidePopups() {
  const auto hide = [&](ui::Dialog& popup, plan::Waiting answer) {
    if (popup.Shown() && controller_.WaitsFor() != answer) popup.Show(0, false);
  };
  hide(*valuePopup_, plan::Waiting::ValuePopup);
  hide(*levelPopup_, plan::Waiting::LevelPopup);
}
