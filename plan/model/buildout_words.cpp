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
