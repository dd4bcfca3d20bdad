#include "takeoffcalc/beam/beam_step.h"

#include <tuple>

#include "common/bars/beam_bars.h"
#include "common/geometry/grid_codes.h"
#include "takeoffcalc/beam/beam_group.h"
#include "takeoffcalc/buildout/buildout.h"
#include "takeoffcalc/engine/step_frame.h"

namespace beams {
namespace {

using Options = TakeoffOptions;

int SectionBeyond(const BeamSpan& span, std::size_t end) {  // beams that go on with the same bars are as one
  const PlacedBeam* next = span.ends[end].next;
  return !next ? 0 : SameBarsBeyond(span, end) ? int{span.beam->record->sectionWord} : int{next->record->sectionWord};
}

int Stops(const BeamEnd& end) { return 10 * end.topStops + end.bottomStops; }

int CarriersOf(const BeamSpan& span) {  // in the list: beams between columns, then those that beams carry, cantilevers last
  const Support start = span.ends[0].Carrier(), end = span.ends[1].Carrier();
  const bool alike = start == end && start != Support::Beam, free = (start == Support::None) != (end == Support::None);
  return (alike ? 0 : free ? 200 : 100) + span.Carriers();
}

// Beams that are each other's mirror image are one group: the end that outweighs the other one comes first
void TurnSpans(std::vector<BeamSpan>& spans) {
  const bool fixed = std::ranges::any_of(spans, [](const BeamSpan& span) {
    return span.joints.from > 0 && (span.joints.places == BarJoints::kStart || span.joints.places == BarJoints::kEnd);
  });
  if (fixed) return;
  for (BeamSpan& span : spans) {
    const auto& [start, end] = span.ends;
    const auto atStart = std::tuple(Stops(start), SectionBeyond(span, 1), end.nextPosition);
    const auto atEnd = std::tuple(Stops(end), SectionBeyond(span, 0), start.nextPosition);
    if (span.beam->sizes.arrangement != BeamArrangement::LeftCentreRight && atEnd > atStart) span.Turn();
  }
}

class BeamModule : public MemberModule {
 public:
  explicit BeamModule(TakeoffEngineState& e) : e_(e), buildouts_(e, 'G') {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::Beams, Options::KindPending + Options::kBeams, 2, "梁"};
    return kTraits;
  }
  bool HasRegisteredSections() const override {
    return HasSections(e_.keyPlan, KeyPlan::kFoundationBeams) || HasSections(e_.keyPlan, KeyPlan::kGirders) ||
           HasSections(e_.keyPlan, KeyPlan::kBeams);
  }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int storey) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> members) override;
  void StoreyDone() override;

 private:
  const BeamSectionRecord& Named(const PlacedBeam& beam) const { return *e_.project->BeamSection(beam.record->sectionWord, 1); }
  Mm Thickening() const { return ColumnThickening(e_.keyPlan, e_.storey - 1); }
  Mm JointFrom(const BeamSpan& span, Mm length) const;

  TakeoffEngineState& e_;
  StoreyAround storey_;
  std::vector<PlacedColumn> above_;
  std::vector<BeamSpan> spans_;
  idx_ug index_;
  buildout::Pass buildouts_;
};

StoreyRange BeamModule::LoadStorey(int storey) {
  const StoreyRange range = e_.project->Block<BeamPlacementRecord>(storey).range;
  if (range.InUse() <= 0) return range;
  storey_.members = MembersOf(*e_.project, storey);
  std::erase_if(storey_.members.beams, [](const PlacedBeam& beam) { return !IsBeam(beam); });
  storey_.nearby = NearbyMembers(storey_.members);
  above_ = PlacedIn<ColumnPlacementRecord, ColumnSectionRecord>(*e_.project, storey + 1);
  spans_ = FindBeamSpans(storey_.members, above_, e_.spec);
  for (BeamSpan& span : spans_) span.precast = span.beam->family != kFoundationBeam && Named(*span.beam).precast != 0;
  TurnSpans(spans_);
  return range;
}

