#include "takeoffcalc/slab/slab_panel.h"

#include <cstdlib>
#include <tuple>

#include "common/members/bar_sizes.h"
#include "common/members/nearby_members.h"
#include "common/members/slab_edges.h"

namespace slabs {
namespace {

using enum Edge::Condition;

Band LevelsOf(const PlacedSlab& slab) { return {slab.top, slab.top - slab.thickness}; }

// ---- members that carry an edge

struct Carrier {
  const Outline* outline;
  Mm width;
  Band levels;
  int rate = 0;  // of a sloping beam: its length to that in the plan, in ten thousandths; 0: it is level
  bool footing = false, builtUp = false;
};

Edge::Condition ConditionAt(const PlacedSlab& slab, const Carrier& carrier) {
  constexpr Mm kStep = 30;
  if (slab.carriesColumns) return kFoundation;
  if (carrier.footing) return kBesideMember;
  if (carrier.levels.top < slab.top + kStep) return carrier.builtUp ? kOnBuildout : kOnMember;
  return LevelsOf(slab).bottom < carrier.levels.bottom + kStep ? kBelowMember : kBesideMember;
}

// Those near the slab, in the order of the search: beams, continuous footings, walls
std::vector<Carrier> CarriersNear(const PlacedSlab& slab, const NearbyMembers& storey) {
  std::vector<Carrier> carriers;
  const Box near = Widened(slab.box, kPlanMargin, kPlanMargin);
  const Band levels = LevelsOf(slab);
  const auto add = [&](const Carrier& carrier) {
    if (carrier.outline->Exists() && OverlapOrTouch(carrier.outline->box, near) && BandOverlap(carrier.levels, levels) != 0)
      carriers.push_back(carrier);
  };
  for (const PlacedBeam& beam : storey.beams.At(slab.box)) {
    constexpr int kLevel = 10000;
    const int rate = WithinReach(beam.record->extensionRate);
    const bool builtUp = beam.above != 0 && beam.record->buildoutMode == 0;
    add({&beam.outline, beam.sizes.WidthInForce(), BandAtSlabs(beam), rate == kLevel ? 0 : std::max(rate, 0), false, builtUp});
  }
  for (const PlacedStrip& strip : storey.strips.At(slab.box)) {
    const bool atStem = levels.bottom >= strip.baseTop && strip.top >= levels.top;
    add({atStem ? &strip.stem : &strip.base, WithinReach(strip.section->stemWidth), {strip.top, strip.bottom}, 0, true, false});
  }
  for (const PlacedWall& wall : storey.walls.At(slab.box)) add({&wall.outline, wall.thickness, {wall.top, wall.top - wall.height}});
  return carriers;
}

bool LiesAt(const Outline& member, Segment edge) {  // a rectangle ends at the faces of its members
  constexpr Mm kGap = 20;
  if (member.cls != ClassifySegment(edge)) return false;
  const bool horizontal = member.cls == LineClass::Horizontal;
  return OverlapOrTouch(Widened(member.box, horizontal ? -kPlanUnit : kGap, horizontal ? kGap : -kPlanUnit),
                        BoxOf(std::array{edge.a, edge.b}));
}

// ---- panels beside each other

struct Place {  // a slab between the axes around it
  const PlacedSlab* slab;
  std::vector<Point> corners;
  Box box;
  std::size_t Edges() const { return corners.size() == 2 ? 1 : corners.size(); }  // an arc slab has its chord
  Segment EdgeAt(std::size_t i) const { return OrderSegmentEnds({corners[i], corners[(i + 1) % corners.size()]}); }
};

Place PlaceOf(const PlacedSlab& slab) {
  Place place{&slab, slab.corners, {}};
  if (slab.shape == MemberShape::Rectangle) {
    const auto& axes = slab.record->reference;
    const Point low{ToMm(axes[0]), ToMm(axes[1])}, high{ToMm(axes[2]), ToMm(axes[3])};
    place.corners = {low, {high.x, low.y}, high, {low.x, high.y}};
  }
  place.box = BoxOf(place.corners);
  return place;
}

Mm LengthOf(std::vector<Stretch> stretches) {  // of all together
  std::ranges::sort(stretches, {}, &Stretch::from);
  Mm length = 0, reached = 0;
  for (const Stretch& stretch : stretches) {
    length += std::max(stretch.to - std::max(stretch.from, reached), 0);
    reached = std::max(reached, stretch.to);
  }
  return length;
}

// ---- one panel

class Builder {
 public:
  Builder(const Place& place, const NearbyMembers& storey, const EstimationSpec& spec)
      : place_(place), slab_(*place.slab), storey_(storey), spec_(spec), corners_(slab_.corners), count_(corners_.size()) {
    panel_.slab = place.slab;
    panel_.place = place.box;
  }
  Panel Arc(const std::vector<PlacedBeam>& beams);
  Panel Polygon(const Nearby<Place>& all);

