// A picked line becomes one beam or footing for each span: it is cut at every support that it meets
#include "plan/engine/cad_sub.h"
#include "plan/engine/outlines.h"
#include "plan/engine/search.h"

namespace plan {
namespace {

constexpr Mm kShortestSide = 50, kLongestAxis = 32000;

struct Piece {
  Segment axis;
  Segment side[2];  // by part: the axis with its end corrections, cut back to the faces of the supports
};

class LinePlacement {
 public:
  LinePlacement(PlanState& state, PlanHost& host, const LinePlacementRequest& request)
      : state_(state),
        host_(host),
        request_(request),
        line_(OrderSegmentEnds(request.line)),
        class_(ClassifySegment(line_)),
        frame_(line_) {}

  Placed Place();

 private:
  StoreyTables& Storey() { return state_.now; }
  bool Prepare();
  Point OffsetOf(Mm width) const;
  Segment Corrected(Mm start, Mm end) const;
  bool InPlay(Part part) const { return parts_ & (part == Part::A ? kStemOnly : kBaseOnly); }
  bool TooShort(Part part) const { return !InPlay(part) || SegmentLength(pieces_.back().side[static_cast<int>(part)]) < kShortestSide; }

  void CutAt(MemberKind kind);
  std::optional<Point> CutPoint(Box support, Point reference) const;
  std::optional<Point> CutPoint(Segment axis) const;
  void Apply(const std::optional<Segment> (&gaps)[2], Point cut, bool column);

  void SnapToGrid(Segment& axis) const;
  bool Store();
  Box SideBox(Part part, Mm width) const;
  void StoreOutline(I32 (&outline)[4], Part part, Mm width) const;
  template <class Row>
  void StoreAxis(Row& member) const;
  bool StoreBeam();
  bool StoreFooting();
  template <class Row>
  bool Register(MemberTable<Row>& members, const Row& member);

