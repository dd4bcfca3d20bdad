#include "plan/beams/place_beams.h"

#include "common/buildout/beam_buildout.h"
#include "common/core/number.h"
#include "common/members/limits.h"
#include "plan/beams/arc_beams.h"
#include "plan/beams/built_out_part.h"
#include "plan/beams/division.h"
#include "plan/bodies/formwork.h"
#include "plan/bodies/outlines.h"
#include "plan/bodies/search.h"
#include "plan/model/buildout_words.h"

namespace plan {
namespace {

Segment Corrected(Segment line, Mm start, Mm end) {
  const AxisFrame frame(line);
  return {line.a - Along(frame, start), line.b + Along(frame, end)};
}

void StoreOutline(I32 (&outline)[4], Segment axis, Segment side, Mm width, Alignment alignment) {
  const auto [code, offset] = alignment;
  const LineClass cls = ClassifySegment(axis);
  if (IsOblique(cls)) {
    outline[kHalfWidth] = width / 10;
    outline[kShiftToLeft] = ToUnits(code < 0 ? width / 2 - offset : code == 0 ? offset : offset - width / 2);
    return StoreTrims(outline, axis, side);
  }
  const Mm low = code < 0 ? offset - width : code == 0 ? -offset - width / 2 : -offset;
  const bool upright = cls == LineClass::Vertical;
  Store(outline, side.a + (upright ? Point{low, 0} : Point{0, low}), side.b + (upright ? Point{low + width, 0} : Point{0, low + width}));
}

template <class Row>
void StoreChoices(Row& member, const LinePlacementRequest& request) {
  Store(member.axis, request.line);
  member.turned = static_cast<unsigned char>(request.digit);
  member.alignment = static_cast<unsigned char>(request.alignment.code + 1);
  member.shape = static_cast<MemberShape>(request.shape);
  member.level = ToUnits(request.level);
  member.concreteKind = request.concreteKind;
}

Beam WholeBeam(const PlanState& state, const LinePlacementRequest& request) {
  const PlacementState& placement = state.placement;
  Beam beam{};
  static_cast<BeamPlacementRecord&>(beam) = request.beam;
  beam.sectionWord = SectionNumber{request.family, request.section}.Word();
  const Segment side = Corrected(request.line, placement.corrections.startA, placement.corrections.endA);
  StoreOutline(beam.outline, request.line, side, SizesOf(state.now.sections, beam).width, request.alignment);
  const auto haunch = [](Mm length) { return length == kToWorkOut ? kToWorkOut : ToUnits(length); };
  beam.haunchStart = haunch(placement.haunchStart);
  beam.haunchEnd = haunch(placement.haunchEnd);
  StoreChoices(beam, request);
  beam.dummy = false;
  beam.arcExtension[0] = beam.arcExtension[1] = 0;
  beam.jointCode = 0;
  beam.jointPosition = 0;
  return beam;
}

ContinuousFooting WholeFooting(const PlanState& state, const LinePlacementRequest& request) {
  const ContinuousFootingSectionRecord& section = *Registered(state.now.sections.continuousFootings, request.section);
  const EndCorrections& corrections = state.placement.corrections;
  const FootingSides sides = FootingSideCase(section);
  const Mm beyond = BaseBeyondStem(section);
  ContinuousFooting footing{};
  footing.section = request.section;
  StoreChoices(footing, request);
  const Segment stem = Corrected(request.line, corrections.startA, corrections.endA);
  const Segment base =
      request.projectBase ? Corrected(request.line, beyond, beyond) : Corrected(request.line, corrections.startB, corrections.endB);
  if (sides & kStemOnly) StoreOutline(footing.stemOutline, request.line, stem, section.stemWidth, request.alignment);
  if (sides & kBaseOnly) StoreOutline(footing.baseOutline, request.line, base, section.baseWidth, request.alignment);
  if (sides == kBaseAndStem) CentreOn(footing.baseOutline, footing.stemOutline, request.line, section.baseWidth);
  return footing;
}

void SnapToGrid(const GridLists& grid, Segment& axis) {
  const auto near = [](const std::vector<Mm>& list, Mm at) {
    const auto line = std::ranges::min_element(list, {}, [&](Mm each) { return std::abs(each - at); });
    return line != list.end() && std::abs(*line - at) <= 10 ? std::optional(*line) : std::nullopt;
  };
  const LineClass cls = ClassifySegment(axis);
  for (Point* end : {&axis.a, &axis.b}) {
    const auto x = near(grid.x, end->x), y = near(grid.y, end->y);
    if (IsOblique(cls) && !(x && y)) continue;
    *end = {x.value_or(end->x), y.value_or(end->y)};
  }
  if (cls == LineClass::Horizontal) axis.b.y = axis.a.y;
  if (cls == LineClass::Vertical) axis.b.x = axis.a.x;
  axis = OrderSegmentEnds(axis);
}

// ---- what lies there already

bool HasItsMiddleOn(Segment piece, Segment old) {
  const AxisFrame frame(old);
  const Mm middle = frame.To(BoxBetween(piece.a, piece.b).Centre()).x;
  const Mm a = frame.To(old.a).x, b = frame.To(old.b).x;  // a chord may run backwards
  return std::min(a, b) <= middle && middle <= std::max(a, b);
}

template <class Row>
const Row* InPlaceOf(const Row& piece, const std::vector<Row>& before) {
  const auto old = std::ranges::find_if(before, [&](const Row& each) { return HasItsMiddleOn(LineOf(piece.axis), LineOf(each.axis)); });
  return old == before.end() ? nullptr : &*old;
}

std::array<bool, 2> SharedEnds(Segment old, Segment now) {  // start and end
  const AxisFrame frame(old);
  const auto same = [&](Point a, Point b) { return std::abs(frame.To(a).x - frame.To(b).x) <= 2 * kPlanUnit; };
  return {same(old.a, now.a), same(old.b, now.b)};
}

// Free ends were entered. The panel has shown those of a single member; in a line each keeps its own.
template <class Row>
void KeepFreeEnds(const Sections& sections, const std::vector<Row>& before, Row& whole) {
  LinePiece shape = WholeOf(whole);
  const AxisFrame frame(shape.axis);
  for (const Row& old : before) {
    const LinePiece then = WholeOf(old);
    const auto [start, end] = SharedEnds(then.axis, shape.axis);
    const auto along = [&](Point from, Point to) { return frame.To(to).x - frame.To(from).x; };
    for (const Part part : {Part::A, Part::B}) {
      Segment& side = shape.side[static_cast<int>(part)];
      const Segment entered = then.side[static_cast<int>(part)];
      const Mm usual = BeyondAxis(LineMember(sections, old), part);
      if (start) side.a = side.a - Along(frame, along(entered.a, then.axis.a) - usual);
      if (end) side.b = side.b + Along(frame, along(then.axis.b, entered.b) - usual);
    }
  }
  TakeShape(whole, shape);
}

std::vector<Beam> PartsOf(const Beam& piece, const std::vector<Beam>& before) {  // those of which most lies on it
  std::vector<Beam> parts;
  std::ranges::copy_if(before, std::back_inserter(parts),
                       [&](const Beam& each) { return HasItsMiddleOn(LineOf(each.axis), LineOf(piece.axis)); });
  return parts;
}

// Several that become one. False: it can't have all that is built out of them.
bool Join(std::vector<Beam> parts, Beam& whole) {
  for (Beam& part : parts) {
    part.buildoutTallyGroup = whole.buildoutTallyGroup;
    LeaveFixedLines(part);
  }
  bool all = true;
  Beam first = parts[0];
  for (const Beam& next : std::span(parts).subspan(1)) {
    Beam joined = whole;
    TakeShape(joined, {{LineOf(first.axis).a, LineOf(next.axis).b}, {{WholeOf(first).side[0].a, WholeOf(next).side[0].b}, {}}});
    if (!JoinBuildouts(first, next, joined)) {
      CopyBuildoutWords(first, joined);
      KeepBuildoutInPlace(first, {true, false}, joined);
      all = false;
    }
    joined.topBarLengthAtStart = first.topBarLengthAtStart;
    joined.topBarLengthAtEnd = next.topBarLengthAtEnd;
    first = joined;
  }
  whole = first;
  return all;
}

void FitSoffitTo(BeamPlacementRecord& beam, Mm width) {
  BeamFormwork formwork = FormworkOf(beam);
  FitSoffit(formwork, WidthAsSet(beam), width);
  SetFormwork(beam, formwork);
}

}  // namespace

BeamPlacementRecord BeamToSetAgain(const BeamPlacementRecord& beam, PickStatus picked) {
  BeamPlacementRecord shown = beam;
  if (picked == PickStatus::Several || beam.extensionRate == 0) shown.extensionRate = takeoff::kNoExtension;
  if (picked == PickStatus::Several) shown.extensionDirection = 0;
  CompleteBuildout(shown, picked == PickStatus::OneStraight);
  return shown;
}

void TakeOver(Site& site, const std::vector<Beam>& before, Beam& piece) {  // the panel had shown the first one on the line
  PlanState& state = site.state;
  const Beam* const there = InPlaceOf(piece, before);
  if (!there) return;
  Beam old = *there;
  std::vector<Beam> parts = PartsOf(piece, before);
  bool all = parts.size() < 2 || Join(parts, old);
  if (parts.size() < 2) parts = {old};

  const Mm width = SizesOf(state.now.sections, piece).width;
  const auto first = std::ranges::find_if(before, [&](const Beam& each) { return each.level == ToUnits(state.currentLevel); });
  BeamPlacementRecord shown = BeamToSetAgain(first == before.end() ? before.front() : *first, state.placement.beamPickStatus), own = old;
  FitSoffitTo(shown, width);
  FitSoffitTo(own, width);
  const int group = piece.buildoutTallyGroup;
  const auto word = [](std::size_t offset) { return static_cast<int>(offset / sizeof(I32)); };
  for (int k = word(offsetof(BeamPlacementRecord, side1Formwork)); k < word(sizeof(BeamPlacementRecord)); ++k) {
    if (Words(piece)[k] == Words(shown)[k]) Words(piece)[k] = Words(own)[k];
  }
  piece.buildoutTallyGroup = own.buildoutTallyGroup != 0 ? own.buildoutTallyGroup : I32(piece.buildoutTallyGroup);
  if (piece.buildoutTallyGroup == 0) piece.buildoutTallyGroup = group;
  piece.pieceLength = own.pieceLength;
  piece.pieceFromStart = own.pieceFromStart;
  piece.buildoutRunFlags = (piece.buildoutRunFlags & takeoff::kBothRunOn) | (own.buildoutRunFlags & ~takeoff::kBothRunOn);
  const Segment then = LineOf(old.axis), now = LineOf(piece.axis);
  const std::array<bool, 2> shared = SharedEnds(then, now);
  const AxisFrame frame(then);
  const bool allAlong = old.pieceLength == 0;  // also as far as the new one is longer
  KeepBuildoutInPlace(old,
                      {shared[0] || (allAlong && frame.To(now.a).x < frame.To(then.a).x),
                       shared[1] || (allAlong && frame.To(now.b).x > frame.To(then.b).x)},
                      piece);
  piece.dummy = own.dummy;
  piece.spliceCounts = own.spliceCounts;
  piece.topBarLengthAtStart = shared[0] ? own.topBarLengthAtStart : U16{};
  piece.topBarLengthAtEnd = shared[1] ? own.topBarLengthAtEnd : U16{};
  piece.webBarAnchorage = own.webBarAnchorage;
  piece.webBarAnchorageEntered = own.webBarAnchorageEntered;
  const bool sameFamily = FamilyOf(old) == FamilyOf(piece);  // it decides whether a beam gets joints by its span
  piece.jointCode = sameFamily ? own.jointCode : U16{};
  piece.jointPosition = sameFamily ? own.jointPosition : I16{};

  std::vector<Beam>& taken = state.taken.beams;
  bool hasLines = false;
  for (const Beam& part : parts) {
    const auto lines = std::ranges::find_if(taken, [&](const Beam& each) { return std::ranges::equal(each.axis, part.axis); });
    if (lines == taken.end()) continue;
    if (hasLines) {
      all &= AddHandLines(lines->buildout, piece.buildout);
      continue;
    }
    piece.buildout = lines->buildout;
    taken.erase(lines);
    hasLines = true;
  }
  if (!hasLines || parts.size() > 1) LeaveFixedLines(piece);  // they are those of another one
  if (all) return;
  site.host.Message("一本になった梁に、別々のふかしや、３０行を超える雑明細は残せません。\n\n失われたものを、入力し直して下さい。",
                    "警告！");
}

namespace {

void TakeOver(Site&, const std::vector<ContinuousFooting>& before, ContinuousFooting& piece) {
  if (const ContinuousFooting* old = InPlaceOf(piece, before)) piece.dummy = old->dummy;
}

// What reaches beyond a line stays as it is. False: nothing does
template <class Row>
bool LeaveRest(Site& site, MemberTable<Row>& members, int slot, Segment line) {
  const Row whole = members[slot];
  const std::vector<LinePiece> rest = Beyond(LineMember(site.storey.sections, whole), line, WholeOf(whole));
  if (rest.empty()) return false;
  if (rest.size() > 1) {
    const int free = members.FreeSlot();
    if (free < 0) return site.TellFull(members.Capacity()), true;
    AddPiece(members, free, whole, rest[1]);
  }
  TakeShape(members[slot], rest[0]);
  return true;
}

// Takes off what lies on the axis of a new member and meets it in height.
template <class Row>
std::vector<Row> TakeFromLine(Site& site, MemberTable<Row>& members, const Row& whole) {
  const Sections& sections = site.storey.sections;
  const LineMember line(sections, whole);
  std::vector<Row> before;
  for (int slot = 0; slot < members.used; ++slot) {
    Row& member = members[slot];
    if (!sections.Of(member) || ShapeOf(member) != MemberShape::Straight || !LiesOn(line, LineMember(sections, member))) continue;
    before.push_back(member);
    if (LeaveRest(site, members, slot, line.axis)) continue;
    if constexpr (BuiltOut<Row>) site.state.taken.beams.push_back(member);
    member = {};
  }
  std::ranges::sort(before, {}, [&](const Row& row) { return line.frame.To(LineOf(row.axis).a).x; });
  return before;
}

LinePiece WithEndsOf(const LinePiece& whole, LinePiece piece) {  // as they were before anything was cut off
  for (const int part : {0, 1}) {
    piece.side[part] = {piece.hasEnd[0] ? whole.side[part].a : piece.axis.a, piece.hasEnd[1] ? whole.side[part].b : piece.axis.b};
  }
  return piece;
}

template <class Row>
Placed PlaceStraight(Site& site, MemberTable<Row>& members, const Row& asked, bool keepsLevels) {
  PlanState& state = site.state;
  return site.Replace(members, [&] {
    state.taken = {};
    Row whole = asked;
    const std::vector<Row> before = TakeFromLine(site, members, whole);
    const PickStatus picked = BuiltOut<Row> ? state.placement.beamPickStatus : state.placement.footingPickStatus;
    if (picked == PickStatus::Several) KeepFreeEnds(state.now.sections, before, whole);
    const Segment axis = LineOf(whole.axis);
    const std::vector<LineMember> bodies = LineMembersOf(state.now, BoxBetween(axis.a, axis.b));
    bool turned = false;
    Placed placed = Placed::Nothing;
    for (LinePiece piece : PiecesOf(state.now, bodies, LineMember(state.now.sections, whole), WholeOf(whole))) {
      const auto [a, b] = piece.axis;
      if (IsOblique(ClassifySegment(piece.axis)) && (ToUnits(a.x) == ToUnits(b.x) || ToUnits(a.y) == ToUnits(b.y))) {
        turned = true;
        continue;
      }
      if (SegmentLength(piece.axis) > takeoff::kLongestAxis) {
        site.host.Beep();
        site.host.Message(Format("距離 [ MAX=%d mm ] オーバー！", takeoff::kLongestAxis), "Error !");
        return Placed::TooLong;
      }
      const int slot = members.FreeSlot();
      if (slot < 0) {
        site.TellFull(members.Capacity());
        return Placed::Full;
      }
      Row& row = members[slot];
      Row member = whole;
      if constexpr (BuiltOut<Row>) member.buildout = row.buildout;
      row = member;
      TakeShape(row, piece);
      if (const Row* const old = keepsLevels ? InPlaceOf(row, before) : nullptr; old && old->level != whole.level) {
        row.level = old->level;
        TakeShape(row, WithEndsOf(WholeOf(whole), piece));  // what it meets at this height is cut off by the fit
      }
      if constexpr (BuiltOut<Row>) CopyBuildoutWords(whole, row);
      TakeOver(site, before, row);
      members.Count(slot);
      state.grid.Add(piece.axis);
      placed = Placed::Done;
    }
    if (turned) site.host.Beep();
    return placed;
  });
}

}  // namespace

Placed PlaceLineMember(Site& site, const LinePlacementRequest& asked) {
  if (asked.shape == MemberShape::Arc) return PlaceArcBeam(site, asked);
  LinePlacementRequest request = asked;
  SnapToGrid(site.state.grid, request.line);
  const SectionSizes sizes = LoadSectionSizes(site.storey.sections, request.family, request.section);
  if (request.line.a == request.line.b || sizes.width <= 0 || sizes.depth <= 0) return Placed::Nothing;
  if (request.family == kStripFamily) {
    return PlaceStraight(site, site.storey.continuousFootings, WholeFooting(site.state, request), request.keepsLevels);
  }
  return PlaceStraight(site, site.storey.beams, WholeBeam(site.state, request), request.keepsLevels);
}

void DeleteOnLine(Site& site, MemberKind kind, Segment line, MemberShape shape, Mm level) {
  const auto remove = [&](auto& members) {
    for (const int slot : MembersOnLine(site.state, kind, line, shape, level)) {
      if (shape == MemberShape::Arc || !LeaveRest(site, members, slot, line)) site.Delete(kind, slot);
    }
  };
  kind == MemberKind::Beam ? remove(site.storey.beams) : remove(site.storey.continuousFootings);
  site.state.modified = true;
  site.ForgetMemberNumbers();
}

void SetBeamFormwork(PlanState& state, MemberShape shape) {
  const PlacementState& placement = state.placement;
  const Sections& sections = state.now.sections;
  for (const int slot : MembersOnLine(state, MemberKind::Beam, state.picked.FirstTwo(), shape, state.currentLevel)) {
    Beam& beam = state.now.beams[slot];
    state.modified = true;
    BeamFormwork formwork = placement.formwork.beam.value();
    FitSoffit(formwork, LoadSectionSizes(sections, placement.family, placement.section).width, SizesOf(sections, beam).width);
    SetFormwork(beam, formwork);
  }
}

}  // namespace plan
