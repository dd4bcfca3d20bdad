// The figures of walls and of their crossings
#include "specedit/rules/figures.h"
#include "specedit/session/dialog.h"

namespace specedit {

using namespace ui::figure;

namespace {

// clang-format off
Figure WallPanel() {
  return {Concrete(Around({463, 41, 575, 125})),
          Bar({{533, 20}, {533, 97}}), Bar({{537, 69}, {537, 146}}), Bar({{442, 108}, {512, 108}}), Bar({{484, 112}, {596, 112}}),
          Dimension({{547, 20}, {547, 41}}), Tag({553, 23}, "1", kBlack), Dimension({{547, 125}, {547, 146}}), Tag({553, 129}, "1", kBlack),
          Dimension({{442, 101}, {463, 101}}), Tag({449, 84}, "2", kBlack), Dimension({{575, 105}, {596, 105}}), Tag({582, 88}, "2", kBlack),
          Dimension({{547, 69}, {547, 97}}), Tag({553, 76}, "3", kBlack), Dimension({{484, 101}, {512, 101}}), Tag({495, 84}, "3", kBlack)};
}

Figure WaistWall() {
  return {Concrete({{631, 13}, {631, 125}, {799, 125}, {799, 13}}), Concrete({{659, 13}, {659, 125}}), Concrete({{771, 13}, {771, 125}}),
          Concrete({{659, 69}, {771, 69}}), Bar({{719, 76}, {719, 122}}), Bar({{724, 97}, {724, 146}}),
          Dimension({{673, 69}, {673, 125}}), Tag({679, 90}, "6", kBlack)};
}

Figure RetainingWall() {
  return {Concrete({{463, 181}, {519, 181}, {519, 237}, {491, 237}, {491, 363}, {519, 363}, {519, 419}, {463, 419}, {463, 181}}),
          Bar({{469, 185}, {469, 314}}), Bar({{472, 286}, {472, 415}}), Bar({{485, 185}, {485, 314}}), Bar({{482, 286}, {482, 415}}),
          Dimension({{526, 181}, {526, 237}}), Tag({533, 202}, "4", kBlack), Dimension({{526, 363}, {526, 419}}), Tag({533, 384}, "5", kBlack)};
}

Figure WallOpening() {
  return {Concrete(Around({659, 255, 771, 339})), Axis({{659, 255}, {771, 339}}), Axis({{659, 339}, {771, 255}}), Tag({711, 220}, "7", kBlack),
          Bar({{610, 241}, {820, 241}}), Bar({{610, 353}, {820, 353}}), Bar({{645, 206}, {645, 388}}), Bar({{785, 206}, {785, 388}}),
          Bar({{620, 328}, {670, 378}}),
          Dimension({{610, 234}, {645, 234}}), Tag({624, 217}, "a", kBlack), Dimension({{792, 206}, {792, 241}}), Tag({798, 216}, "a", kBlack),
          Dimension({{614, 334}, {639, 359}}), Tag({603, 337}, "a", kBlack), Dimension({{639, 359}, {664, 384}}), Tag({648, 386}, "a", kBlack)};
}

constexpr int kSide = 160, kThickness = 56;
struct CrossingPlan {
  Point zone;  // upper left corner of the square that both walls share
  bool goesLeft, goesUp;
  std::vector<Path> bars;
};

CrossingPlan PlanOf(WallRules::Crossing shape) {
  switch (shape) {
    case WallRules::kCorner:
      return {{24, 24}, false, false,
              {{{kSide, 32}, {32, 32}, {32, kSide}}, {{kSide, 72}, {29, 72}, {29, 112}}, {{72, kSide}, {72, 29}, {112, 29}}}};
    case WallRules::kTee:
      return {{52, 24}, true, false,
              {{{0, 32}, {kSide, 32}}, {{0, 72}, {kSide, 72}}, {{60, kSide}, {60, 29}, {24, 29}}, {{100, kSide}, {100, 29}, {136, 29}}}};
    case WallRules::kCross: break;
  }
  return {{52, 52}, true, true, {{{0, 60}, {kSide, 60}}, {{0, 100}, {kSide, 100}}, {{60, 0}, {60, kSide}}, {{100, 0}, {100, kSide}}}};
}
// clang-format on

}  // namespace

Figure WallFigure() { return WallPanel() + WaistWall() + RetainingWall() + WallOpening(); }

Figure CrossingFigure(WallRules::Crossing shape) {
  constexpr int kPitch = 28;
  const auto [zone, goesLeft, goesUp, bars] = PlanOf(shape);
  const int left = goesLeft ? 0 : zone.x, top = goesUp ? 0 : zone.y;
  Figure figure = {Filled(Around({0, 0, kSide, kSide}), kLightGrey), Filled(Around({left, zone.y, kSide, zone.y + kThickness}), kWhite),
                   Filled(Around({zone.x, top, zone.x + kThickness, kSide}), kWhite)};
  for (const Path& bar : bars) figure.push_back(Stroke(bar, {Pen::Solid, 1, kBlue}, 5));
  for (const int across : {12, kThickness - 12}) {
    for (const int along : {12 - 2 * kPitch, 12 - kPitch, 44 + kPitch, 44 + 2 * kPitch, 44 + 3 * kPitch}) {
      const int x = zone.x + along, y = zone.y + along;
      if (left < x && x < kSide) figure.push_back(Disc({x, zone.y + across}, 3, kBlack, kBlack));
      if (top < y && y < kSide) figure.push_back(Disc({zone.x + across, y}, 3, kBlack, kBlack));
    }
  }
  for (const int x : {15, kThickness - 15})
    for (const int y : {15, kThickness - 15}) figure.push_back(Disc({zone.x + x, zone.y + y}, 6, kYellow, kRed));
  return figure;
}

}  // namespace specedit
