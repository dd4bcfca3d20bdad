#include "plan/model/buildout_words.h"

#include "common/buildout/line_store.h"
#include "common/buildout/storey_buildouts.h"

namespace plan {

using namespace takeoff;

void CompleteBuildout(BeamPlacementRecord& beam, bool oneStraightBeam) {
  constexpr std::uint16_t kUsualSlab = 150;
  if (beam.buildoutMode < 0 || beam.buildoutMode > BeamBuildout::kType3) beam.buildoutMode = 0;
  if (!oneStraightBeam) beam.buildoutRunFlags = beam.buildoutRunFlags & ~kBothRunOn;
  if (!IsBuiltOut(beam)) beam.slabThickness[0] = beam.slabThickness[1] = kUsualSlab;
}

bool AddHandLines(BuildoutIndexRecord& old, BuildoutIndexRecord& heir) {
  std::ranges::replace(heir.inUse, '\0', kFree);  // of one that was never stored
  std::size_t free = kBlockLines;
  for (std::size_t slot = kBlockLines; slot < std::size(old.inUse); ++slot) {
    if (old.inUse[slot] != kInUse) continue;
    while (free < std::size(heir.inUse) && heir.inUse[free] == kInUse) ++free;
    if (free == std::size(heir.inUse)) return false;
    std::swap(NumberAt(old, slot), NumberAt(heir, free));
    std::swap(old.inUse[slot], heir.inUse[free]);
  }
  return true;
}

void NoteKindCodes(StoreyTables& storey) {
  const auto note = [&](auto& members) {
    for (auto& member : members.Used()) {
      const auto* section = storey.sections.Of(member);
      const bool listed = IsBuiltOut(member) || HasComputedLines(member.buildout) || HasHandLines(member.buildout);
      if (section && listed) member.buildoutKindCode = KindCodeOf(Place(member, *section, 0));
    }
  };
  note(storey.columns);
  note(storey.beams);
  note(storey.slabs);
  note(storey.walls);
}

}  // namespace plan
