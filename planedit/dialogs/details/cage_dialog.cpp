#include "planedit/dialogs/details/cage_dialog.h"

#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "ui/figure.h"

using namespace ui;

namespace {

constexpr int kType1 = 201, kType2 = 202, kSets = 151, kArrowsAlong = 161, kDelete = 113, kHint = 900, kOk = DetailDialog::kOk;
constexpr Ids kArrowsAcross = {162, 164}, kAcross = {211, 222}, kAlong = {231, 242};

constexpr struct Row {
  int label, count, symbol, diameter;  // controls
  std::size_t set;
} kRows[] = {{131, 211, 501, 212, 0}, {141, 221, 502, 222, 1}, {132, 231, 503, 232, 0}, {142, 241, 504, 242, 1}};  // across, then along

std::vector<Control> Controls() {
  std::vector<Control> controls = {
      {Label, DetailDialog::kTitle, {6, 4, 70, 8}, "柱頭部の籠筋指定"},
      {Label, DetailDialog::kHeader, {82, 4, 110, 8}},
      {Label, DetailDialog::kText, {6, 17, 44, 8}, "籠筋タイプ"},
      {Radio, {kType1, kType2}, {22, 94, 50, 10}, "タイプ１\tタイプ２", {96, 0}},
      {Label, DetailDialog::kText, {8, 112, 20, 8}, "主筋"},
      {Label, {kSets, kSets + 1}, {36, 112, 40, 8}, "", {42, 0}},
      {Label, kArrowsAlong, {139, 112, 34, 8}},
      {Label, kArrowsAcross, {183, 131, 8, 8}, "", {0, 13}},
  };
  int y = 124;
  for (const Row& row : kRows) {
    const char* label = row.set != 0 ? "  〃" : kAcross.Has(row.count) ? "横方向" : "縦方向";
    controls.insert(controls.end(), {{Label, row.label, {8, y + 2, 26, 8}, label},
                                     {Edit, row.count, {36, y, 16, 11}},
                                     {Label, row.symbol, {56, y + 2, 17, 8}},
                                     {Edit, row.diameter, {74, y, 16, 11}}});
    y += 13;
  }
  controls.insert(controls.end(), {{Button, kOk, {28, 181, 40, 13}, "登録"},
                                   {Button, kDelete, {78, 181, 40, 13}, "削除"},
                                   {Button, DetailDialog::kCancel, {128, 181, 40, 13}, "CANCEL"},
                                   {Label, kHint, {6, 198, 184, 8}}});
  return controls;
}
const std::vector<Control> kControls = Controls();
const Tint kTints[] = {{{131, kSets + 1}, kWhite},
                       {{kArrowsAlong, kArrowsAcross.last}, kMagenta},
                       {{DetailDialog::kText, DetailDialog::kTitle}, kWhite},
                       {{kType1, kType2}, kWhite, DetailDialog::kBehindRadios},
                       {{DetailDialog::kHeader, 504}, kWhite},
                       {kHint, kMagenta}};
const Layout IDD_DIALOG_KAGO = {"柱頭部籠筋", 196, 210, kControls, kTints, DetailDialog::kBlueGround, 12};

Rules RulesOfRows() {
  Rules rules{.fields = {},
              .moves = {{kEnter, {kType1, kType2}, kRows[0].count}, {kUp, kType2, kType1}, {kDown, kType1, kType2}},
              .report = {},
              .takesTyped = true};
  const auto countOf = [](std::size_t row) { return row < std::size(kRows) ? kRows[row].count : kOk; };
  for (std::size_t i = 0; i < std::size(kRows); ++i) {
    rules.fields.insert(rules.fields.end(), {{kRows[i].count, 2, "%s"}, {kRows[i].diameter, 0, "%s"}});
    rules.moves.push_back({kEnter, {kRows[i].count, kRows[i].diameter}, countOf(i + 1), countOf(i + 2)});  // the next row may be hidden
  }
  return rules;
}

int CountOf(BarWord bars) { return bars.bars.Count(); }
int DiameterOf(BarWord bars) { return bars.bars.Diameter(); }
bool Exists(BarWord bars) { return CountOf(bars) != 0 && DiameterOf(bars) != 0; }
std::string CountText(int count) { return count > 0 ? Format("%2d", count) : ""; }

// ---- figures

using figure::Figure, figure::Stroke;
constexpr platform::Pen kMainBar = {platform::Pen::Solid, 2, kBlack}, kCageBar = {platform::Pen::Solid, 3, kRed};

Figure HeadFromTheSide(int mainBarsEnd, int cageEnds) {  // between two girders; the bars overlap between these two heights
  return {figure::Filled(figure::Around({0, 0, 160, 130}), kWhite),
          figure::Filled({{6, 10}, {154, 10}, {154, 58}, {116, 58}, {116, 126}, {44, 126}, {44, 58}, {6, 58}}, kLightGrey),
          Stroke({{53, mainBarsEnd}, {53, 126}}, kMainBar), Stroke({{107, mainBarsEnd}, {107, 126}}, kMainBar),
          Stroke({{59, cageEnds}, {59, 18}, {101, 18}, {101, cageEnds}}, kCageBar, 5)};
}

Figure HeadFromAbove() {
  Figure head = {figure::Filled(figure::Around({0, 0, 100, 100}), kLightGrey)};
  for (const int at : {24, 50, 76}) head.push_back(Stroke({{8, at}, {92, at}}, kCageBar));
  for (const int at : {26, 74}) head.push_back(Stroke({{at, 8}, {at, 92}}, kCageBar));
  for (const int x : {11, 89}) {
    for (const int y : {11, 89}) head.push_back(figure::Disc({x, y}, 4, kBlack, kBlack));
  }
  return head;
}

}  // namespace

