// Members that lie along a line: found, taken off, deleted
#include "plan/engine/cad_sub.h"

namespace plan {
namespace {

template <class Row, class Body>
std::vector<int> OnLine(const MemberTable<Row>& members, Segment line, int shape, Body body) {  // no body: it does not count
  if (shape != kArc) line = OrderSegmentEnds(line);
  std::vector<int> slots;
  for (int slot = members.used - 1; slot >= 0; --slot) {
    const Row& member = members[slot];
    if (ShapeOf(member) != shape) continue;
    const std::optional<Outline> outline = body(member);
    if (!outline || outline->cls != ClassifySegment(line)) continue;
    const bool along = outline->axis == line || (shape != kArc && LineCrossesOutline(outline->quad, line).kind == Crossing::AlongMember);
    if (along) slots.push_back(slot);
  }
  return slots;
}

}  // namespace

std::vector<int> Cad_Sub::MembersOnLine(MemberKind kind, Segment line, int shape, Mm level) const {
  const Sections& sections = state_.now.sections;
  if (kind == MemberKind::Beam) {
    return OnLine(state_.now.beams, line, shape, [&](const Beam& beam) {
      return sections.Of(beam) && ToMm(beam.level) == level ? std::optional(OutlineOf(beam)) : std::nullopt;
    });
  }
  if (kind == MemberKind::Wall)
    return OnLine(state_.now.walls, line, shape, [](const Wall& wall) { return std::optional(OutlineOf(wall)); });
  if (kind != MemberKind::ContinuousFooting) return {};
  return OnLine(state_.now.continuousFootings, line, shape, [&](const ContinuousFooting& footing) -> std::optional<Outline> {
    const auto* section = sections.Of(footing);
    const FootingSides sides = section ? FootingSideCase(*section) : kNeither;
    if (sides == kNeither || ToMm(footing.level) != level) return {};
    return sides == kBaseOnly ? BaseOutline(footing) : StemOutline(footing);
  });
}

std::pair<int, int> Cad_Sub::MemberSpanOnLine(MemberKind kind, Segment line, int shape, Mm level) const {
  const std::vector<int> slots = MembersOnLine(kind, line, shape, level);
  if (slots.empty()) return {-1, -1};
  const auto axis = [&](int slot) {
    return LineOf(kind == MemberKind::Beam ? state_.now.beams[slot].axis : state_.now.continuousFootings[slot].axis);
  };
  const Segment ordered = shape == kArc ? line : OrderSegmentEnds(line);
  const auto same = std::find_if(slots.rbegin(), slots.rend(), [&](int slot) { return axis(slot) == ordered; });
  if (same != slots.rend()) return {*same, *same};
  const auto before = [&](Point a, Point b) { return ordered.a.x == ordered.b.x ? a.y < b.y : a.x < b.x; };
  const auto first = std::min_element(slots.rbegin(), slots.rend(), [&](int a, int b) { return before(axis(a).a, axis(b).a); });
  const auto last = std::max_element(slots.rbegin(), slots.rend(), [&](int a, int b) { return before(axis(a).b, axis(b).b); });
  return {*first, *last};
}

void Cad_Sub::DeleteBeamsOnLine(Segment line, int shape, Mm level) {
  for (const int slot : MembersOnLine(MemberKind::Beam, line, shape, level)) DeleteMember(MemberKind::Beam, slot);
}

void Cad_Sub::TakeBeamsOnLine(Segment line, int shape, Mm level) {
  state_.taken = {};
  for (const int slot : MembersOnLine(MemberKind::Beam, line, shape, level)) {
    Beam& beam = state_.now.beams[slot];
    state_.taken.beams.push_back(beam);
    beam = {};
  }
}

void Cad_Sub::DeleteFootingsOnLine(Segment line, int shape, Mm level) {
  for (const int slot : MembersOnLine(MemberKind::ContinuousFooting, line, shape, level)) DeleteMember(MemberKind::ContinuousFooting, slot);
}

void Cad_Sub::SetBeamFormwork(int shape) {
  const PlacementState& placement = state_.placement;
  const Sections& sections = state_.now.sections;
  for (const int slot : MembersOnLine(MemberKind::Beam, state_.picked.FirstTwo(), shape, state_.currentLevel)) {
    Beam& beam = state_.now.beams[slot];
    state_.modified = true;
    BeamFormwork formwork = placement.formwork.beam.value();
    FitSoffit(formwork, LoadSectionSizes(sections, placement.family, placement.section).width, SizesOf(sections, beam).width);
    SetFormwork(beam, formwork);
  }
}

}  // namespace plan
