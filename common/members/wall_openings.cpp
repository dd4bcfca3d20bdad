#include "common/members/wall_openings.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

namespace takeoff {

namespace {

constexpr int kFittings = 300;

bool Continues(const FittingTable& fittings, int row) { return row < kFittings && fittings.shape[row] == OpeningShape::Further; }

}  // namespace

Opening OpeningOf(const WallPlacementRecord& wall, int n) {
  const WallOpening at = OpeningAt(wall, n);
  return {at.fitting, at.width, at.height, at.NearEdge(), at.y, at.verticalBars, at.horizontalBars, at.diagonalBars, n};
}

int RegisteredFitting(const Opening& opening, int registered) {
  const int most = std::min(registered, kFittings);
  return opening.fitting >= -most && opening.fitting <= most ? std::abs(opening.fitting) : 0;
}

bool HasSize(Opening& opening, const FittingTable& fittings, int registered) {
  const int fitting = RegisteredFitting(opening, registered);
  if (fitting != 0 && fittings.shape[fitting - 1] == OpeningShape::Circle) opening.height = opening.width;
  return opening.width > 0 && opening.height > 0;
}

std::vector<Opening> OpeningsOf(const WallPlacementRecord& wall, const FittingTable& fittings, int registered) {
  std::vector<Opening> openings;
  for (int n = 0; n < OpeningsOf(wall); ++n) {
    Opening opening = OpeningOf(wall, n);
    if (HasSize(opening, fittings, registered)) openings.push_back(opening);
  }
  return openings;
}

double OpeningParts::Area() const {
  if (shape == OpeningShape::Circle) {
    const double radius = main.width / 2 * 0.001;
    return radius * radius * kPi;
  }
  double area = 0;
  for (const Part& part : {main, start, end}) area += part.width * 0.001 * part.height * 0.001;
  return area;
}

OpeningParts PartsOf(const Opening& opening, const FittingTable& fittings, int registered, const Jambs& jambs) {
  using enum OpeningShape;
  const auto [width, height] = std::pair(opening.width, opening.height);
  const int fitting = RegisteredFitting(opening, registered), further = fitting;  // row of its first low part, counted from 0
  const OpeningShape shape = fitting != 0 ? OpeningShape{fittings.shape[fitting - 1]} : Rectangle;
  if (shape == Circle) return {Circle, {width, width}, {}, {}};

  const auto partIn = [&](int row) { return OpeningParts::Part{WithinReach(fittings.width[row]), WithinReach(fittings.height[row])}; };
  if ((shape == TallStart || shape == TallEnd) && Continues(fittings, further)) {
    const Mm tall = partIn(further).width + jambs.widest, low = width - tall, lowHeight = partIn(further).height;
    if ((shape == TallStart) == (opening.fitting > 0)) return {TallStart, {jambs.start + tall, height}, {}, {jambs.end + low, lowHeight}};
    return {TallEnd, {jambs.end + tall, height}, {jambs.start + low, lowHeight}, {}};
  }
  if (shape == TallMiddle && Continues(fittings, further) && Continues(fittings, further + 1)) {
    OpeningParts::Part start = partIn(further), end = partIn(further + 1);
    if (opening.fitting < 0) std::swap(start, end);
    const Mm middle = width - start.width - end.width + 2 * jambs.widest;
    start.width += jambs.start - jambs.widest;
    end.width += jambs.end - jambs.widest;
    return {TallMiddle, {middle, height}, start, end};
  }
  return {Rectangle, {jambs.start + width + jambs.end, height}, {}, {}};
}

std::vector<CutBars> CutsOf(const OpeningParts& parts, Mm squareSide) {
  const auto& [shape, main, start, end] = parts;
  const Mm whole = start.width + main.width + end.width;
  switch (shape) {
    case OpeningShape::Rectangle: return {{Way::Upright, main.width, main.height}, {Way::Level, main.height, main.width}};
    case OpeningShape::Circle: return {{Way::Upright, squareSide, squareSide}, {Way::Level, squareSide, squareSide}};
    case OpeningShape::TallMiddle: {
      const bool startIsLower = start.height <= end.height;
      const OpeningParts::Part &lower = startIsLower ? start : end, &higher = startIsLower ? end : start;
      return {{Way::Upright, main.width, main.height},
              {Way::Upright, end.width, end.height},
              {Way::Upright, start.width, start.height, 2},
              {Way::Level, lower.height, whole, 1},
              {Way::Level, higher.height - lower.height, main.width + higher.width, 1, startIsLower ? start.width : 0,
               startIsLower ? 0 : end.width},
              {Way::Level, main.height - higher.height, main.width, 0, start.width, end.width}};
    }
    default: {
      const OpeningParts::Part& low = shape == OpeningShape::TallStart ? end : start;
      return {{Way::Upright, main.width, main.height, 1},
              {Way::Upright, low.width, low.height},
              {Way::Level, low.height, whole, 1},
              {Way::Level, main.height - low.height, main.width, 0, start.width, end.width}};
    }
  }
}

Mm SquareSide(const OpeningParts& parts) { return static_cast<Mm>(std::sqrt(parts.Area()) * 1000 + 1e-6); }

Mm RevealLength(const Opening& opening, const OpeningParts& parts, Mm wallLength, Mm wallHeight) {
  if (parts.shape == OpeningShape::Circle) return RoundHalfUp(opening.width * kPi);
  Mm length = 2 * (opening.width + opening.height);
  if (opening.position <= 0) length -= parts.HeightAtStart();
  if (opening.position + opening.width >= wallLength) length -= parts.HeightAtEnd();
  if (opening.sill + opening.height >= wallHeight) length -= opening.width;
  if (opening.sill <= 0) length -= parts.main.width;
  return std::max(length, 0);
}

}  // namespace takeoff
