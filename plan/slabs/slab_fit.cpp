#include "plan/slabs/slab_fit.h"

#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"
#include "plan/bodies/slab_openings.h"
#include "plan/slabs/slab_panels.h"

namespace plan {

using namespace takeoff;

namespace {

bool IsDouble(const Slab& a, const Slab& b) {  // of the same slab, in the same place
  return std::ranges::equal(a.outline, b.outline) && std::ranges::equal(a.reference, b.reference) && IsAlike(a, b);
}

void RefitFormwork(const PlanState& state, Slab& slab) {  // its section may have another use now; what was typed stays
  const SlabSectionRecord* const section = state.now.sections.Of(slab);
  if (state.mode != Item::SectionChange || !section) return;
  const auto usual = [&](SlabUse use) { return UsualFormwork(use, ShapeOf(slab)); };
  const auto wasUsual = [&](const ProposalsRecord& then) { return FormworkOf(slab) == usual(then.slabUse[slab.section - 1]); };
  const SlabUse now = section->kindCode.Use();
  const bool isFromOlderProject = now == kSlabOnGround && FormworkOf(slab) == usual(kSuspendedSlab);
  if (isFromOlderProject || std::ranges::any_of(state.proposed, wasUsual)) SetFormwork(slab, usual(now));
}

}  // namespace

void FitSlabs(Site& site, const Box& area) {
  constexpr Mm kAround = 1000;  // a member may lie so far beside its axis
  const Box reach = IsEverywhere(area) ? area : Widened(area, kAround, kAround);
  StoreyTables& storey = site.storey;
  SlabTable& slabs = storey.slabs;
  for (int slot = slabs.used - 1; slot >= 0; --slot) {
    RefitFormwork(site.state, slabs[slot]);
    const Slab before = slabs[slot];
    const SlabSectionRecord* const section = storey.sections.Of(before);
    const bool registered = section && !section->name.view().empty();
    if (registered && (ShapeOf(before) != MemberShape::Rectangle || Apart(RectangleOf(before.reference), reach))) continue;
    std::vector<Slab> panels = registered ? PanelsOf(storey, before) : std::vector<Slab>();
    if (panels.empty()) {
      if (registered || IsEverywhere(area)) site.Delete(MemberKind::Slab, slot);
      continue;
    }
    if (panels.size() == 1) {
      std::ranges::copy(panels[0].outline, slabs[slot].outline);
      std::ranges::copy(panels[0].reference, slabs[slot].reference);
      FitVoids(storey, before, slabs[slot]);
      continue;
    }
    if (slabs.used + std::ssize(panels) - 1 > slabs.Capacity()) {
      site.TellFull(slabs.Capacity(), "スラブ登録件数オーバーフロー！", "ERROR !");
      continue;
    }
    std::ranges::stable_sort(panels, std::greater(), [&](const Slab& panel) { return SharedArea(storey, panel, before); });
    for (std::size_t i = 1; i < panels.size(); ++i) panels[i].buildout = slabs[slabs.used + static_cast<int>(i) - 1].buildout;
    std::vector<Slab> whole{before};
    HandDown(site, whole, panels);
    slabs[slot] = panels[0];
    for (std::size_t i = 1; i < panels.size(); ++i) slabs[slabs.used++] = panels[i];
  }
  for (int slot = slabs.used - 1; slot > 0 && IsEverywhere(area); --slot) {  // once the old slab stayed under those that were set again
    const auto before = slabs.Used().first(static_cast<std::size_t>(slot));
    const auto same = std::ranges::find_if(before, [&](const Slab& slab) { return IsDouble(slab, slabs[slot]); });
    if (same == before.end() || (HasOwn(*same) && HasOwn(slabs[slot]))) continue;
    site.Delete(MemberKind::Slab, HasOwn(slabs[slot]) ? slabs.SlotOf(*same) : slot);
  }
}

}  // namespace plan
