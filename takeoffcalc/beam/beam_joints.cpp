#include "common/members/wall_openings.h"
#include "common/records/wall_words.h"
#include "takeoffcalc/beam/beam_group.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/work_runs.h"

namespace beams {
namespace {

// Smaller joints are not taken off
bool Counts(const EstimationSpec& spec, EstimationSpec::Joints of, Mm width, Mm depth) {
  return SquareMetres(width, depth) > spec.jointDeductionLimit[of];
}

// ---- beams that frame into the sides

struct BeamWork {
  int kind, section;
  Mm width, depth;
  auto operator<=>(const BeamWork&) const = default;
};

void AddBeams(const TakeoffEngineState& e, const BeamGroup& group, const PlacedBeam& beam, WorkRuns<BeamWork>& work) {
  const Outline& own = beam.outline;
  const bool alongX = own.cls == LineClass::Horizontal;
  for (const PlacedBeam& other : group.storey.nearby.beams.At(own.box)) {
    const Box &box = other.outline.box, &body = own.box;
    if (!other.outline.straight || IsOblique(other.outline.cls) || other.outline.cls == own.cls || !OverlapOrTouch(box, body)) continue;
    const Mm depth = BandOverlap({other.level, other.level - other.sizes.DepthInForce()}, group.Levels(beam), kLeastJoint);
    const Mm width = alongX ? BandOverlap({box.high.x, box.low.x}, {body.high.x, body.low.x}, kLeastJoint)
                            : BandOverlap({box.high.y, box.low.y}, {body.high.y, body.low.y}, kLeastJoint);
    if (depth == 0 || width == 0 || !Counts(e.spec, EstimationSpec::kBeamJoints, width, depth)) continue;
    const bool fromLow = alongX ? box.low.y < body.low.y : box.low.x < body.low.x;
    const int kind = fromLow == alongX ? beam.record->side2Formwork : beam.record->side1Formwork;  // side 1 lies above, or left
    work.Add({kind, other.record->sectionWord, width, depth});
  }
}

// ---- walls under the soffit

struct WallWork {
  int kind, otherKind;  // the other one only where two of them meet above the wall
  int section;
  Mm width, length;
  auto operator<=>(const WallWork&) const = default;
};

Mm OpeningsBelow(const TakeoffEngineState& e, const PlacedWall& wall) {  // that reach up to the beam
  std::int64_t width = 0;
  for (int i = 0; i < 10; ++i) {
    const Opening opening = OpeningOf(*wall.record, i);
    if (opening.width == 0) break;
    if (opening.sill + opening.height < wall.height) continue;
    const OpeningParts parts = PartsOf(opening, e.project->Fittings(), RegisteredFittings(e.keyPlan));
    if (parts.shape != OpeningShape::Circle) width += opening.width;
  }
  return WithinReach(width);
}

void AddWalls(const TakeoffEngineState& e, const BeamGroup& group, const PlacedBeam& beam, WorkRuns<WallWork>& work) {
  constexpr Mm kGap = 20;
  const BeamPlacementRecord& record = *beam.record;
  const int left = record.soffit1Formwork, right = record.soffit2Formwork, widths = record.soffit1Width + record.soffit2Width;
  if (left == 0 || right == 0 || (widths != 0 && widths != group.sizes.MeanWidth())) return;
  const Mm bottom = group.Levels(beam).bottom;
  const AxisFrame frame(beam.outline.axis);
  const Box& own = beam.outline.body;
  for (const PlacedWall& wall : group.storey.nearby.walls.At(beam.outline.box)) {
    const bool low = WallEdges::Of(wall.record->edgeJointsAndForm).form == WallForm::Standing;  // it reaches no beam
    if (low || !wall.outline.straight || wall.outline.cls != beam.outline.cls) continue;
    if (wall.top + kGap < bottom || wall.top - wall.height > bottom || !Overlap(wall.outline.box, beam.outline.box)) continue;
    const Box body = BoxIn(frame, wall.outline.quad);
    const Mm width = BandOverlap({body.high.y, body.low.y}, {own.high.y, own.low.y}, kLeastJoint);
    const Mm length = BandOverlap({body.high.x, body.low.x}, {own.high.x, own.low.x}, kLeastJoint) - OpeningsBelow(e, wall);
    if (width == 0 || length <= 0 || !Counts(e.spec, EstimationSpec::kWallJoints, width, length)) continue;
    work.Add({left, left == right ? 0 : right, wall.record->section, width, length});
  }
}

}  // namespace

void DeductBeamsAndWalls(TakeoffEngineState& e, const BeamGroup& group) {
  constexpr int kNever = 10;  // a limit above this one
  if (!e.run.materials.formwork || !group.Beam().outline.straight) return;
  WorkRuns<BeamWork> beams;
  WorkRuns<WallWork> walls;
  for (const BeamSpan* span : group.spans) {
    if (!IsOblique(span->beam->outline.cls)) AddBeams(e, group, *span->beam, beams);
    if (e.spec.jointDeductionLimit[EstimationSpec::kWallJoints] <= kNever) AddWalls(e, group, *span->beam, walls);
  }
  if (beams.Empty() && walls.Empty()) return;
  e.rows.PadToCommonRow();  // they begin below all rows of the beams
  beams.ForEachRun([&](const BeamWork& beam, int count) {
    const auto* section = e.project->BeamSection(beam.section, e.storey);
    DeductFace(e, section->name.view(), beam.kind, count, beam.width, beam.depth);
  });
  walls.ForEachRun([&](const WallWork& wall, int count) {
    const std::string_view name = e.project->Section<WallSectionRecord>(wall.section)->name.view();
    const bool shared = wall.otherKind != 0;
    DeductFace(e, name, wall.kind, count, shared ? wall.width / 2 : wall.width, wall.length);
    if (shared) DeductFace(e, name, wall.otherKind, count, wall.width / 2, wall.length);
  });
}

}  // namespace beams
