// Where slabs, beams and other walls meet a wall, its formwork is theirs; a beam within a bearing wall takes all of it
#include <ranges>

#include "common/members/slab_edges.h"
#include "common/members/slab_joints.h"
#include "takeoffcalc/wall/bar_rows.h"
#include "takeoffcalc/wall/lines_below.h"
#include "takeoffcalc/wall/opening_group.h"
#include "takeoffcalc/wall/surroundings.h"

namespace walls {
namespace {

struct Contact {  // in the order in which they are listed
  enum { kBeam, kSlab, kWall } with;
  int section;
  int kind;  // of the formwork that it covers
  Mm height, length;
  bool below = false;     // it belongs to the storey below
  Mm top = 0, width = 0;  // of a beam
  auto operator<=>(const Contact&) const = default;
};

struct SlabEdge {
  bool left, below;
  Band levels;
  Mm length;
};

class Contacts {
 public:
  Contacts(TakeoffEngineState& e, const Wall& wall, const PlacedWall& placed, const Surroundings& around)
      : e_(e), wall_(wall), placed_(placed), around_(around), levels_(LevelsOf(placed)) {}
  void FindSlabs(const NearbyMembers& storey, bool below);
  void FindBeams(const NearbyMembers& storey, bool below);
  void Add(const std::vector<Junction>& junctions);
  void Deduct();

 private:
  int KindAt(bool left) const { return wall_.formwork[left ? WallFace::Left : WallFace::Right]; }
  Band LevelsHere(Band band, bool below) const { return below ? Lowered(band, around_.height) : band; }
  std::vector<Point> CornersOf(const PlacedSlab& slab, const NearbyMembers& storey, bool below) const;
  Mm HeightBesideSlabs(const Contact& beam, bool left) const;
  void DeductBeam(const Contact& beam, int count);
  std::string_view NameOf(const Contact& contact) const;