  PlanState& state_;
  PlanHost& host_;
  const LinePlacementRequest& request_;
  const Segment line_;
  const LineClass class_;
  const AxisFrame frame_;
  const ContinuousFootingSectionRecord* footing_ = nullptr;
  SectionSizes sizes_;
  LevelBand band_;
  FootingSides parts_ = kStemOnly;
  Point offset_;  // from the axis to the middle of the body
  std::vector<Piece> pieces_;
};

bool LinePlacement::Prepare() {
  const Sections& sections = Storey().sections;
  sizes_ = LoadSectionSizes(sections, request_.family, request_.section);
  if (line_.a == line_.b || sizes_.width <= 0 || sizes_.depth <= 0) return false;
  band_ = BeamLevels(request_.level, sizes_.depth);
  if (request_.family == kStripFamily) {
    footing_ = Registered(sections.continuousFootings, request_.section);
    parts_ = FootingSideCase(*footing_);
    band_ = FootingLevels(request_.level, *footing_);
    if (parts_ == kNeither) return false;
  }
  offset_ = OffsetOf(sizes_.width);

  // A shortening applies only to an end that rests on nothing.
  EndCorrections& corrections = state_.placement.corrections;
  const Segment centre = line_ + offset_;
  const auto settle = [&](Mm& correction, Point end, Part part) {
    const bool beamWithoutBase = !footing_ && part == Part::B;
    if (correction < 0 && (beamWithoutBase || PointOnSupport(Storey(), end, part, band_))) correction = 0;
  };
  settle(corrections.startA, centre.a, Part::A);
  settle(corrections.endA, centre.b, Part::A);
  settle(corrections.startB, centre.a, Part::B);
  settle(corrections.endB, centre.b, Part::B);
  pieces_ = {{line_, {Corrected(corrections.startA, corrections.endA), Corrected(corrections.startB, corrections.endB)}}};
  return true;
}

Point LinePlacement::OffsetOf(Mm width) const {
  const auto [code, offset] = request_.alignment;
  const Mm before = code == 0 ? -offset : code < 0 ? offset - width / 2 : width / 2 - offset;
  if (class_ == LineClass::Horizontal) return {0, before};
  if (class_ == LineClass::Vertical) return {before, 0};
  return Across(frame_, -before);
}

Segment LinePlacement::Corrected(Mm start, Mm end) const { return {line_.a - Along(frame_, start), line_.b + Along(frame_, end)}; }

// Where the axis is divided at a column or isolated footing: at its reference point
std::optional<Point> LinePlacement::CutPoint(Box support, Point reference) const {
  if (!IsOblique(class_)) {
    const Point cut = class_ == LineClass::Horizontal ? Point{reference.x, line_.a.y} : Point{line_.a.x, reference.y};
    const Point apart = reference - cut;
    return std::abs(apart.x) < 10 && std::abs(apart.y) < 10 ? reference : cut;
  }
  constexpr Mm kProbe = 5000;
  const Segment upright{reference - Point{0, kProbe}, reference + Point{0, kProbe}},
      level{reference - Point{kProbe, 0}, reference + Point{kProbe, 0}};
  const bool flat = std::abs(line_.b.x - line_.a.x) >= std::abs(line_.b.y - line_.a.y);
  const std::optional<Point> first = CutPoint(flat ? upright : level);
  return first && !Holds(support, *first) ? CutPoint(flat ? level : upright) : first;
}

std::optional<Point> LinePlacement::CutPoint(Segment axis) const {
  Point cut;
  return LineIntersection(line_, axis, cut) && NearLine(axis, cut) ? std::optional(cut) : std::nullopt;
}

void LinePlacement::CutAt(MemberKind kind) {
  const bool point = kind == MemberKind::Column || kind == MemberKind::IsolatedFooting;
  const Mm margin = kind == MemberKind::Column && IsOblique(class_) ? 100 : 0;
  const std::vector<Cutter> cutters = CuttersOf(state_.now, kind, line_, band_, InPlay(Part::B));
  for (auto cutter = cutters.rbegin(); cutter != cutters.rend(); ++cutter) {
    std::optional<Segment> gaps[2];
    for (int part = 0; part < 2; ++part) {
      if (!cutter->outline[part]) continue;
      const LineCrossing crossing = LineCrossesOutline(*cutter->outline[part], pieces_.back().side[part] + offset_, margin);
      if (crossing && crossing.chord.a != crossing.chord.b) gaps[part] = crossing.chord - offset_;
    }
    const auto cut = point ? CutPoint(cutter->box, cutter->reference) : CutPoint(cutter->line);
    if (cut) Apply(gaps, *cut, kind == MemberKind::Column);
  }
}

// Shortens the piece on top, or divides it: what lies behind the support waits below.
void LinePlacement::Apply(const std::optional<Segment> (&gaps)[2], Point cut, bool column) {
  for (int part = 0; part < 2; ++part) {
    if (!gaps[part]) continue;
    Piece& piece = pieces_.back();
    Segment& side = piece.side[part];
    const Segment gap = *gaps[part];
    const Mm s1 = frame_.To(side.a).x, s2 = frame_.To(side.b).x, g1 = frame_.To(gap.a).x, g2 = frame_.To(gap.b).x;
    if (s2 <= s1 || g2 <= g1 || s1 >= g2 || s2 <= g1) continue;
    const bool before = g1 > s1, behind = g2 < s2;
    if (before && behind) {
      Piece rest = piece;
      Segment &other = piece.side[1 - part], &otherRest = rest.side[1 - part];
      const auto passes = [&](Point p, Point q) { return class_ == LineClass::Vertical ? p.y < q.y : p.x < q.x; };
      rest.axis.a = cut;
      rest.side[part].a = gap.b;
      if (passes(otherRest.a, cut)) otherRest.a = cut;
      piece.axis.b = cut;
      side.b = gap.a;
      if (passes(cut, other.b)) other.b = cut;
      pieces_.insert(pieces_.end() - 1, rest);
    } else if (before) {
      piece.axis.b = cut;
      side.b = gap.a;
    } else if (behind) {
      piece.axis.a = cut;
      side.a = gap.b;
    } else if (column) {
      side.b = side.a;  // nothing of it is seen
    }
  }
}

void LinePlacement::SnapToGrid(Segment& axis) const {
  const auto near = [](const std::vector<Mm>& list, Mm at) {
    const auto line = std::ranges::lower_bound(list, at - 10);
    return line != list.end() && *line <= at + 10 ? std::optional(*line) : std::nullopt;
  };
  for (Point* end : {&axis.a, &axis.b}) {
    const auto x = near(state_.grid.x, end->x), y = near(state_.grid.y, end->y);
    if (IsOblique(class_) && !(x && y)) continue;
    *end = {x.value_or(end->x), y.value_or(end->y)};
  }
  if (class_ == LineClass::Horizontal) axis.b.y = axis.a.y;
  if (class_ == LineClass::Vertical) axis.b.x = axis.a.x;
}

Placed LinePlacement::Place() {
  if (!Prepare()) return Placed::Nothing;
  const FootingSides all = parts_;
  int placed = 0;
  bool turned = false;
  for (; !pieces_.empty(); pieces_.pop_back()) {
    parts_ = all;
    if (TooShort(Part::A) && TooShort(Part::B)) continue;
    if (TooShort(Part::A)) parts_ = kBaseOnly;
    if (TooShort(Part::B)) parts_ = kStemOnly;
    if (InPlay(Part::A) && request_.beam.priority == 0) CutAt(MemberKind::Column);
    if (InPlay(Part::A)) CutAt(MemberKind::Beam);
    CutAt(MemberKind::ContinuousFooting);
    CutAt(MemberKind::IsolatedFooting);
    if (TooShort(Part::A) && TooShort(Part::B)) continue;

    Segment& axis = pieces_.back().axis;
    SnapToGrid(axis);
    const Point extent = axis.b - axis.a;
    if (std::abs(extent.x) <= 10 && std::abs(extent.y) <= 10) continue;
    if (IsOblique(class_) && (ToUnits(axis.a.x) == ToUnits(axis.b.x) || ToUnits(axis.a.y) == ToUnits(axis.b.y))) {
      turned = true;
      continue;
    }
    if (SegmentLength(axis) > kLongestAxis) {
      host_.Beep();
      host_.Message("距離 [ MAX=32000 mm ] オーバー！", "Error !");
      return Placed::TooLong;
    }
    if (!Store()) {
      host_.Message("オーバーフロー！", "Error !");
      return Placed::Full;
    }
    ++placed;
  }
  if (turned) host_.Beep();
  return placed > 0 ? Placed::Done : Placed::Nothing;
}

Box LinePlacement::SideBox(Part part, Mm width) const {
  const auto [code, offset] = request_.alignment;
  const Mm low = code < 0 ? offset - width : code == 0 ? -offset - width / 2 : -offset;
  const Segment side = pieces_.back().side[static_cast<int>(part)];
  const Point from = class_ == LineClass::Vertical ? Point{low, 0} : Point{0, low};
  const Point across = class_ == LineClass::Vertical ? Point{width, 0} : Point{0, width};
  return {side.a + from, side.b + from + across};
}

void LinePlacement::StoreOutline(I32 (&outline)[4], Part part, Mm width) const {
  if (!IsOblique(class_)) return plan::Store(outline, SideBox(part, width));
  const auto [code, offset] = request_.alignment;
  outline[kHalfWidth] = width / 10;
  outline[kShiftToLeft] = ToUnits(code < 0 ? width / 2 - offset : code == 0 ? offset : offset - width / 2);
  outline[kStartTrim] = outline[kEndTrim] = 0;
  DiagonalTrims(pieces_.back().axis, pieces_.back().side[static_cast<int>(part)], outline);
}

template <class Row>
bool LinePlacement::Register(MemberTable<Row>& members, const Row& member) {
  const int slot = members.FreeSlot();
  if (slot < 0) return false;
  Row& row = members[slot];
  if constexpr (BuiltOut<Row>) {
    const BuildoutIndexRecord lines = row.buildout;
    row = member;
    row.buildout = lines;
    std::vector<Row>& taken = state_.taken.beams;
    const auto back = std::ranges::find_if(taken, [&](const Row& old) {
      return SectionWord(old) == SectionWord(row) && std::memcmp(old.outline, row.outline, sizeof row.outline) == 0;
    });
    if (back != taken.end()) {
      row.buildout = back->buildout;
      taken.erase(back);
    }
  } else {
    row = member;
  }
  members.Count(slot);
  state_.modified = true;
  state_.grid.Add(pieces_.back().axis);
  return true;
}

template <class Row>
void LinePlacement::StoreAxis(Row& member) const {
  const Segment axis = pieces_.back().axis;
  plan::Store(member.axis, axis);
  member.axisLength = ToUnits(RoundHalfUp(SegmentLength(axis)));
  member.turned = static_cast<unsigned char>(request_.digit);
  member.dummy = false;
  member.alignment = static_cast<unsigned char>(request_.alignment.code + 1);
  member.shape = static_cast<MemberShape>(request_.shape);
  member.level = ToUnits(request_.level);
  member.concreteKind = request_.concreteKind;
}

bool LinePlacement::Store() { return footing_ ? StoreFooting() : StoreBeam(); }

bool LinePlacement::StoreBeam() {
  const Piece& piece = pieces_.back();
  const PlacementState& placement = state_.placement;
  Beam beam{};
  static_cast<BeamPlacementRecord&>(beam) = request_.beam;
  beam.sectionWord = SectionNumber{request_.family, request_.section}.Word();
  StoreOutline(beam.outline, Part::A, sizes_.width);
  if (placement.haunchStart == -1) {
    const int divisor = state_.keyPlan.haunchDivisor == 0 ? 10 : state_.keyPlan.haunchDivisor;
    beam.haunchStart = beam.haunchEnd = ToUnits(static_cast<Mm>(SegmentLength(piece.side[0]) / divisor));
  } else {
    beam.haunchStart = ToUnits(placement.haunchStart);
    beam.haunchEnd = ToUnits(placement.haunchEnd);
  }
  StoreAxis(beam);
  beam.arcExtension[0] = beam.arcExtension[1] = 0;
  beam.jointCode = 0;
  beam.jointPosition = 0;
  if (request_.family != kSmallBeam) {
    const EndColumns ends = BeamEndColumns(Storey(), beam);
    const Mm span = static_cast<Mm>(SegmentLength(piece.side[0])) + ends.startOverlap + ends.endOverlap;
    if (ends.Count() == 2) beam.jointCode = static_cast<std::uint16_t>(JointsOfSpan(state_.keyPlan, span));
  }
  return Register(Storey().beams, beam);
}

bool LinePlacement::StoreFooting() {
  const FootingSides sides = FootingSideCase(*footing_);
  ContinuousFooting footing{};
  footing.section = request_.section;
  if (sides & kStemOnly) StoreOutline(footing.stemOutline, Part::A, footing_->stemWidth);
  if (sides & kBaseOnly) {
    StoreOutline(footing.baseOutline, Part::B, footing_->baseWidth);
    if (sides == kBaseAndStem && IsOblique(class_)) footing.baseOutline[kShiftToLeft] = footing.stemOutline[kShiftToLeft];
    if (sides == kBaseAndStem && !IsOblique(class_)) {  // centred under the stem
      const Mm raise = -request_.alignment.code * (footing_->baseWidth - footing_->stemWidth) / 2;
      const Point by = class_ == LineClass::Vertical ? Point{raise, 0} : Point{0, raise};
      const Box base = SideBox(Part::B, footing_->baseWidth);
      plan::Store(footing.baseOutline, base.low + by, base.high + by);
    }
  }
  StoreAxis(footing);
  return Register(Storey().continuousFootings, footing);
}

bool HasItsMiddleOn(Segment piece, Segment old) {
  const AxisFrame frame(old);
  const Mm middle = frame.To(BoxBetween(piece.a, piece.b).Centre()).x;
  const Mm a = frame.To(old.a).x, b = frame.To(old.b).x;  // a chord may run backwards
  return std::min(a, b) <= middle && middle <= std::max(a, b);
}

// A piece takes the mark of what lay in its place
template <class Row>
void KeepDummyMark(const std::vector<Row>& before, Row& piece) {
  for (const Row& old : before) {
    if (old.dummy && HasItsMiddleOn(LineOf(piece.axis), LineOf(old.axis))) piece.dummy = true;
  }
}

// A beam that is set again on its own axis keeps what was entered about its bars
void KeepBarDetails(const std::vector<Beam>& before, Beam& beam) {
  const auto old = std::ranges::find_if(before, [&](const Beam& each) { return LineOf(each.axis) == LineOf(beam.axis); });
  if (old == before.end()) return;
  beam.spliceCounts = old->spliceCounts;
  beam.topBarLengthAtStart = old->topBarLengthAtStart;
  beam.topBarLengthAtEnd = old->topBarLengthAtEnd;
  beam.webBarAnchorage = old->webBarAnchorage;
  beam.webBarAnchorageEntered = old->webBarAnchorageEntered;
  if (old->jointCode == 0 || FamilyOf(*old) != FamilyOf(beam)) return;  // the family decides whether it gets joints by its span
  beam.jointCode = old->jointCode;
  beam.jointPosition = old->jointPosition;
}

}  // namespace

Placed Cad_Sub::PlaceLineMember(const LinePlacementRequest& request) {
  if (request.projectBase) SetFootingEndOffsets(request.line);
  if (request.shape != MemberShape::Arc) return LinePlacement(state_, host_, request).Place();
  const auto arc = ArcFromChord(request.line, state_.placement.arc[1]);
  return arc ? PlaceArcBeam(request, *arc) : Placed::Nothing;
}

Placed Cad_Sub::ReplaceLineMember(const LinePlacementRequest& request) {
  const auto replace = [&]<class Row>(MemberTable<Row>& members, auto takeOff) {
    const auto onLine = [&] { return MembersOnLine(state_, Row::kKind, request.line, request.shape, request.level); };
    std::vector<Row> before;
    for (const int slot : onLine()) before.push_back(members[slot]);
    const Placed placed = Replace(members, [&] {
      (this->*takeOff)(request.line, request.shape, request.level);
      return PlaceLineMember(request);
    });
    if (placed != Placed::Done) return placed;
    for (const int slot : onLine()) {
      KeepDummyMark(before, members[slot]);
      if constexpr (Row::kKind == MemberKind::Beam) KeepBarDetails(before, members[slot]);
    }
    return placed;
  };
  if (request.family == kStripFamily) return replace(state_.now.continuousFootings, &Cad_Sub::DeleteFootingsOnLine);
  return replace(state_.now.beams, &Cad_Sub::TakeBeamsOnLine);
}

void Cad_Sub::SetFootingEndOffsets(Segment line) {
  const auto* section = Registered(state_.now.sections.continuousFootings, state_.placement.section);
  if (!section || FootingSideCase(*section) == kStemOnly) return;
  const Mm beyondStem = BaseBeyondStem(*section);
  const LevelBand band = FootingLevels(state_.currentFootingDepth, *section);
  if (!PointOnSupport(state_.now, line.a, Part::B, band)) state_.placement.corrections.startB = beyondStem;
  if (!PointOnSupport(state_.now, line.b, Part::B, band)) state_.placement.corrections.endB = beyondStem;
}

}  // namespace plan
