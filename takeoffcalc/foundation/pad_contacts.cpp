// Where slabs, beams and continuous footings meet the faces of an isolated footing, these take no formwork
#include "common/members/slab_joints.h"
#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/foundation/pad_group.h"

namespace pad {
namespace {

struct Face {
  Mm width, height;
  int count = 1;
  auto operator<=>(const Face&) const = default;
};
using Faces = std::vector<Face>;

void AddFaces(Faces& faces, int count, Mm width, Mm height) {
  if (width > 0 && height > 0) faces.insert(faces.end(), static_cast<std::size_t>(count), {width, height});
}

// ---- slabs

// What lies within the slab. A footing that it surrounds has four faces, otherwise they are one.
std::vector<Mm> SidesWithin(const Box& slab, const Box& pad) {
  const auto inside = [](Mm at, Mm low, Mm high) { return low < at && at < high; };
  const Mm width = std::min(slab.high.x, pad.high.x) - std::max(slab.low.x, pad.low.x);
  const Mm depth = std::min(slab.high.y, pad.high.y) - std::max(slab.low.y, pad.low.y);
  if (width <= 0 || depth <= 0) return {};
  std::vector<Mm> sides;
  for (const Mm x : {pad.low.x, pad.high.x})
    if (inside(x, slab.low.x, slab.high.x)) sides.push_back(depth);
  for (const Mm y : {pad.low.y, pad.high.y})
    if (inside(y, slab.low.y, slab.high.y)) sides.push_back(width);
  if (sides.empty() || sides.size() == 4) return sides;
  Mm together = 0;
  for (const Mm side : sides) together += side;
  return {together};
}

struct SlabContact {
  int section;
  std::string_view name;
  Mm length, height;
  auto operator<=>(const SlabContact&) const = default;
};

// ---- beams and continuous footings

// In the frame of an oblique neighbour the footing keeps its sizes
Box BoxFor(const Neighbour& neighbour, const Box& pad) {
  if (!neighbour.oblique) return pad;
  const Point centre = neighbour.frame.To(pad.Centre());
  const Mm x = pad.Width() / 2, y = pad.Depth() / 2;
  return {{centre.x - x, centre.y - y}, {centre.x + x, centre.y + y}};
}

struct Levels {  // of an isolated footing
  Mm bottom, baseTop, top;
};

void AddContact(Faces& faces, const PadGroup& group, const Footing& footing, const TopFaces& above, const Box& pad, Levels levels,
                const Neighbour::Part& part, Mm leastGap) {
  const Box& other = part.box;
  const Mm width = std::min(pad.high.x, other.high.x) - std::max(pad.low.x, other.low.x);
  const Mm depth = std::min(pad.high.y, other.high.y) - std::max(pad.low.y, other.low.y);
  if (width < 0 || depth < 0) return;
  Band band = part.band;
  if (part.rests && band.bottom > levels.baseTop && band.bottom - levels.baseTop <= leastGap) band.bottom = levels.baseTop;
  const int passedY = (pad.high.y < other.high.y) + (other.low.y < pad.low.y);
  const int passedX = (pad.high.x < other.high.x) + (other.low.x < pad.low.x);
  const Mm side = std::min(levels.baseTop, band.top) - std::max(levels.bottom, band.bottom);
  AddFaces(faces, passedY, width, side);
  AddFaces(faces, passedX, depth, side);
  if ((!above.alongA.formed && !above.alongB.formed) || band.top <= levels.baseTop || levels.baseTop < band.bottom) return;
  if (group.slope == 0) {
    AddFaces(faces, 1, width, depth);
    return;
  }
  if (footing.head == Head{}) return;
  const TopFace &alongX = footing.turned ? above.alongB : above.alongA, &alongY = footing.turned ? above.alongA : above.alongB;
  const double height = std::min(levels.top, band.top) - levels.baseTop;
  const auto slant = [&](const TopFace& face) { return static_cast<Mm>(height * face.slant / group.slope + 1e-9); };
  AddFaces(faces, passedY, width, slant(alongX));
  AddFaces(faces, passedX, depth, slant(alongY));
}

void Condense(Faces& faces) {  // the widest first
  std::sort(faces.begin(), faces.end(), std::greater());
  std::size_t end = 0;
  for (const Face& face : faces) {
    if (end > 0 && faces[end - 1].width == face.width && faces[end - 1].height == face.height) {
      ++faces[end - 1].count;
    } else {
      faces[end++] = face;
    }
  }
  faces.resize(end);
}

struct Contact {
  int member;
  std::string_view name;
  Faces faces;
  auto operator<=>(const Contact&) const = default;
};

}  // namespace

Box Neighbour::Reach() const {
  if (oblique) return kEverywhere;  // it meets a footing that is turned into its frame
  std::vector<Point> corners;
  for (const Part& part : parts) corners.insert(corners.end(), {part.box.low, part.box.high});
  return BoxOf(corners);
}

std::vector<Neighbour> NeighboursIn(const StoreyMembers& storey) {
  std::vector<Neighbour> neighbours;
  const auto add = [&](int member, std::string_view name, const Outline& outline) -> Neighbour& {
    return neighbours.emplace_back(member, name, IsOblique(outline.cls), AxisFrame(IsOblique(outline.cls) ? outline.axis : Segment{}),
                                   std::vector<Neighbour::Part>{});
  };
  const auto addPart = [](Neighbour& neighbour, const Outline& outline, Band band, bool rests) {
    if (outline.Exists() && band.bottom < band.top)
      neighbour.parts.push_back({neighbour.oblique ? outline.body : outline.box, band, rests});
  };
  for (const PlacedStrip& strip : storey.strips) {
    Neighbour& added = add(SectionNumber{kStripFamily, strip.record->section}.Word(), strip.section->name.view(), strip.base);
    const Mm baseTop = strip.bottom + WithinReach(strip.section->baseThickness);
    addPart(added, strip.stem, {strip.top, baseTop}, false);
    addPart(added, strip.base, {baseTop, strip.bottom}, true);
  }
  for (const PlacedBeam& beam : storey.beams)
    addPart(add(beam.record->sectionWord, beam.section->name.view(), beam.outline), beam.outline,
            {beam.level, beam.level - beam.sizes.depth[0]}, beam.family == kFoundationBeam);
  return neighbours;
}

void DeductSlabs(TakeoffEngineState& e, const PadGroup& group, const std::vector<PlacedSlab>& slabs) {
  if (!e.run.materials.formwork) return;
  WorkRuns<SlabContact> work;
  for (const Footing& footing : group.footings) {
    const Mm bottom = footing.placed->bottom;
    for (const PlacedSlab& slab : slabs) {
      if (slab.shape != MemberShape::Rectangle || Apart(slab.box, footing.placed->box)) continue;
      const Mm height = BandOverlap({bottom + group.height, bottom}, JointBand(slab));
      if (height == 0) continue;
      for (const Mm side : SidesWithin(slab.box, footing.placed->box))
        if (SquareMetres(side, height) > e.spec.jointDeductionLimit[EstimationSpec::kFoundationJoints])
          work.Add({slab.record->section, slab.section->name.view(), side, height});
    }
  }
  work.ForEachRun([&](const SlabContact& slab, int count) { DeductFace(e, slab.name, kFormworkKind, count, slab.length, slab.height); });
}

void DeductNeighbours(TakeoffEngineState& e, const PadGroup& group, const Nearby<Neighbour>& neighbours) {
  if (!e.run.materials.formwork) return;
  WorkRuns<Contact> work;
  for (const Footing& footing : group.footings) {
    const Mm bottom = footing.placed->bottom, baseTop = bottom + group.height;
    const TopFaces above = FacesAbove(e.spec, group, footing.head);
    for (const Neighbour& neighbour : neighbours.At(footing.placed->box)) {
      const Box pad = BoxFor(neighbour, footing.placed->box);
      Contact contact{neighbour.member, neighbour.name, {}};
      for (const Neighbour::Part& part : neighbour.parts)
        AddContact(contact.faces, group, footing, above, pad, {bottom, baseTop, baseTop + group.slope}, part, e.spec.joint.upperBound);
      Condense(contact.faces);
      double area = 0;
      for (const Face& face : contact.faces) area += SquareMetres(face.width, face.height) * face.count;
      if (area > e.spec.jointDeductionLimit[EstimationSpec::kFoundationJoints]) work.Add(contact);
    }
  }
  work.ForEachRun([&](const Contact& contact, int members) {
    bool first = true;
    for (const Face& face : contact.faces) {
      const int count = face.count * members;
      if (!AddFace(e, kFormworkKind, -count, face.width, face.height)) continue;
      if (first) e.rows.NameDeduction(Column::Formwork, contact.name, members);
      first = false;
    }
  });
}

}  // namespace pad
