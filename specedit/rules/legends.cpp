// What the numbers of the type fields mean
#include "specedit/rules/figures.h"
#include "specedit/session/dialog.h"

namespace specedit {

using namespace ui::figure;

namespace {

// The bar comes from the right through the inner face of its support.
Figure StartSketch(std::size_t type) {
  constexpr int kOuterFace = 28, kInnerFace = 70;
  constexpr Colour kBrightGreen = {0, 255, 0};
  constexpr Pen kFace = {Pen::Solid, 2, kWhite}, kShare = {Pen::Dot, 1, kWhite}, kBar = {Pen::Solid, 2, kRed};
  constexpr struct {
    int start, bend, beside;  // where the length starts, the bar turns down, and its dimension does
  } kTypes[] = {{kInnerFace, 42, 35}, {kOuterFace, 33, 21}, {49, 42, 35}, {39, 33, 21}};
  const auto [start, bend, beside] = kTypes[type];

  Figure sketch = {Stroke({{kOuterFace, 0}, {kOuterFace, 56}}, kFace), Stroke({{kInnerFace, 0}, {kInnerFace, 56}}, kFace),
                   Stroke({{84, 18}, {bend, 18}, {bend, 48}}, kBar, 5)};
  if (start == kOuterFace) return sketch + Figure{Dimension({{beside, 18}, {beside, 48}}, 0, kBrightGreen)};
  if (start != kInnerFace) sketch.push_back(Stroke({{start, 0}, {start, 56}}, kShare));
  return sketch + Figure{Dimension({{start, 10}, {beside, 10}, {beside, 48}}, 7, kBrightGreen)};
}

Figure TextLegend(Point corner, int width, const std::vector<std::string>& lines) {
  const int height = 20 + 28 * static_cast<int>(lines.size());
  return Legend({corner.x, corner.y, corner.x + width, corner.y + height}, {corner.x + 14, corner.y + 14}, lines);
}

}  // namespace

Figure StartLegend(Rect box, int step, const std::vector<std::string>& lines) {
  Figure legend = Legend(box, {box.left + 88, box.top + 32}, lines, step);
  legend.push_back(Title({box.left + 88, box.top + 7}, "ﾀｲﾌﾟ", kLargeMincho, kWhite));
  for (std::size_t type = 0; type < lines.size(); ++type)
    legend = legend + Moved(StartSketch(type), {box.left, box.top + 14 + step * static_cast<int>(type)});
  return legend;
}

Figure StartInColumnLegend(Rect box, int step) {
  return StartLegend(box, step, {"０＝柱の内つらから ", "１＝柱の外つらから ", "２＝柱幅の１/２から", "３＝柱幅の３/４から"});
}

Figure StartInBeamLegend(Rect box) { return StartLegend(box, 84, {"０＝梁の内つらから ", "１＝梁の外つらから ", "２＝梁幅の１/２から"}); }

Figure LargeColumnLegend(Point corner) {
  return Legend({corner.x, corner.y, corner.x + 223, corner.y + 80}, {corner.x + 14, corner.y + 18},
                {"０＝柱幅の１/２から", "１＝柱幅の３/４から"});
}

Figure BeamTipLegend(Point corner) { return TextLegend(corner, 167, {"０＝ 端部止め     ", "１＝ 梁成分ﾌﾟﾗｽ   ", "２＝ 梁成１/２ﾌﾟﾗｽ"}); }

Figure PassThroughLegend(Point corner) {
  return TextLegend(corner, 223,
                    {"０＝ すべて引き通し", "１＝ すべて定着    ", "２＝ １/２定着     ", "３＝ １/３定着     ", "４＝ 定着　本数指定"});
}

}  // namespace specedit
