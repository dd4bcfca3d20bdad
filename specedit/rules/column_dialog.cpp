// How the bars of columns end and lap, and where foundation columns are tallied
#include <utility>

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum ColumnRules::Into;

enum : int { kLap = 306, kCornersHooked, kAllHooked, kCategory };

RuleForm FormOf(ColumnRules& column) {
  const auto into = [&](ColumnRules::Into where, const char* beyond) -> std::vector<RuleCell> {
    return {LengthField{201 + where, &column.anchorage[where]}, Sign(beyond), LengthField{301 + where, &column.added[where]}};
  };
  // clang-format off
  return {.caption = "躯体別配筋（４．柱）", .width = 300, .height = 215, .report = {UM_MEMBER_RULES_DONE, kF4},
          .tables = {{{4, 12}, 52, 94, "鉄筋の名称", "     定着長・余長", {
              {1, "上階定着長",   into(kStoreyAbove, "かつＤ＋")},
              {2, "下階　〃　",   into(kStoreyBelow, "かつＤ＋")},
              {3, "基礎内定着",   into(kFooting, "かつHf＋"), RuleRow::kLine},
              {4, "柱脚筋余長",   {LengthField{304, &column.footExtra}}},
              {5, "柱頭筋余長",   {LengthField{305, &column.headExtra}}, RuleRow::kLine},
              {6, "継手長",       {LengthField{kLap, &column.lap}}, RuleRow::kLine},
              {7, "最上階ﾌｯｸ",    {ui::Control{ui::Radio, {kCornersHooked, kAllHooked}, {4, 0, 70, 10}, "四隅に付ける\t全てに付ける", {0, kRowHeight}}}},
              {0, "",             {}, RuleRow::kLine},
              {8, "基礎柱集計先", {ui::Control{ui::DropDown, kCategory, {4, 0, 84, 11}}}}}}},
          .units = {{{201, 203}, -80, -70}, {{301, 306}, -160, -150}},
          .tints = {{{kCornersHooked, kAllHooked}, kBlue, kWhite}},
          .figure = ColumnFigure(),
          .moves = {{kEnter, kLap, kCornersHooked}, {kEnter, {kCornersHooked, kAllHooked}, ui::By(+1)}, {kEnter, kCategory, kF10},
                    {kUp, {kCornersHooked, kAllHooked}, ui::By(-1)}, {kDown, kCornersHooked, kAllHooked}, {kDown, kAllHooked, kF10}},
          .hints = {{{kCornersHooked, kAllHooked}, "※　スペースキーで選択して下さい。"}},
          .wrongMode = {ui::kAnything, true, "入力モードが異常です。！"}};
  // clang-format on
}

class Ksn_34 : public RuleDialog {
 public:
  Ksn_34(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.column)) {}

 private:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool StoreCategory();
  bool TakeEntry(int id, std::string& text) override;
  void EvCommand(int key) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int) override { listOpen_ = false; }

  std::optional<int> storedCategory_;  // none: the options of the take-off could not be read
  bool listOpen_ = false;
};

void Ksn_34::ShowSpec() {
  RuleDialog::ShowSpec();
  Tick(session_.spec.column.allHooked == 0 ? kCornersHooked : kAllHooked);

  std::vector<std::string> lines = NumberedLines(session_.plan.tallyName);
  lines.insert(lines.begin(), " 0: 変更しない");
  const int categories = static_cast<int>(lines.size());
  Fill(kCategory, std::move(lines));
  if (TakeoffOptions options{}; ReadTakeoffOptions(Owner().Handle(), session_.Folder(), options))
    storedCategory_ = options.word[TakeoffOptions::FoundationColumnGroup];
  if (const int category = storedCategory_.value_or(0); 0 <= category && category < categories) Select(kCategory, category);
}

bool Ksn_34::StoreSpec() {
  if (!StoreCategory()) return false;
  session_.spec.column.allHooked = Ticked(kCornersHooked) ? 0 : 1;
  return RuleDialog::StoreSpec();
}

bool Ksn_34::StoreCategory() {
  const int category = Selected(kCategory);
  if (!storedCategory_ || category < 0 || category == *storedCategory_) return true;
  return UpdateRecord<TakeoffOptions>(Handle(), PathOf(session_.Folder(), "d-hir.dat"),
                                      [&](TakeoffOptions& options) { options.word[TakeoffOptions::FoundationColumnGroup] = category; });
}

bool Ksn_34::TakeEntry(int id, std::string& text) {
  if (!RuleDialog::TakeEntry(id, text)) return false;
  if (text.empty()) text = "   0";
  return true;
}

void Ksn_34::EvCommand(int key) {
  if (Focused() != kCategory) return RuleDialog::EvCommand(key);
  if (key == kUp || key == kDown) return StepInList(kCategory, key == kUp ? -1 : 1);
  if (key != kF4) return RuleDialog::EvCommand(key);
  listOpen_ = !listOpen_;
  OpenList(kCategory, listOpen_);
}

void Ksn_34::EvKillFocus(int id) {
  if (std::exchange(listOpen_, false)) OpenList(kCategory, false);
  RuleDialog::EvKillFocus(id);
}

}  // namespace

std::unique_ptr<ui::Dialog> ColumnDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_34>(owner, session); }

}  // namespace specedit
