#include <cstdlib>
#include <optional>

#include "common/members/wall_openings.h"
#include "takeoffcalc/columns/column_group.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/work_runs.h"

namespace columns {
namespace {

// ---- the faces of a column

struct FaceParts {  // round the column: from the right below, upwards at the left, from the left above, downwards at the right
  int firstKind = 0, secondKind = 0;
  Mm first = 0, second = 0;
  bool Split() const { return firstKind != secondKind; }
};
using Faces = std::array<FaceParts, 4>;

bool AlongX(int face) { return face % 2 == 0; }
Mm FaceLength(int face, Box column) { return AlongX(face) ? column.Width() : column.Depth(); }
Mm Along(int face, Point p) { return AlongX(face) ? p.x : p.y; }
bool RunsDown(int face) { return face == 0 || face == 3; }

// The wall that ends in the column and leaves it through a face; straight ones before oblique ones
std::optional<Mm> WallAt(int face, Box column, const Nearby<PlacedWall>& walls) {
  for (const bool oblique : {false, true}) {
    for (const PlacedWall& wall : walls.At(column)) {
      const Segment axis = wall.outline.axis;
      const bool startInside = Holds(column, axis.a);
      if (IsOblique(wall.outline.cls) != oblique || startInside == Holds(column, axis.b)) continue;
      const FaceJoint joint = LeavesAt(axis, !startInside, column);
      if (joint.face == face) return Along(face, joint.at);
    }
  }
  return {};
}

Faces FacesOf(const PlacedColumn& column, const Nearby<PlacedWall>& walls) {
  Faces faces;
  for (int i = 0; i < 4; ++i) {
    const auto& stored = column.record->face[i];
    FaceParts& face = faces[static_cast<std::size_t>(i)];
    face = {stored.firstFormwork, stored.secondFormwork, stored.firstLength, stored.secondLength};
    if (face.first != 0 || face.second != 0) continue;
    const Mm length = FaceLength(i, column.box);
    if (!face.Split()) {
      face.first = length;
      continue;
    }
    const std::optional<Mm> wall = WallAt(i, column.box, walls);
    const Mm low = wall ? *wall - Along(i, column.box.low) : length / 2;
    face.first = RunsDown(i) ? length - low : low;
    face.second = length - face.first;
  }
  return faces;
}

// ---- the whole faces

struct FaceWork {
  int kind;
  Mm length;
  auto operator<=>(const FaceWork&) const = default;
};

void AddFaces(const PlacedColumn& column, const ColumnGroup& group, WorkRuns<FaceWork>& work) {
  const auto add = [&](int kind, Mm length) {
    if (IsFormwork(kind)) work.Add({kind, length});
  };
  if (group.section.shape == ColumnShape::Circle) {
    const auto& stored = column.record->face[0];
    add(stored.firstFormwork, stored.firstLength != 0 ? Mm{stored.firstLength} : RoundHalfUp(group.width * kPi));
    return;
  }
  for (const FaceParts& face : FacesOf(column, group.storey.walls)) {
    if (face.Split()) {
      add(face.firstKind, face.first + group.thickening);
      add(face.secondKind, face.second + group.thickening);
    } else {
      add(face.firstKind, face.first + face.second + 2 * group.thickening);
    }
  }
}

// ---- what other members cover

struct JointWork {
  int member;  // SectionNumber
  Mm width, depth;
  int kind;
  auto operator<=>(const JointWork&) const = default;
};

// A beam over a footing: what lies within the footing covers no formwork, and a foundation beam is cast down to one that is near
Mm DepthOverFooting(const EstimationSpec& spec, const PlacedBeam& beam, Mm depth, Mm footingTop) {
  if (beam.Top() < footingTop) return 0;
  const Mm gap = beam.Top() - depth - footingTop;
  const bool closed = beam.family == kFoundationBeam && gap > spec.joint.lowerBound && gap <= spec.joint.upperBound;
  return gap < 0 || closed ? depth + gap : depth;
}

void AddJoint(const TakeoffEngineState& e, const MeasuredColumn& column, const HeadJoint& joint, const Faces& faces,
              WorkRuns<JointWork>& work) {
  const ColumnHeights& heights = *column.heights;
  const bool onFooting = heights.supported && heights.foot.OnFooting();
  const Mm footingTop = heights.support.footingTop;
  const auto builtOut = [&](int side) { return WithinReach(column.placed->record->buildoutThickness[side]); };
  Mm width, depth, low = 0, high = 0;  // built out beside the beam
  int member;
  if (joint.beam) {
    const auto end = static_cast<std::size_t>(joint.end);
    member = joint.beam->record->sectionWord;
    width = joint.beam->sizes.width[end];
    depth = joint.beam->sizes.depth[end];
    depth = onFooting ? DepthOverFooting(e.spec, *joint.beam, depth, footingTop) : depth + joint.beam->above + joint.beam->below;
    const auto& sides = joint.beam->record->buildoutThickness;  // the first lies above a beam along x, left of one along y
    low = WithinReach(AlongX(joint.face) ? sides[0] : sides[2]);
    high = WithinReach(AlongX(joint.face) ? sides[2] : sides[0]);
  } else {
    member = SectionNumber{kStripFamily, joint.strip->record->section}.Word();
    width = WithinReach(joint.strip->section->stemWidth);
    depth = std::min(WithinReach(joint.strip->section->stemHeight), onFooting ? joint.strip->top - footingTop : heights.height);
    if (depth <= 0) return;  // the column stands on top of the stem
  }
  const Mm faceWidth =
      FaceLength(joint.face, column.placed->box) + (AlongX(joint.face) ? builtOut(0) + builtOut(2) : builtOut(1) + builtOut(3));
  if (SquareMetres(width, depth) <= e.spec.jointDeductionLimit[EstimationSpec::kBeamJoints] && width != faceWidth) return;

  const FaceParts& face = faces[static_cast<std::size_t>(joint.face)];
  const Mm whole = std::max(width + low + high, 0);
  if (!face.Split()) {
    work.Add({member, whole, depth, face.firstKind});
    return;
  }
  const Mm split = Along(joint.face, column.placed->box.low) + (RunsDown(joint.face) ? face.second : face.first);
  const Mm beyond = std::clamp(Along(joint.face, joint.at) + width / 2 + high - split, 0, whole);
  work.Add({member, RunsDown(joint.face) ? beyond : whole - beyond, depth, face.firstKind});
  work.Add({member, RunsDown(joint.face) ? whole - beyond : beyond, depth, face.secondKind});
}

std::string_view SectionName(const TakeoffEngineState& e, int member) {
  const auto [family, number] = SectionNumber::Of(member);
  if (family == kStripFamily) return e.project->Section<ContinuousFootingSectionRecord>(number)->name.view();
  return e.project->BeamSection(member, e.storey)->name.view();
}

struct WallWork {
  int kind, section;
  Mm width, height;
  auto operator<=>(const WallWork&) const = default;
};

Mm OpeningsAtColumn(const TakeoffEngineState& e, const PlacedWall& wall, bool atEnd) {
  std::int64_t total = 0;
  for (int i = 0; i < OpeningsOf(*wall.record); ++i) {
    const Opening opening = OpeningOf(*wall.record, i);
    if (opening.width == 0) break;
    if (atEnd ? opening.position + opening.width < wall.length : opening.position != 0) continue;
    const OpeningParts parts = PartsOf(opening, e.project->Fittings(), RegisteredFittings(e.keyPlan), {});
    if (parts.shape != OpeningShape::Circle) total += atEnd ? parts.HeightAtEnd() : parts.HeightAtStart();
  }
  return WithinReach(std::clamp<std::int64_t>(total, 0, std::max(wall.height, 0)));
}

Mm WidthAtColumn(const PlacedWall& wall, Box column) {
  if (!wall.outline.straight) return wall.thickness;
  const Box& box = wall.outline.box;
  if (IsOblique(wall.outline.cls)) return ToMm(2 * std::clamp<int>(wall.record->outline[0], 0, 10000));
  const bool alongX = wall.outline.cls == LineClass::Horizontal;
  return alongX ? BandOverlap({box.high.y, box.low.y}, {column.high.y, column.low.y}, kLeastJoint)
                : BandOverlap({box.high.x, box.low.x}, {column.high.x, column.low.x}, kLeastJoint);
}

void AddWall(const TakeoffEngineState& e, const MeasuredColumn& column, const PlacedWall& wall, const Faces& faces,
             WorkRuns<WallWork>& work) {
  const Box box = column.placed->box;
  const ColumnHeights& heights = *column.heights;
  const Segment axis = wall.outline.axis;
  const bool startInside = Holds(box, axis.a);
  if (startInside == Holds(box, axis.b)) return;
  const Mm width = WidthAtColumn(wall, box);
  Mm height = wall.height - OpeningsAtColumn(e, wall, !startInside);
  if (SquareMetres(width, height) <= e.spec.jointDeductionLimit[EstimationSpec::kWallJoints]) return;
  if (e.storey <= e.keyPlan.foundationLayers && heights.foot.OnFooting()) height = std::min(height, heights.height + wall.top);
  if (height <= 0) return;
  const FaceParts& face = faces[static_cast<std::size_t>(LeavesAt(axis, !startInside, box).face)];
  const int section = wall.record->section;
  if (face.Split()) {
    work.Add({face.firstKind, section, width / 2, height});
    work.Add({face.secondKind, section, width / 2, height});
  } else {
    work.Add({face.firstKind, section, width, height});
  }
}

}  // namespace

void AddFormwork(TakeoffEngineState& e, const ColumnGroup& group) {
  if (!e.run.materials.formwork) return;
  WorkRuns<FaceWork> work;
  for (const MeasuredColumn& column : group.columns) AddFaces(*column.placed, group, work);
  const Mm height = group.Height();
  work.ForEachRun([&](const FaceWork& face, int count) { AddFace(e, face.kind, count, face.length, height); });
}

void DeductJointFormwork(TakeoffEngineState& e, const ColumnGroup& group) {
  if (!e.run.materials.formwork) return;
  WorkRuns<JointWork> joints;
  WorkRuns<WallWork> walls;
  for (const MeasuredColumn& column : group.columns) {
    const Faces faces = FacesOf(*column.placed, group.storey.walls);
    for (const HeadJoint& joint : column.heights->Joints()) {
      if (!column.placed->stud && (joint.beam || joint.strip)) AddJoint(e, column, joint, faces, joints);
    }
    for (const PlacedWall& wall : group.storey.walls.At(column.placed->box)) {
      if (MeetsColumn(wall.outline, column.placed->box)) AddWall(e, column, wall, faces, walls);
    }
  }
  if (joints.Empty() && walls.Empty()) return;
  e.rows.PadToCommonRow();  // they begin below all rows of the columns
  joints.ForEachRun(
      [&](const JointWork& joint, int count) { DeductFace(e, SectionName(e, joint.member), joint.kind, count, joint.width, joint.depth); });
  walls.ForEachRun([&](const WallWork& wall, int count) {
    DeductFace(e, e.project->Section<WallSectionRecord>(wall.section)->name.view(), wall.kind, count, wall.width, wall.height);
  });
}

}  // namespace columns
