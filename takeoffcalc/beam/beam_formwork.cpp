#include <cmath>

#include "common/bars/beam_at_footings.h"
#include "common/bars/slab_section.h"
#include "common/members/slab_joints.h"
#include "takeoffcalc/beam/beam_group.h"
#include "takeoffcalc/engine/formula.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/work_runs.h"

namespace beams {
namespace {

// Lengths of the faces: at haunches the sides slope outwards and the soffit slopes downwards
struct Faces {
  Mm side, soffit;
  struct Haunch {
    Mm wider, deeper;  // wider on each side
    Mm side, soffit;   // lengths of the sloping parts
  };
  std::array<Haunch, 2> haunch;
};

Faces FacesOf(const TakeoffEngineState& e, const BeamGroup& group) {
  constexpr Mm kLeastStep = 10;
  const auto& [width, depth] = group.sizes;
  Faces faces{group.length, group.length, {}};
  for (std::size_t end = 0; end < 2; ++end) {
    const Mm length = group.First().ends[end].haunch;
    const auto step = [&](Mm size) { return group.Haunched() && size >= kLeastStep ? size : 0; };
    const auto sloping = [&](Mm rise) {
      return e.spec.haunchElongation != 0 && rise != 0 ? RoundToTens(std::hypot(length, rise)) : length;
    };
    const Mm wider = step((width[2 * end] - width[1]) / 2), deeper = step(depth[2 * end] - depth[1]);
    faces.haunch[end] = {wider, deeper, sloping(wider), sloping(deeper)};
    faces.side += faces.haunch[end].side - length;
    faces.soffit += faces.haunch[end].soffit - length;
  }
  return faces;
}

// ---- sides and soffit

struct Half {  // a side, and the part of the soffit beside it
  int side, soffit;
  Mm width;
  auto operator<=>(const Half&) const = default;
};
struct FaceWork {
  Half left, right;
  int adjustKind;  // a strip along the beam that is added or taken off
  Mm adjustWidth;
  auto operator<=>(const FaceWork&) const = default;
};

// Where a wall divides the soffit: the width on the left, up to the middle of their joint, of which each part loses half. 0: no wall
Mm LeftOfWall(const BeamGroup& group, const PlacedBeam& beam) {
  constexpr Mm kGap = 10;
  const Mm bottom = beam.level - std::ranges::max(group.sizes.depth);  // of one that tapers, where it is deepest
  Mm left = 0;
  for (const PlacedWall& wall : group.storey.members.walls) {
    if (wall.top < bottom - kGap || wall.outline.straight != beam.outline.straight || wall.outline.cls != beam.outline.cls) continue;
    if (!beam.outline.straight) {
      if (wall.outline.axis == beam.outline.axis) left = ToMm(beam.record->axisLength);
      continue;
    }
    const AxisFrame frame(beam.outline.axis);
    const Box &own = beam.outline.body, other = BoxIn(frame, wall.outline.quad);
    if (!Overlap(own, other)) continue;
    const Mm middle = (std::max(own.low.y, other.low.y) + std::min(own.high.y, other.high.y)) / 2;
    return beam.outline.cls == LineClass::Vertical ? middle - own.low.y : own.high.y - middle;
  }
  return left;
}

FaceWork WorkOf(const BeamGroup& group, const PlacedBeam& beam) {
  const BeamPlacementRecord& record = *beam.record;
  const Mm width = group.sizes.MeanWidth();
  FaceWork work{{record.side1Formwork, record.soffit1Formwork, record.soffit1Width},
                {record.side2Formwork, record.soffit2Formwork, record.soffit2Width},
                record.adjustFormwork,
                record.adjustWidth};
  Half &left = work.left, &right = work.right;
  const auto giveAll = [](Half& to, Half& from) {
    to.width += from.width;
    from.width = 0;
  };
  if (left.soffit != 0 && right.soffit != 0 && left.width == 0 && right.width == 0) {
    const Mm wall = left.soffit == right.soffit ? width : LeftOfWall(group, beam);
    left.width = wall != 0 ? wall : width / 2;
    right.width = std::max(width - left.width, 0);
  }
  if (work.adjustKind != 0 && work.adjustWidth == 0) work.adjustWidth = width;
  if (left.soffit == right.soffit && left.side != right.side) {
    if (left.side == left.soffit) {
      giveAll(left, right);
    } else if (right.side == right.soffit) {
      giveAll(right, left);
    }
  }
  for (Half* half : {&left, &right}) {
    if (half->width == 0) half->soffit = half->side;
  }
  if (left.side == left.soffit && right.side == right.soffit && right.side < left.side) std::swap(left, right);
  return work;
}

// A side over `height`, with its part of the soffit
void AddHalf(TakeoffEngineState& e, const Half& half, int places, Mm height, const Faces& faces, bool withFormula) {
  if (half.width == 0) {
    AddFace(e, half.side, places, height, faces.side);
    return;
  }
  const double m2 = SquareMetres(height, faces.side) + SquareMetres(half.width, faces.soffit);
  if (!withFormula) {
    if (IsFormwork(half.side)) e.rows.AddFormwork({half.side, places, 0, 0, m2 * places});
    return;
  }
  AddArea(e, half.side, places, m2, [&](FormulaText& text) {
    if (faces.side == faces.soffit) {
      text.Text("(").Metres(height).Text("+").Metres(half.width).Text(")").Times().Metres(faces.side);
      return;
    }
    if (places > 1) text.Text("(");
    text.Metres(height).Times().Metres(faces.side).Text("+").Metres(half.width).Times().Metres(faces.soffit);
    if (places > 1) text.Text(")");
  });
}

void AddSidesAndSoffit(TakeoffEngineState& e, int kind, int places, Mm height, Mm soffit, const Faces& faces) {
  if (soffit == 0) {
    AddFace(e, kind, places, 2 * height, faces.side);
    return;
  }
  const double m2 = SquareMetres(2 * height, faces.side) + SquareMetres(soffit, faces.soffit);
  AddArea(e, kind, places, m2, [&](FormulaText& text) {
    if (faces.side == faces.soffit) {
      text.Text("(2").Times().Metres(height).Text("+").Metres(soffit).Text(")").Times().Metres(faces.side);
      return;
    }
    if (places > 1) text.Text("{");
    text.Text("(2").Times().Metres(height).Text(")").Times().Metres(faces.side).Text("+").Metres(soffit).Times().Metres(faces.soffit);
    if (places > 1) text.Text("}");
  });
}

void AddFaces(TakeoffEngineState& e, const FaceWork& work, int places, Mm height, const Faces& faces) {
  const auto& [left, right, adjustKind, adjustWidth] = work;
  const bool leftAlike = left.side == left.soffit, rightAlike = right.side == right.soffit;
  const bool oneKind =
      left.side == right.side && ((leftAlike && (rightAlike || right.width == 0)) || (left.soffit == 0 && right.soffit == 0));
  if (oneKind) {
    AddSidesAndSoffit(e, left.side, places, height, left.width + right.width, faces);
  } else if (leftAlike && rightAlike) {
    AddHalf(e, left, places, height, faces, true);
    AddHalf(e, right, places, height, faces, left.width != right.width);
  } else {
    if (left.side == right.side) {
      AddFace(e, left.side, places, 2 * height, faces.side);
    } else {
      AddFace(e, left.side, places, height, faces.side);
      AddFace(e, right.side, places, height, faces.side);
    }
    AddFace(e, left.soffit, places, left.width, faces.side);
    AddFace(e, right.soffit, places, right.width, faces.side);
  }
  if (adjustKind != 0 && adjustWidth != 0) AddFace(e, adjustKind, adjustWidth < 0 ? -places : places, std::abs(adjustWidth), faces.side);
}

// ---- slabs that end at the sides

struct SlabWork {
  int kind, section;
  Mm length, depth;
  auto operator<=>(const SlabWork&) const = default;
};

Mm OverFootings(const StoreyMembers& storey, const PlacedSlab& slab, Segment edge) {
  Mm length = 0;
  for (const PlacedPad& pad : storey.pads) {
    if (slab.top - slab.thickness < pad.top && pad.bottom < slab.top) length += LengthOverPad(edge, pad, storey.columns);
  }
  return length;
}

void AddSlabs(const EstimationSpec& spec, const BeamGroup& group, const PlacedBeam& beam, WorkRuns<SlabWork>& work) {
  const int rate = beam.record->extensionRate;
  for (const PlacedSlab& slab : group.storey.nearby.slabs.At(ReachOf(beam.outline))) {
    if (slab.section->kindCode.Use() == kSlabOnGround && spec.slabOnGroundJoint == 0) continue;
    const Mm depth = BandOverlap(JointBand(slab), group.Levels(beam), kLeastJoint);
    if (depth == 0 || (beam.outline.straight && !OverlapOrTouch(slab.box, beam.outline.box))) continue;
    for (const SlabJoint& joint : SlabJointsAt(beam.outline, slab.corners)) {
      Mm length = joint.length == 0 ? group.length : RoundToTens(joint.length) - OverFootings(group.storey.members, slab, joint.part);
      if (length < kLeastJoint) continue;
      if (rate != 0 && joint.length != 0) length = RoundHalfUp(length * 0.0001 * rate);  // the length of the beam has it already
      work.Add({joint.left ? beam.record->side1Formwork : beam.record->side2Formwork, slab.record->section, length, depth});
    }
  }
}

}  // namespace

void AddFormwork(TakeoffEngineState& e, const BeamGroup& group) {
  if (!e.run.materials.formwork) return;
  WorkRuns<FaceWork> work;
  WorkRuns<int> endFaces;
  WorkRuns<SlabWork> slabs;
  for (const BeamSpan* span : group.spans) {
    const BeamPlacementRecord& record = *span->beam->record;
    work.Add(WorkOf(group, *span->beam));
    if (record.endFormwork != 0) endFaces.Add(record.endFormwork, record.endFormworkAtBoth == 1 ? 2 : 1);
    AddSlabs(e.spec, group, *span->beam, slabs);
  }
  const Mm width = group.sizes.MeanWidth(), depth = group.sizes.MeanDepth();
  const Faces faces = FacesOf(e, group);
  work.ForEachRun([&](const FaceWork& face, int count) { AddFaces(e, face, count, depth, faces); });
  endFaces.ForEachRun([&](int kind, int count) { AddFace(e, kind, count, width, depth); });
  slabs.ForEachRun([&](const SlabWork& slab, int count) {
    const auto* section = e.project->Section<SlabSectionRecord>(slab.section);
    DeductFace(e, section->name.view(), slab.kind, count, slab.length, slab.depth);
  });
}

void AddHaunchFormwork(TakeoffEngineState& e, const BeamGroup& group) {
  if (!e.run.materials.formwork || !group.Beam().outline.straight) return;
  struct Triangle {
    Mm length, rise;
    bool operator==(const Triangle&) const = default;
  };
  const Faces faces = FacesOf(e, group);
  const auto addTriangles = [&](int kind, int places, int sides, Triangle start, Triangle end) {
    if (start.length == 0 || start.rise == 0) start = {};
    if (end.length == 0 || end.rise == 0) end = {};
    if (start == end) {
      sides *= 2;
      end = {};
    } else if (start == Triangle{}) {
      std::swap(start, end);
    }
    const double m2 = (SquareMetres(start.length, start.rise) + SquareMetres(end.length, end.rise)) / 2 * sides;
    AddArea(e, kind, places, m2, [&](FormulaText& text) {
      const bool both = end.length != 0;
      const auto write = [&](const Triangle& triangle) {
        text.Metres(triangle.length).Times().Metres(triangle.rise).Text("/2").Count(sides);
      };
      if (both && places > 1) text.Text("(");
      write(start);
      if (both) {
        text.Text("+");
        write(end);
      }
      if (both && places > 1) text.Text(")");
    });
  };
  const auto& [start, end] = faces.haunch;
  struct Kinds {
    int left, right, soffitLeft, soffitRight;
    auto operator<=>(const Kinds&) const = default;
  };
  WorkRuns<Kinds> work;
  for (const BeamSpan* span : group.spans) {
    const BeamPlacementRecord& record = *span->beam->record;
    const bool soffitLeft = record.soffit1Width != 0, soffitRight = record.soffit2Width != 0;
    const bool onGround = span->beam->family == kFoundationBeam && start.deeper == 0 && end.deeper == 0;  // it may have no soffit
    const int left = onGround && !soffitLeft ? 0 : int{record.side1Formwork},
              right = onGround && !soffitRight ? 0 : int{record.side2Formwork};
    const int first = soffitLeft ? left : right;
    work.Add({left, right, first, soffitRight ? right : first});
  }
  work.ForEachRun([&](const Kinds& kinds, int count) {
    const auto add = [&](int left, int right, Triangle atStart, Triangle atEnd) {
      if (left == right) return addTriangles(left, count, 2, atStart, atEnd);
      addTriangles(left, count, 1, atStart, atEnd);
      addTriangles(right, count, 1, atStart, atEnd);
    };
    add(kinds.left, kinds.right, {start.side, start.deeper}, {end.side, end.deeper});
    add(kinds.soffitLeft, kinds.soffitRight, {start.soffit, start.wider}, {end.soffit, end.wider});
  });
}

}  // namespace beams
