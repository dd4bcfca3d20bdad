#include "planedit/window/item_boxes.h"

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "planedit/controller/print.h"
#include "planedit/controller/storeys.h"
#include "planedit/dialogs/print_box.h"
#include "planedit/dialogs/print_program.h"

namespace {

constexpr const char* kSlits = "構造スリット厚を再計算する";

bool SlitsAreRefitted(Cad_1& window) { return window.State().spec.refitSlits != 0; }

std::vector<BoxOptions::Mark> KindMarks() {
  std::vector<BoxOptions::Mark> marks;
  for (const plan::MemberKind kind : plan::kMemberKinds) marks.push_back({NameOf(kind)});
  return marks;
}

int KindsOf(const std::vector<bool>& marks) {
  int kinds = 0;
  for (std::size_t kind = 0; kind < std::size(plan::kMemberKinds); ++kind) kinds |= marks[kind] ? MaskOf(plan::kMemberKinds[kind]) : 0;
  return kinds;
}

}  // namespace

void OpenStoreyList(Cad_1& window, const plan::Effect&) {  // from the highest to the foundation
  const int storeys = Storeys(window.State().keyPlan);
  std::vector<std::string> lines;
  for (int storey = storeys; storey >= 0; --storey) lines.push_back(Format("%2d: %s", storey, NameOf(window.Opened(), storey).c_str()));
  window.Open(
      std::make_unique<StoreyList>(window, lines, storeys - window.State().currentStorey, [&window, storeys](std::optional<int> line) {
        window.Tell([&](plan::Controller& editor) { plan::ChooseStorey(editor, line ? std::optional(storeys - *line) : std::nullopt); });
      }));
}

void OpenCopyBox(Cad_1& window, const plan::Effect&) {
  BoxOptions options{"階のコピー", "", {}, KindMarks()};
  options.marks[0].heading = "※ コピーする部材";
  std::vector<int> storeys;
  for (int storey = Storeys(window.State().keyPlan); storey >= 0; --storey) {
    if (storey == window.State().currentStorey) continue;
    storeys.push_back(storey);
    options.marks.push_back({NameOf(window.Opened(), storey), false, storeys.size() == 1 ? "※ コピー先の階" : nullptr});
  }
  options.marks.push_back({kSlits, SlitsAreRefitted(window), "※ 壁"});
  const auto read = [storeys](const std::vector<bool>& marks) {
    plan::CopyChoice copy{.kinds = KindsOf(marks), .storeys = {}, .slits = marks.back()};
    for (std::size_t i = 0; i < storeys.size(); ++i)
      if (marks[std::size(plan::kMemberKinds) + i]) copy.storeys.push_back(storeys[i]);
    return copy;
  };
  options.suffices = [read](const std::vector<bool>& marks) { return read(marks).kinds != 0 && !read(marks).storeys.empty(); };
  options.atStake = [&window, read](int, const std::vector<bool>& marks) { return QuestionBeforeCopy(window.Opened(), read(marks)); };
  window.Open(std::make_unique<OptionBox>(window, options, [&window, read](const std::optional<OptionBox::Choice>& choice) {
    window.Tell([&](plan::Controller& editor) { plan::CopyStorey(editor, choice ? read(choice->marks) : plan::CopyChoice()); });
  }));
}

void OpenClearBox(Cad_1& window, const plan::Effect&) {
  BoxOptions options{"階のクリア", "※ 削除する部材", {"階の全体", "範囲を指定"}, KindMarks()};
  options.suffices = [](const std::vector<bool>& marks) { return KindsOf(marks) != 0; };
  options.atStake = [&window](int way, const std::vector<bool>& marks) {
    return way == 0 ? QuestionBeforeClear(window.Opened(), KindsOf(marks)) : "";
  };
  window.Open(std::make_unique<OptionBox>(window, options, [&window](const std::optional<OptionBox::Choice>& choice) {
    const int kinds = choice ? KindsOf(choice->marks) : 0, all = choice && choice->way == 0 ? plan::kWholeStorey : 0;
    window.Tell([&](plan::Controller& editor) { editor.Answer(plan::AnswerCode::ClearStorey, kinds | all); });
  }));
}

void OpenSectionBox(Cad_1& window, const plan::Effect&) {
  const BoxOptions options{"伏図再計算の確認",
                           "※　コンクリート寸法を再計算します。",
                           {"当階のみ再計算する。", "全階を再計算する。"},
                           {{kSlits, SlitsAreRefitted(window)}},
                           "始めてもいいですか？"};
  window.Open(std::make_unique<OptionBox>(window, options, [&window](const std::optional<OptionBox::Choice>& choice) {
    using enum plan::Refit;
    const auto refit = !choice ? Nothing : choice->way == 0 ? ThisStorey : AllStoreys;
    window.Tell([&](plan::Controller& editor) { plan::ChangeSections(editor, refit, choice && choice->marks[0]); });
  }));
}

void OpenDisplayBox(Cad_1& window, const plan::Effect&) {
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
      {"ｺﾝｸﾘｰﾄの名称",         &plan::DisplayOptions::names,          plan::kConcreteNames},
      {"他ﾚﾍﾞﾙの梁は符号なし", &plan::DisplayOptions::plainOffLevel,  plan::kBeams},
      {"他ﾚﾍﾞﾙの床は符号なし", &plan::DisplayOptions::plainOffLevel,  plan::kSlabs},
      {"他ﾚﾍﾞﾙの梁を目立たす", &plan::DisplayOptions::offLevelGround, plan::kBeams},
      {"補助線と寸法",         &plan::DisplayOptions::auxiliaryLines, 1},
      {"継手の位置",           &plan::DisplayOptions::jointMarks,     1},
      {"継手の数",             &plan::DisplayOptions::joints,         1},
      {"明細番号",             &plan::DisplayOptions::detailNumbers,  1},
      {"構造スリット",         &plan::DisplayOptions::slits,          1},
      {"壁の型枠",             &plan::DisplayOptions::wallFormwork,   1},
      // clang-format on
  };
  BoxOptions options{"表示設定", "", {}};
  for (const auto& row : kRows) options.marks.push_back({row.text, (window.State().display.*row.word & row.bit) != 0});
  window.Open(std::make_unique<OptionBox>(window, options, [&window](const std::optional<OptionBox::Choice>& choice) {
    for (std::size_t row = 0; choice && row < std::size(kRows); ++row) {
      int& word = window.State().display.*kRows[row].word;
      word = choice->marks[row] ? word | kRows[row].bit : word & ~kRows[row].bit;
    }
    window.Tell(&plan::Controller::Rest);
  }));
}

void OpenPrintBox(Cad_1& window, const plan::Effect&) {
  const platform::Time now = platform::Now();
  ProjectRecord project{};
  Date today{};
  if (ReadKojFile(window.Handle(), window.State().folder, project)) today.year = now.year - project.eraBase;
  today.month = now.month;
  today.day = now.day;
  window.Open(std::make_unique<PrintBox>(window, today, [&window](const std::optional<plan::PrintChoice>& choice) {
    bool released = false;
    window.Tell([&](plan::Controller& editor) { released = plan::AwaitPrint(editor, choice.has_value()); });
    if (released && !StartPlanPrint(window.Handle(), window.State(), *choice)) window.Tell(&plan::Controller::EndProgram);
  }));
}