  TakeoffEngineState& e_;
  const Wall& wall_;
  const PlacedWall& placed_;
  const Surroundings& around_;
  const Band levels_;
  std::vector<SlabEdge> slabs_;
  WorkRuns<Contact> contacts_;
};

// A slab that is no rectangle is placed on the axes around it
std::vector<Point> Contacts::CornersOf(const PlacedSlab& slab, const NearbyMembers& storey, bool below) const {
  if (slab.shape == MemberShape::Rectangle || slab.corners.size() < 3) return slab.corners;
  const Box near = Widened(slab.box, kPlanMargin, kPlanMargin);
  std::vector<const Outline*> members;
  const auto add = [&](const Outline& outline, Band levels) {
    if (outline.Exists() && OverlapOrTouch(outline.box, near) && BandOverlap(levels, levels_) != 0) members.push_back(&outline);
  };
  for (const PlacedWall& wall : std::views::reverse(around_.nearby.walls.At(slab.box))) add(wall.outline, LevelsOf(wall));
  for (const PlacedBeam& beam : std::views::reverse(storey.beams.At(slab.box)))
    add(beam.outline, LevelsHere({beam.level, beam.level - beam.sizes.DepthInForce()}, below));
  return CornersAtFaces(slab.corners, members, kJointMargin);
}

void Contacts::FindSlabs(const NearbyMembers& storey, bool below) {
  const Outline& own = placed_.outline;
  for (const PlacedSlab& slab : storey.slabs.At(ReachOf(own))) {
    const Band levels = LevelsHere(JointBand(slab), below);
    const Mm height = BandOverlap(levels, levels_, kLeastJoint);
    if (height == 0 || (own.straight && !OverlapOrTouch(Widened(slab.box, kPlanMargin, kPlanMargin), own.box))) continue;
    for (const SlabJoint& joint : SlabJointsAt(own, CornersOf(slab, storey, below))) {
      const Mm length = joint.length != 0 ? joint.length : wall_.length;
      const double limit = e_.spec.jointDeductionLimit[EstimationSpec::kWallJoints];
      if (!wall_.bearing && RoundToHundredths(SquareMetres(height, length)) + 1e-9 < limit) continue;
      slabs_.push_back({joint.left, below, levels, length});
      contacts_.Add({Contact::kSlab, slab.record->section, KindAt(joint.left), height, length, below});
    }
  }
}

void Contacts::FindBeams(const NearbyMembers& storey, bool below) {
  for (const PlacedBeam& beam : storey.beams.At(ReachOf(placed_.outline))) {
    const Band levels = LevelsHere({beam.level, beam.level - beam.sizes.DepthInForce()}, below);
    const Mm height = BandOverlap(levels, levels_, kLeastJoint);
    if (height == 0 || !RunAlong(beam.outline, placed_.outline)) continue;
    Mm length = wall_.length;
    if (placed_.outline.straight) {
      const Box &own = placed_.outline.body, other = BoxIn(AxisFrame(placed_.outline.axis), beam.outline.quad);
      length = std::min(own.high.x, other.high.x) - std::max(own.low.x, other.low.x);
    }
    if (length > 0)
      contacts_.Add({Contact::kBeam, beam.record->sectionWord, 0, height, length, below, std::min(levels.top, levels_.top),
                     std::min(beam.sizes.WidthInForce(), wall_.thickness)});
  }
}

void Contacts::Add(const std::vector<Junction>& junctions) {
  for (const Junction& junction : junctions)
    contacts_.Add({Contact::kWall, junction.wall->record->section, KindAt(junction.left), junction.height, junction.width});
}

std::string_view Contacts::NameOf(const Contact& contact) const {
  if (contact.with == Contact::kSlab) return e_.project->Section<SlabSectionRecord>(contact.section)->name.view();
  if (contact.with == Contact::kWall) return e_.project->Section<WallSectionRecord>(contact.section)->name.view();
  return e_.project->BeamSection(contact.section, e_.storey - (contact.below ? 1 : 0))->name.view();
}

// Of a beam's face: what slabs cover there is theirs already, when they lie along most of it
Mm Contacts::HeightBesideSlabs(const Contact& beam, bool left) const {
  Mm covered = 0;
  std::int64_t length = 0;
  for (const SlabEdge& slab : slabs_) {
    const Mm height = BandOverlap(slab.levels, {beam.top, beam.top - beam.height}, kLeastJoint);
    if (slab.left != left || slab.below != beam.below || height == 0) continue;
    covered = length == 0 ? height : std::min(covered, height);
    length += slab.length;
  }
  return length * 2 < beam.length ? beam.height : beam.height - covered;
}

void Contacts::DeductBeam(const Contact& beam, int count) {
  const auto& [with, section, kind, height, length, below, top, width] = beam;
  if (e_.run.materials.concrete) AddBox(e_, -count, width, height, length);
  if (e_.run.materials.formwork) {
    const Mm left = HeightBesideSlabs(beam, true), right = HeightBesideSlabs(beam, false);
    const bool alike = (left == height) == (right == height);
    if (KindAt(true) == KindAt(false) && alike) {
      AddFace(e_, KindAt(true), -2 * count, length, height - (2 * height - left - right) / 2);
    } else {
      AddFace(e_, KindAt(true), -count, length, left);
      AddFace(e_, KindAt(false), -count, length, right);
    }
  }
  if (!e_.run.materials.bars) return;
  OpeningGroup band{.count = count};
  band.cuts = {{Way::Upright, length, height}, {Way::Level, height, length}};
  DeductBars(e_, wall_, band, kMainLayer);
  const Mm pitch = WithinReach(wall_.section.tiePitch);
  const int ties = WithinReach(std::int64_t{CountAtPitch(height, pitch, kHoops)} * CountAtPitch(length, pitch, kHoops));
  AddTies(e_, wall_, -count, ties, width);
}

void Contacts::Deduct() {
  LinesBelow lines(e_.rows);
  contacts_.ForEachRun([&](const Contact& contact, int count) {
    lines.Add({std::string(NameOf(contact)), '-', count}, [&] {
      if (contact.with == Contact::kBeam) {
        DeductBeam(contact, count);
      } else if (e_.run.materials.formwork) {
        AddFace(e_, contact.kind, -count, contact.length, contact.height);
      }
    });
  });
}

}  // namespace

void DeductContacts(TakeoffEngineState& e, const Wall& wall, const PlacedWall& placed, const std::vector<Junction>& junctions,
                    const Surroundings& around) {
  if (!wall.SharesFaces(e.spec)) return;
  Contacts contacts(e, wall, placed, around);
  contacts.FindSlabs(around.nearby, false);
  contacts.FindSlabs(around.nearbyBelow, true);
  if (wall.bearing) {
    contacts.FindBeams(around.nearby, false);
    contacts.FindBeams(around.nearbyBelow, true);
  }
  contacts.Add(junctions);
  contacts.Deduct();
}

}  // namespace walls
