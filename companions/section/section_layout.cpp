#include "companions/section/section_layout.h"

using namespace ui;

namespace {

constexpr Colour kBlack = {}, kBlue = {0, 0, 191}, kRed = {255, 0, 0}, kWhite = {255, 255, 255}, kLightGrey = {208, 208, 208};
const Tint kTints[] = {
    {100, kBlue}, {{kLabels, kHeads - 1}, kBlue}, {{kHeads, 1999}, kBlack}, {kFigure, kBlack, kWhite}, {kHintLine, kRed}};

struct Typing {
  Cell::Kind kind;
  int limit;  // also for full-width digits
  const char* hint;
};
// clang-format off
constexpr Typing kTyping[] = {
    {Cell::Millimetres, 10,  "※　寸法を入力して下さい。(単位 mm)"},
    {Cell::Corner,      30, "※　幅x高さを入力して下さい。(単位 mm)　例：50x80"},
    {Cell::Bars,        30, "※　本数-径を入力して下さい。　例：8-D22"},
    {Cell::Numbered,    30, "※　本数-径を入力して下さい。　例：4-D13"},
    {Cell::NumberedMesh, 30, "※　本数-径を入力して下さい。　例：4-D13　交互の配筋は 4-D10D13"},
    {Cell::Hoops,       30, "※　径@ピッチを入力して下さい。　例：D10@100　２本ずつは 2-D10@100"},
    {Cell::HoopShape,   4,  "※　形状　1:\uE3D2 2:\uE3C7 3:\uE3C8 4:\uE3C9　　柱 5:\uE3D7 10:\uE3D6 16:\uE3D3 18:\uE3E6 20:\uE406　梁 5:\uE3DB 6:\uE407 7:\uE408 8:\uE40C"},
    {Cell::PieceLength, 10,  "※　１本の長さを入力して下さい。(単位 mm)"},
    {Cell::PieceCount,  4,  "※　１本の肋筋のピース数を入力して下さい。入力すると、溶接閉鎖型として拾います。"},
    {Cell::Mesh,        30, "※　径@ピッチを入力して下さい。　例：D13@200　交互の配筋は D10D13@200"},
    {Cell::WallMesh,    30, "※　径@ピッチを入力して下さい。　例：D13@200、D10D13@200　本数の指定は 12-D13"},
    {Cell::Ties,        30, "※　径@ピッチを入力して下さい。　例：D10@1000　１列に２本は 2-D10@1000"},
    {Cell::Pitched,     30, "※　径@ピッチを入力して下さい。　例：D10@1000"},
    {Cell::Length,      10,  "※　長さ(単位 mm)、または積算仕様の記号を入力して下さい。　例：L2"},
    {Cell::Extension,   30, "※　長さを入力して下さい。　例：200、40d、L2　フック付きは 200+90"},
};
// clang-format on

}  // namespace

SectionLayout::SectionLayout(const Form& form, bool perStorey) {
  constexpr int kRowStep = 12, kFirstRow = 22, kLeft = 74, kLabel = 76, kField = 62, kHeight = 11;
  controls = {{Frame, kFigure, {342, 18, 126, 232}},
              {Label, 100, {4, 6, 62, 8}, "No.: 断面"},
              {List, kList, {4, 18, 64, 254}},
              {Label, 100, {kLeft, 6, kLabel, 8}, "断面名称"},
              {Edit, kName, {kLeft + kLabel, 4, 40, kHeight}}};
  if (perStorey)
    controls.insert(controls.end(),
                    {{Label, 100, {kLeft + kLabel + 52, 6, 12, 8}, "階"}, {DropDown, kStorey, {kLeft + kLabel + 66, 4, 62, kHeight}}});
  for (int number = 0; number < form.Rows(); ++number) {
    const Row& row = form.RowAt(number);
    const int y = kFirstRow + number * kRowStep;
    controls.push_back({Label, kLabels + number, {kLeft, y + 2, kLabel, 8}, row.label});
    for (int c = 0; c < kColumns; ++c) {
      const int x = kLeft + kLabel + c * (kField + 1), id = number * kColumns + c;
      if (row.heads[c]) controls.push_back({Label, kHeads + id, {x + 2, y + 2, kField, 8}, row.heads[c]});
      if (row.cells[c].kind == Cell::None) continue;
      const bool list = row.cells[c].IsList();
      controls.push_back({list ? DropDown : Edit, kCells + id, {x, y, list ? 2 * kField : kField, kHeight}});
      for (const Typing& typing : kTyping)
        if (typing.kind == row.cells[c].kind)
          rules.fields.push_back({kCells + id, typing.limit, "%s", row.cells[c].hint ? row.cells[c].hint : typing.hint});
    }
  }
  controls.insert(controls.end(), {{Button, kNew, {182, 256, 66, 14}, "[F1] 新　規 "},
                                   {Button, kTurnPage, {252, 256, 66, 14}},
                                   {Button, kF10, {322, 256, 70, 14}, "[F10] 登　録 "},
                                   {Button, kCancelButton, {396, 256, 70, 14}, "[ESC] 終　了 "},
                                   {Centred, kHintLine, {4, 276, 464, 8}}});
  layout = {"断面登録", 472, 288, controls, kTints, kLightGrey, 12};
  rules.fields.push_back({kName, 6, "%s", "※　断面名称を入力して下さい。　[PageUp] [PageDown] で登録済みの断面を表示します。"});
  rules.restingHint = "※　\uE3B6\uE3B7 で選択して下さい。";
  rules.hints = {{kNew, "※　新しい断面を登録します。"},
                 {kTurnPage, "※　基本の項目と詳細の項目を切り替えます。"},
                 {kF10, "※　断面を登録します。"},
                 {kCancelButton, "※　処理を終了します。"}};
}