 private:
  bool Rectangle() const { return slab_.shape == MemberShape::Rectangle; }
  Segment EdgeAt(std::size_t i) const { return {corners_[i], corners_[(i + 1) % count_]}; }
  Edge& Opposite(std::size_t i) { return panel_.edges[(i + 2) % 4]; }
  void FindCarriers();
  void Measure();
  void JoinEqualSlabs(const Nearby<Place>& all);
  void JoinSlabsBeside(const Nearby<Place>& all);
  void OrderEdges();

  Panel panel_;
  const Place& place_;
  const PlacedSlab& slab_;
  const NearbyMembers& storey_;
  const EstimationSpec& spec_;
  std::vector<Point> corners_;  // at the faces of the members
  std::size_t count_;
  std::array<int, 4> rate_{};
};

Panel Builder::Arc(const std::vector<PlacedBeam>& beams) {
  const ArcCarriers carriers = ArcCarriersOf(slab_, beams);
  panel_.arc = MeasureArc(slab_, carriers);
  const auto edge = [&](const PlacedBeam* beam) {
    if (!beam) return Edge{};
    const Carrier carrier{
        &beam->outline, beam->sizes.WidthInForce(), BandAtSlabs(*beam), 0, false, beam->above != 0 && beam->record->buildoutMode == 0};
    return Edge{0, carrier.width, ConditionAt(slab_, carrier)};
  };
  panel_.edges.fill(edge(carriers.arc));
  panel_.edges[2] = edge(carriers.chord);
  return panel_;
}

void Builder::FindCarriers() {
  const std::vector<Carrier> carriers = CarriersNear(slab_, storey_);
  std::array<bool, 4> found{};
  for (std::size_t i = 0; i < count_; ++i) {
    const Segment edge = OrderSegmentEnds(EdgeAt(i));
    const auto carrier = MemberAlong(carriers, edge, [&](const Carrier& one) {
      return (Rectangle() ? LiesAt(*one.outline, edge) : LiesAlong(*one.outline, edge)) ? one.outline : nullptr;
    });
    found[i] = carrier != carriers.end();
    if (!found[i]) continue;
    panel_.edges[i] = {0, carrier->width, ConditionAt(slab_, *carrier)};
    rate_[i] = carrier->rate;
  }
  const bool all = std::ranges::count(found, true) == static_cast<std::ptrdiff_t>(count_);
  for (std::size_t i = 0; i < count_; ++i) {
    if (found[i] && (count_ == 3 ? !all : !found[(i + 2) % 4])) panel_.edges[i].condition = kCantilevers;
  }
  if (Rectangle()) return;
  std::vector<const Outline*> outlines;
  for (const Carrier& carrier : carriers) outlines.push_back(carrier.outline);
  corners_ = CornersAtFaces(corners_, outlines, kFarthest);
}

void Builder::Measure() {
  if (Rectangle()) {  // opposite edges slope alike
    for (const std::size_t i : {0u, 1u}) {
      int &one = rate_[i], &other = rate_[i + 2];
      one = other = one != 0 && other != 0 ? (one + other) / 2 : std::max(one, other);
    }
  }
  std::array<double, 4> slope;
  for (std::size_t i = 0; i < 4; ++i) slope[i] = rate_[i] == 0 ? 1 : rate_[i] / 10000.0;
  for (std::size_t i = 0; i < count_; ++i) panel_.edges[i].length = RoundHalfUp(SegmentLength(EdgeAt(i)) * slope[i]);
  if (slab_.shape == MemberShape::Triangle || slab_.shape == MemberShape::Quadrilateral) panel_.trapezoid = TrapezoidOf(corners_, slope);
}

void Builder::JoinEqualSlabs(const Nearby<Place>& all) {  // their bars run on, also over a member
  const BendLimit limit = BendLimitOf(spec_, BendRules::kLevelStep);
  for (const Place& other : all.At(place_.box)) {
    if (other.slab == &slab_ || other.slab->record->section != slab_.record->section || other.slab->shape == MemberShape::Arc) continue;
    if (!OverlapOrTouch(other.box, place_.box)) continue;
    for (std::size_t i = 0; i < count_; ++i) {
      Edge& edge = panel_.edges[i];
      const Segment own = place_.EdgeAt(i);
      for (std::size_t j = 0; j < other.Edges(); ++j) {
        if (own == other.EdgeAt(j) && (Rectangle() || edge.carrier == 0) && BarRunsOn(limit, edge.carrier, slab_.top - other.slab->top))
          edge.condition = kGoesOn;
      }
    }
  }
}

// A free edge goes on where slabs of its level cover it together. Where they cover a part, it needs no formwork.
void Builder::JoinSlabsBeside(const Nearby<Place>& all) {
  for (std::size_t i = 0; i < count_ && slab_.shape <= MemberShape::Arc; ++i) {
    Edge& edge = panel_.edges[i];
    if (edge.condition != kFree) continue;
    const Segment own = OrderSegmentEnds(EdgeAt(i));
    std::vector<Stretch> covered;
    for (const Place& other : all.At(BoxOf(std::array{own.a, own.b}))) {
      for (std::size_t j = 0; j < other.Edges() && other.slab->top == slab_.top; ++j) {
        const Segment theirs = other.EdgeAt(j);
        if (InLine(own, theirs) && LiesAtLeft(place_.corners, i) != LiesAtLeft(other.corners, j))
          covered.push_back(StretchBeside(own, std::array{theirs.a, theirs.b}));
      }
    }
    const double length = SegmentLength(own), beside = LengthOf(covered);
    if (beside != 0 && beside + 2 * kPlanUnit >= length) {
      edge.condition = kGoesOn;
    } else if (beside != 0) {
      edge.beside = RoundHalfUp(edge.length * (beside / length));  // on a slope it is longer
    }
  }
  for (std::size_t i = 0; Rectangle() && i < 4; ++i) {
    if (panel_.edges[i].condition == kCantilevers && Opposite(i).condition == kGoesOn) panel_.edges[i].condition = kOnMember;
  }
}

void Builder::OrderEdges() {
  auto& edges = panel_.edges;
  const auto before = [](const Edge& a, const Edge& b) {
    return std::tuple(-a.length, a.condition, a.carrier, a.beside) < std::tuple(-b.length, b.condition, b.carrier, b.beside);
  };
  if (count_ == 3) {
    std::sort(edges.begin(), edges.begin() + 3, before);
    edges[3] = {0, edges[2].carrier, edges[2].condition};
    return;
  }
  for (const std::size_t i : {0u, 1u}) {
    if (before(edges[i + 2], edges[i])) std::swap(edges[i], edges[i + 2]);
  }
  if (edges[0].length < edges[1].length) std::rotate(edges.begin(), edges.begin() + 1, edges.end());
}

Panel Builder::Polygon(const Nearby<Place>& all) {
  FindCarriers();
  Measure();
  JoinEqualSlabs(all);
  JoinSlabsBeside(all);
  OrderEdges();
  panel_.turned = BarsAreTurned(slab_);
  return panel_;
}

}  // namespace

std::vector<Panel> PanelsOf(const StoreyMembers& storey, const EstimationSpec& spec) {
  std::vector<Place> places;
  for (const PlacedSlab& slab : storey.slabs) places.push_back(PlaceOf(slab));
  const Nearby<Place> all(places, &Place::box);
  const NearbyMembers nearby(storey);
  std::vector<Panel> panels;
  for (const Place& place : places) {
    const MemberShape shape = place.slab->shape;
    const bool known = (shape >= MemberShape::Rectangle && shape <= MemberShape::Arc) || shape == MemberShape::PlainTriangle ||
                       shape == MemberShape::PlainQuadrilateral;
    if (!known || place.slab->record->dummy) continue;
    Builder builder(place, nearby, spec);
    panels.push_back(shape == MemberShape::Arc ? builder.Arc(storey.beams) : builder.Polygon(all));
  }
  return panels;
}

}  // namespace slabs
