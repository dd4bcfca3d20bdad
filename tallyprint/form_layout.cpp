#include "tallyprint/form_layout.h"

#include <vector>

#include "common/records/programs.h"

using namespace ui;

namespace {

enum : int { kHeadings = 10, kPages, kCaptions, kColumn, kPage };
constexpr Colour kBlack = {}, kBlue = {0, 0, 191}, kYellow = {255, 255, 0}, kRed = {223, 0, 0}, kSkyBlue = {166, 202, 240},
                 kPaper = {255, 255, 255};

const Control kCommands[] = {
    // clang-format off
    {Frame,    kColumn,            {0, 0, 84, 326}},
    {Label,    kModeName,          {2, 4, 80, 9}, " 《  選択モード  》 "},
    {Button,   kModeButtons,       {2, 18, 80, 14}, "[F 1]　帳票指定\t[F 2]　頁 指 定\t[F 3]　日付変更\t[F 4]　集　　計\t[F 5]　印　　刷", {0, 16}},
    {Radio,    {kGothic, kMincho}, {4, 102, 76, 10}, "ＭＳゴシック\tＭＳ明朝", {0, 12}},
    {Button,   {kF10, kEscape},    {2, 130, 80, 14}, "[F10]　終　　了\t[ESC]　取り消し", {0, 16}},
    {Label,    kCaptions,          {4, 170, 80, 8}, "[印刷日付]"},
    {Label,    kDate,              {4, 182, 80, 8}},
    {Edit,     kDateEdits,         {4, 180, 12, 12}},
    {Label,    kCaptions,          {4, 202, 80, 8}, "マイナス符号"},
    {DropDown, kMinusSign,         {4, 212, 36, 13}},
    {Label,    kCaptions,          {4, 242, 80, 8}, "[鉄筋集計単位]"},
    {Radio,    {kMetres, kTons},   {4, 253, 76, 10}, "ｍ（ﾒｰﾄﾙ）\tton（ﾄﾝ）", {0, 12}},
    {Label,    kCaptions,          {4, 285, 80, 8}, "[画面出力ﾌｫﾝﾄｻｲｽﾞ]"},
    {DropDown, kScreenSize,        {4, 295, 36, 13}},
    // clang-format on
};

struct Block {  // of reports, one below the other
  int first, last, x, y, width;
};
constexpr int kRowStep = 14;
// clang-format off
constexpr Block
    kVolumes =              {kDetailVolume1, kBuildoutDetail, 88, 42, 51},
    kSlits =                {kSlitSealing, kSlitSealing, 88, 256, 40},
    kIntermediate =         {kMemberIntermediate, kStoreyIntermediate, 252, 42, 108},
    kGrand =                {kMemberGrand, kStoreyOther, 252, 84, 108},
    kBuildoutIntermediate = {kBuildoutMemberIntermediate, kBuildoutStoreyIntermediate, 252, 212, 108},
    kBuildoutGrand =        {kBuildoutMemberGrand, kBuildoutStoreyGrandBars, 252, 254, 108};
// clang-format on
constexpr const char* kPreviewCaptions[] = {"画(&A)", "画(&B)", "画(&C)", "画(&D)", "画(&E)", "画(&F)", "画(&G)", "画(&H)",
                                            "画(&I)", "画(&J)", "画(&K)", "画(&L)", "画(&M)", "画(&N)", "画(&P)"};
static_assert(std::size(kPreviewCaptions) == kShownReports);

void AddTitle(std::vector<Control>& to, const Block& block, const char* title, int above) {
  to.push_back({Label, kHeadings, {block.x, block.y - above, 100, 8}, title});
}

void AddReports(std::vector<Control>& to, const Block& block, bool withHead = true) {
  const int pages = block.x + 11 + block.width;
  if (withHead) to.push_back({Label, kPages, {pages, block.y - 20, 76, 8}, "印刷する頁範囲\t開始 ～ 終り (最終)", {0, 9}});
  for (int report = block.first, y = block.y; report <= block.last; ++report, y += kRowStep) {
    to.push_back({Label, kMarks + report, {block.x, y + 2, 8, 8}});
    to.push_back({CheckBox, kBoxes + report, {block.x + 9, y, block.width, 11}});
    to.push_back({Label, kRanges + report, {pages, y + 2, 76, 8}});
    if (report != kAllGroups) {  // its one page
      to.push_back({Edit, kStartPages + report, {pages - 1, y, 21, 12}});
      to.push_back({Edit, kEndPages + report, {pages + 29, y, 21, 12}});
    }
    if (report > kBuildoutDetail)
      to.push_back({Button, kPreviews + report, {pages + 79, y - 1, 26, 13}, kPreviewCaptions[report - kMemberIntermediate]});
  }
}

std::vector<Control> Controls() {
  std::vector<Control> all(std::begin(kCommands), std::end(kCommands));
  AddTitle(all, kVolumes, "明細表（巻）", 20);
  AddReports(all, kVolumes);
  AddTitle(all, kSlits, "構造スリット・他集計表", 31);
  AddReports(all, kSlits);
  all.push_back({Label, kPlanChanged, {88, 284, 140, 8}, "※　拾い出しの後で、建物のデータが\t　　変更されています。", {0, 10}});

  all.push_back({Tabs, kTabs, {230, 2, 277, 14}});
  all.push_back({Frame, kPage, {230, 16, 277, 172}});
  AddTitle(all, kIntermediate, "中間集計表", 20);
  AddReports(all, kIntermediate);
  AddTitle(all, kGrand, "大集計表", 12);
  AddReports(all, kGrand, false);
  all.push_back({CheckBox, kEveryGroup, {252, 172, 112, 11}, "全てのグループを印刷する"});
  all.push_back({Button, kSpreadsheet, {382, 170, 122, 14}, "[F12] 集計データ出力 (EXCEL)"});

  AddTitle(all, kBuildoutIntermediate, "ふかし中間集計表", 20);
  AddReports(all, kBuildoutIntermediate);
  AddTitle(all, kBuildoutGrand, "ふかし大集計表", 12);
  AddReports(all, kBuildoutGrand, false);
  all.push_back({CheckBox, kWithoutBlocks, {88, 314, 180, 11}});
  all.push_back({Button, kCheckList, {382, 312, 122, 14}, "[&Q] 階別符号別チェックリスト"});
  all.push_back({Label, kHelpLine, {4, 330, 500, 8}});
  return all;
}

const std::vector<Control> kControls = Controls();
const Tint kTints[] = {
    {kColumn, kBlack, kSkyBlue}, {kPage, kBlack, kPaper}, {kModeName, kYellow, kBlue}, {kDate, kRed},       {kCaptions, kBlue},
    {kHeadings, kBlue},          {kMarks, kRed},          {OfReports(kMarks), kRed},   {kEveryGroup, kRed}, {kPlanChanged, kRed}};

}  // namespace

