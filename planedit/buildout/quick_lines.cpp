#include "planedit/buildout/quick_lines.h"

namespace plan {

using namespace takeoff;

namespace {

void SetNoFormwork(BuildoutLineRecord& line, UsualKinds usual) { SetFormwork(line, 0, 0, 0, usual.formwork); }

void FillColumnFace(const ColumnBuildout& column, std::size_t face, UsualKinds usual, BuildoutLineRecord& line) {
  const ColumnBuildout::Side& side = column.side[face];
  const Mm along = (face % 2 == 0 ? column.sizeY : column.sizeX) + column.side[(face + 1) % 4].thickness;
  SetConcrete(line, side.thickness, along, column.height, 1, usual.concrete);
  const auto [first, second] = side.formwork;
  const int kind = first != 0 ? first : second != 0 ? second : usual.formwork;
  SetFormwork(line, side.thickness, column.height, first != 0 && first == second ? 2 : 0, kind);  // unlike ends: the estimator counts
}

void FillBeamFace(const BeamBuildout& beam, std::size_t face, UsualKinds usual, BuildoutLineRecord& line) {
  const bool onSide = face % 2 == 0;
  const Mm thickness = beam.thickness[face], across = onSide ? beam.sizes.DepthInForce() : beam.sizes.WidthInForce();
  SetConcrete(line, thickness, across + beam.thickness[(face + 1) % 4], beam.Length(), 1, usual.concrete);
  const std::size_t own = onSide ? face / 2 : 0;
  const auto kindAt = [&](std::size_t side) { return onSide ? beam.side[side].below : beam.side[side].formwork; };
  const int first = kindAt(own), second = kindAt(1 - own);
  if (first == 0 && second == 0) return SetNoFormwork(line, usual);
  SetFormwork(line, thickness, beam.Length(), !onSide && first == second ? 2 : 1, first != 0 ? first : second);
}

void FillWallFace(const WallBuildout& wall, std::size_t face, UsualKinds usual, BuildoutLineRecord& line) {
  if (face >= wall.side.size()) return;
  const WallBuildout::Side& side = wall.side[face];
  const bool part = side.length != 0 && side.height != 0;
  SetConcrete(line, part ? side.length : wall.length, part ? side.height : wall.height, side.thickness, 1, usual.concrete);
  SetNoFormwork(line, usual);
}

}  // namespace

bool FillQuickLine(const MemberFigures& member, std::size_t face, UsualKinds usual, BuildoutLineRecord& line) {
  if (const auto* column = std::get_if<ColumnBuildout>(&member)) {
    if (column->height == 0) return false;
    FillColumnFace(*column, face, usual, line);
  }
  if (const auto* beam = std::get_if<BeamBuildout>(&member)) FillBeamFace(*beam, face, usual, line);
  if (const auto* wall = std::get_if<WallBuildout>(&member)) FillWallFace(*wall, face, usual, line);
  return true;
}

}  // namespace plan