Cad_Kago::Cad_Kago(PlanWindow& plan) : DetailDialog(plan, IDD_DIALOG_KAGO, plan::AnswerCode::CageBars, RulesOfRows()) {}

void Cad_Kago::ShowSpec() {
  constexpr const char* kShapes[] = {"矩形", "角欠", "十字", "円柱"};
  const plan::Column& column = state_.now.columns[PickedSlot()];
  if (const ColumnSectionRecord* section = state_.now.sections.Of(column)) {
    const int x = section->sizeX, y = section->sizeY, turned = column.rotation % 2;
    SetText(kHeader, Format("%s (%d×%d) %s", std::string(CutText(section->name.view(), 7)).c_str(), turned ? y : x, turned ? x : y,
                            kShapes[std::min(static_cast<unsigned>(ColumnShape{section->shape}), 3U)]));
    sets_ = {section->mainBars[0][0], section->mainBars[0][2]};
  }
  ShowSets();
  if (!Exists(sets_[0]) && !Exists(sets_[1])) {
    for (const Ids ids : {Ids(kType1, kAlong.last), Ids(kOk), Ids(kDelete)}) Enable(ids, false);
    Refuse(kCancel, "柱の主筋が入力されていません。", "Error !");
    return;
  }
  for (const Row& row : kRows) {
    const bool offered = row.set == 0 || DiameterOf(sets_[1]) != 0;
    const int count = (kAcross.Has(row.count) ? column.cageBarsAcross : column.cageBarsAlong)[row.set].value;
    SetEntry(row.count, CountText(offered ? count : 0));  // what the section has lost is not kept unseen
    for (const int id : {row.label, row.count, row.symbol, row.diameter}) Show(id, offered);
  }
  const int type = column.cageType == 2 ? kType2 : kType1;
  Tick(type);
  Focus(type);
}

void Cad_Kago::ShowSets() {
  for (const Row& row : kRows) {
    const BarWord bars = sets_[row.set];
    if (!Exists(bars)) continue;
    const std::string symbol(bars.group < EstimationSpec::kGroups ? state_.spec.mainBarSymbol[bars.group].view() : "");
    SetText(kSets + static_cast<int>(row.set), Format("%2d-%2s%d", CountOf(bars), symbol.c_str(), DiameterOf(bars)));
    SetText(row.symbol, Format("%2s", symbol.c_str()));
    SetText(row.diameter, Format("%d", DiameterOf(bars)));
  }
}

void Cad_Kago::EvSetFocus(int id) {
  const bool across = kAcross.Has(id), along = kAlong.Has(id);
  SetText(kArrowsAlong, along ? "↓　　↓" : "");
  for (int arrow = kArrowsAcross.first; arrow <= kArrowsAcross.last; ++arrow) SetText(arrow, across ? "←" : "");
  SetText(kHint, across ? "※ 横方向の鉄筋の本数を入力して下さい。" : along ? "※ 縦方向の鉄筋の本数を入力して下さい。" : "");
}

void Cad_Kago::EvCommand(int key) {
  if (!FollowAndChoose(key)) DetailDialog::EvCommand(key);
}

void Cad_Kago::Command(int id) {
  if (id != kDelete) return DetailDialog::Command(id);
  answer_.value = 0;
  Close();
}

bool Cad_Kago::TakeEntry(int id, std::string& text) {
  const Row* row = std::ranges::find(kRows, id, &Row::diameter);
  if (row == std::end(kRows)) return text = CountText(Number(text)), true;
  return FindDiameterIndex(Number(text), sets_[row->set].group, state_.spec) != 0 || Refuse(id, "入力エラー！");
}

bool Cad_Kago::StoreSpec() {
  if (!Enabled(kOk)) return BeepAt(kCancel);
  for (const Row& row : kRows) {
    if (Number(Entry(row.count)) < 0) return BeepAt(row.count);
  }
  auto& counts = state_.placement.cageCounts;
  std::ranges::transform(kRows, counts.begin(), [&](const Row& row) { return Number(Entry(row.count)); });
  answer_.value = counts == std::array<int, 4>{} ? 0 : Ticked(kType1) ? 1 : 2;
  return true;
}

void Cad_Kago::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  figure::Draw(canvas, figure::Moved(HeadFromTheSide(58, 104), {20, 54}) + figure::Moved(HeadFromTheSide(16, 62), {212, 54}) +
                           figure::Moved(HeadFromAbove(), {260, 246}));
}