// With its title bar it fits a screen of 720 pixels
const Layout kFormLayout = {kTallyprint.title, 510, 342, kControls, kTints, {236, 236, 236}, 12, platform::Face::Gothic};

const char* HelpLine(int focused) {
  static constexpr struct {
    Ids ids;
    const char* text;
  } kLines[] = {
      // clang-format off
      {kF1,             "※　印刷する帳票を指定します。"},
      {kF2,             "※　印刷するページを指定します。"},
      {kF3,             "※　印刷日付を指定します。"},
      {kF4,             "※　再集計します。"},
      {kF5,             "※　帳票を印刷します。"},
      {kF10,            "※　処理を終了します。"},
      {kEscape,         "※　印刷中の物件をキャンセルします。"},
      {InRow(kPreviews),   "※　印刷する内容を画面に表示します。"},
      {kBoxesInRow,        "※　印刷する帳票を指定します。（チェック“●”==> 印刷する）"},
      {InRow(kStartPages), "※　印刷物の開始頁を指定します。"},
      {InRow(kEndPages),   "※　印刷物の終了頁を指定します。"},
      // clang-format on
  };
  for (const auto& line : kLines)
    if (line.ids.Has(focused)) return line.text;
  return "";
}

void PaintBoxKeys(Canvas& canvas, int focused) {
  constexpr Ids kShownWith = {kBoxes + 3, kBoxesInRow.last};
  if (!kShownWith.Has(focused)) return;
  constexpr struct {
    int y;
    const char *key, *text;
  } kKeys[] = {{0, "Insert", "ここから下を全て指定"}, {28, "Delete", "ここから下を全て解除"}};
  constexpr Point kCorner = {176, 560};
  canvas.SetFont({platform::Face::Gothic, 16, 8});
  canvas.SetPen({platform::Pen::Solid, 1, {128, 128, 128}});
  canvas.SetBrush({platform::Brush::Solid, kPaper});
  for (const auto& [y, key, text] : kKeys) {
    canvas.Rectangle({kCorner.x, kCorner.y + y, kCorner.x + 60, kCorner.y + y + 22}, 6);
    canvas.Text({kCorner.x + 6, kCorner.y + y + 3}, key);
    canvas.Text({kCorner.x + 70, kCorner.y + y + 3}, text);
  }
}
