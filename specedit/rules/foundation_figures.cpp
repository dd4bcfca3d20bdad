// The figures of isolated footings, foundation beams and the base slab
#include "specedit/rules/figures.h"
#include "specedit/session/dialog.h"

namespace specedit {

using namespace ui::figure;

namespace {

constexpr Pen kPadOutline = {Pen::Solid, 1, {64, 64, 64}}, kMesh = {Pen::Solid, 1, {0, 0, 127}};
constexpr Colour kGround = {127, 127, 127};

Mark Cleared(Rect box) { return Filled(Around(box), kLightYellow); }  // room for a dimension among other lines

// clang-format off
Figure Footing(const char* title) {
  return {Title({392, 21}, title, kSmallMincho, kBlue),
          Stroke({{392, 140}, {392, 84}, {448, 56}, {476, 56}, {532, 84}, {532, 140}}, kPadOutline),
          Stroke(Around({378, 140, 546, 168}), kPadOutline), Stroke({{378, 154}, {546, 154}}, kPadOutline)};
}

Figure Pile() {
  return {Cleared({406, 133, 441, 182}), Stroke({{406, 182}, {406, 133}, {441, 133}, {441, 182}}, kPadOutline),
          Stroke({{406, 182}, {415, 190}, {432, 174}, {441, 182}}, kPadOutline, 9)};
}

Figure FootingOnPiles() {
  Figure figure = Footing("杭基礎") + Pile() + Moved(Pile(), {77, 0}) + Figure{
      Bar({{462, 130}, {399, 130}, {399, 98}, {413, 98}}),
      Dimension({{378, 98}, {378, 130}}), Tag({364, 108}, "1", kBlue),
      Dimension({{399, 91}, {413, 91}}), Tag({420, 85}, "2", kBlue),
      Bar({{448, 63}, {476, 63}, {519, 86}, {519, 112}, {504, 112}}),
      Dimension({{504, 119}, {519, 119}}), Tag({490, 112}, "5", kBlue)};
  for (int x = 406; x <= 462; x += 14) figure.push_back(BarEnd({x, 126}, 2));
  return figure;
}

Figure FootingOnGround() {
  return Moved(Footing("直接基礎"), {196, 0}) + Figure{
      Cleared({672, 133, 725, 182}),
      Bar({{623, 133}, {601, 133}, {601, 86}, {644, 63}, {672, 63}, {715, 86}, {715, 133}, {693, 133}}),
      Dimension({{693, 143}, {715, 143}}), Tag({700, 147}, "6", kBlue)};
}

Figure FootingInPlan() {
  Figure figure = {Stroke({{392, 224}, {392, 308}, {532, 308}, {532, 224}}, kPadOutline)};
  for (int y = 228; y <= 284; y += 14) figure.push_back(Stroke({{402, y}, {522, y}}, kMesh));
  for (int x = 406; x <= 518; x += 14) figure.push_back(Stroke({{x, 224}, {x, 294}}, kMesh));
  return figure + Figure{
      Cleared({436, 271, 461, 293}),
      Bar({{413, 260}, {399, 260}, {399, 294}, {525, 294}, {525, 224}}),
      Bar({{406, 224}, {406, 300}, {438, 300}, {438, 284}}),
      Dimension({{406, 315}, {438, 315}}), Tag({420, 319}, "3", kBlue),
      Dimension({{444, 284}, {444, 300}}), Tag({451, 276}, "4", kBlue)};
}

// From an end column past an inner one. `first`: the row of the top bars at the end column.
Figure FoundationBeam(int first) {
  const auto row = [first](int offset) { return std::to_string(first + offset); };
  return {Concrete({{558, 39}, {558, 158}, {922, 158}}), Concrete({{600, 39}, {600, 60}, {824, 60}, {824, 39}}),
          Concrete({{866, 39}, {866, 60}, {922, 60}}),
          Hidden({{600, 60}, {600, 158}}), Hidden({{824, 60}, {824, 158}}), Hidden({{866, 60}, {866, 158}}),
          Axis({{656, 46}, {656, 158}}, Pen::DashDotDot), Axis({{768, 46}, {768, 158}}, Pen::DashDotDot),
          Bar({{572, 102}, {572, 74}, {684, 74}}), Bar({{740, 74}, {852, 74}, {852, 102}}),
          Bar({{572, 116}, {572, 144}, {852, 144}, {852, 116}}), Bar({{628, 137}, {796, 137}}),
          Dimension({{600, 67}, {565, 67}, {565, 102}}, 9), Tag({574, 50}, row(0)),
          Dimension({{824, 67}, {859, 67}, {859, 102}}, 9), Tag({838, 50}, row(1)),
          Dimension({{600, 151}, {565, 151}, {565, 116}}, 9), Tag({541, 128}, row(2)),
          Dimension({{824, 151}, {859, 151}, {859, 116}}, 9), Tag({871, 128}, row(3)),
          Dimension({{656, 81}, {684, 81}}), Tag({664, 85}, row(5)),
          Dimension({{740, 81}, {768, 81}}), Tag({748, 85}, row(6)),
          Dimension({{628, 130}, {656, 130}}), Tag({636, 112}, row(7)),
          Dimension({{768, 130}, {796, 130}}), Tag({776, 112}, row(8))};
}

Figure BaseSlabBetweenBeams() {
  return {Concrete({{509, 28}, {509, 164}, {894, 164}}),
          Concrete({{530, 28}, {530, 56}, {558, 56}, {558, 112}, {831, 112}, {831, 56}, {880, 56}, {880, 112}, {894, 112}}),
          Hidden({{558, 112}, {558, 164}}), Filled(Around({502, 168, 894, 182}), kGround),
          Axis({{628, 77}, {628, 217}}, Pen::DashDotDot), Axis({{761, 77}, {761, 217}}, Pen::DashDotDot),
          Bar({{523, 70}, {523, 119}, {884, 119}}), Bar({{600, 119}, {607, 126}}), Bar({{789, 119}, {782, 126}}),
          Bar({{516, 133}, {516, 154}, {884, 154}}), Bar({{656, 154}, {649, 147}}), Bar({{733, 154}, {740, 147}}),
          Dimension({{558, 126}, {502, 126}, {502, 70}}, 9), Tag({490, 91}, "1"),
          Dimension({{558, 160}, {502, 160}, {502, 133}}, 9), Tag({490, 140}, "2"),
          Dimension({{600, 98}, {628, 98}}), Tag({610, 82}, "3"),
          Dimension({{761, 98}, {789, 98}}), Tag({772, 82}, "4"),
          Dimension({{628, 189}, {656, 189}}), Tag({639, 192}, "5"),
          Dimension({{733, 189}, {761, 189}}), Tag({743, 192}, "6")};
}

Figure BaseSlabHaunches() {
  return {Concrete({{509, 224}, {509, 336}, {677, 336}}), Concrete({{558, 224}, {558, 269}, {614, 284}, {677, 284}}),
          Hidden({{558, 269}, {558, 336}}), Concrete({{567, 226}, {616, 240}, {567, 240}, {567, 226}}),
          Title({593, 214}, "θ", kLargeMincho), Title({579, 245}, "tanθ＜1/3", kLargeMincho),
          Bar({{517, 266}, {614, 291}, {677, 291}}),
          Dimension({{558, 284}, {515, 273}}), Tag({527, 283}, "7"),

          Concrete({{698, 224}, {698, 336}, {894, 336}}), Concrete({{747, 224}, {747, 261}, {796, 282}, {894, 282}}),
          Hidden({{747, 261}, {747, 336}}), Hidden({{796, 282}, {796, 310}}), Title({782, 245}, "tanθ≧1/3", kLargeMincho),
          Bar({{708, 252}, {838, 306}}), Bar({{754, 291}, {894, 291}}),
          Dimension({{747, 276}, {705, 259}}), Tag({716, 273}, "8"),
          Dimension({{796, 297}, {835, 313}}), Tag({810, 311}, "9"),
          Dimension({{754, 305}, {796, 305}}), Tag({769, 308}, "10")};
}

Figure BaseSlabInWideBeam() {
  return {Concrete({{509, 364}, {509, 458}, {677, 458}}), Concrete({{565, 364}, {565, 385}, {677, 385}}),
          Hidden({{565, 385}, {565, 458}}), Axis({{537, 364}, {537, 458}}, Pen::DashDotDot), Tag({527, 348}, "1/2"),
          Bar({{677, 406}, {523, 406}, {523, 427}}),
          Dimension({{537, 399}, {516, 399}, {516, 427}}, 9), Tag({517, 381}, "11")};
}
// clang-format on

}  // namespace

Figure PadFigure() { return FootingOnPiles() + FootingOnGround() + FootingInPlan(); }
Figure BaseSlabFigure() { return BaseSlabBetweenBeams() + BaseSlabHaunches() + BaseSlabInWideBeam(); }

// clang-format off
Figure FoundationBeamFigure() {
  return FoundationBeam(1) + Moved(FoundationBeam(10), {0, 174}) + Figure{
      Title({530, 18}, "地反力を受けない場合"), Filled(Around({537, 161, 621, 175}), kGround), Filled(Around({803, 161, 887, 175}), kGround),
      Title({530, 190}, "地反力を受ける場合"), Filled(Around({537, 335, 922, 349}), kGround),
      Concrete({{827, 414}, {743, 414}, {743, 470}, {827, 470}}),
      Bar({{827, 421}, {750, 421}, {750, 449}}), Bar({{827, 463}, {757, 463}, {757, 435}})};
}

Figure FoundationBeamInLargeColumn(bool threeQuarters) {
  const int farFace = threeQuarters ? 326 : 314;
  return {Concrete({{farFace, 421}, {farFace, 477}}), Concrete({{378, 421}, {378, 428}, {412, 428}}),
          Concrete({{378, 477}, {378, 463}, {412, 463}}), Hidden({{378, 428}, {378, 463}}),
          Axis({{346, 423}, {346, 477}}, Pen::DashDotDot), Tag({336, 407}, threeQuarters ? "3/4" : "1/2"),
          Bar({{412, 438}, {338, 438}, {338, 458}}),
          Dimension({{346, 432}, {332, 432}, {332, 458}}, 7), Tag({329, 462}, "19")};
}
// clang-format on

}  // namespace specedit