void BeamModule::BuildMembers(std::vector<MemberRow>& members) {
  for (std::size_t i = 0; i < spans_.size(); ++i) {
    const BeamSpan& span = spans_[i];
    const PlacedBeam& beam = *span.beam;
    const BeamPlacementRecord& record = *beam.record;
    const auto& [start, end] = span.ends;
    if (IsDummy(beam)) continue;
    const auto next = [&](int what) { return span.precast ? 0 : what; };
    // clang-format off
    members.push_back({beam.place, static_cast<int>(i), {
        ConcreteKindOf(e_.keyPlan, e_.storey - 1, beam), record.sectionWord,
        !beam.outline.straight, beam.outline.straight ? static_cast<int>(beam.outline.cls) : 0,
        span.length, CarriersOf(span),
        10 * start.position + end.position, start.haunch, end.haunch,
        SectionBeyond(span, 0), SectionBeyond(span, 1),
        start.supportWidth, end.supportWidth,
        Stops(start), Stops(end),
        next(start.nextPosition), next(end.nextPosition),
        next(static_cast<int>(start.nextFar)), next(static_cast<int>(end.nextFar)),
        start.above, end.above, span.onFooting,
        span.joints.from, span.joints.places,
        WithinReach(std::int64_t{record.arcExtension[0]} + record.arcExtension[1]),
        record.spliceCounts, start.topBars, end.topBars, record.webBarAnchorageEntered, record.webBarAnchorage,
        record.soffit1Formwork, record.side1Formwork, record.soffit2Formwork, record.side2Formwork, start.inCorner, end.inCorner},
        {GridCode(e_.keyPlan.y, record.axis[1], record.axis[3]), GridCode(e_.keyPlan.x, record.axis[0], record.axis[2])}});
    // clang-format on
  }
}

Mm BeamModule::JointFrom(const BeamSpan& span, Mm length) const {
  if (span.joints.from != 0) return span.joints.from;
  if (span.joints.places != BarJoints::kBothEnds) return length / 2;
  return JointDistance::Of(e_.keyPlan.jointPosition).InBeam(span.beam->sizes.DepthInForce());
}

void BeamModule::TakeoffGroup(std::span<const MemberRow> members) {
  std::vector<const BeamSpan*> spans;
  for (const MemberRow& member : members) spans.push_back(&spans_[static_cast<std::size_t>(member.number)]);
  const BeamSpan& first = *spans[0];
  const PlacedBeam& beam = *first.beam;
  const BeamGroup group{spans, storey_, SizesOf(first), first.BetweenColumns(Thickening())};
  if (group.length < kLeastBeamLength) return;

  const BeamSectionRecord& named = Named(beam);
  BeginBlock(e_, named.tallyGroup, ConcreteKindOf(e_.keyPlan, e_.storey - 1, beam), beam.section->name.view());
  e_.csv.SetSection(beam.section->name.view());
  e_.group.positionKind = KindCodeOf(beam);
  const BeamBars bars{e_.spec,
                      first,
                      e_.group.count,
                      e_.group.strength,
                      named.tallyGroup == named.postcastTallyGroup,
                      group.length,
                      JointFrom(first, group.length),
                      StockFromSize(e_.options)};
  AddConcrete(e_, group);
  AddFormwork(e_, group);
  if (e_.run.materials.bars) {
    AddMainBars(bars, e_.rows.bars);
    AddStirrups(bars, e_.rows.bars);
    AddTies(bars, e_.rows.bars);
  }
  AddHaunches(e_, group);
  DeductBeamsAndWalls(e_, group);
  AddJointsWithFootings(e_, group, Thickening());
  e_.out->EmitMemberResult(true);

  if (bars.withPostcast || !e_.run.materials.bars || !HasPostcastBars(*beam.section)) return;
  BeginBlock(e_, named.postcastTallyGroup, e_.group.concreteKind, beam.section->name.view());
  AddPostcastBars(bars, e_.rows.bars);
  e_.rows.Head(0).symbol = "後打PC";
  e_.out->EmitMemberResult(true);
}

void BeamModule::StoreyDone() {
  const StoreyBuildouts storey = buildout::InWork(e_, storey_.members);
  buildouts_.Run(storey.members.beams, [&](std::size_t i) { return storey.LinesOf(storey.members.beams[i]); });
}

}  // namespace

void TakeoffBeams(TakeoffEngineState& e) {
  BeamModule module(e);
  RunStep(e, module);
}

}  // namespace beams
