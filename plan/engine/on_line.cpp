// Members that lie along a line: taken off, deleted, formed anew
#include "plan/engine/cad_sub.h"
#include "plan/engine/search.h"

namespace plan {

void Cad_Sub::DeleteBeamsOnLine(Segment line, MemberShape shape, Mm level) {
  for (const int slot : MembersOnLine(state_, MemberKind::Beam, line, shape, level)) DeleteMember(MemberKind::Beam, slot);
}

void Cad_Sub::DeleteFootingsOnLine(Segment line, MemberShape shape, Mm level) {
  for (const int slot : MembersOnLine(state_, MemberKind::ContinuousFooting, line, shape, level))
    DeleteMember(MemberKind::ContinuousFooting, slot);
}

void Cad_Sub::SetBeamFormwork(MemberShape shape) {
  const PlacementState& placement = state_.placement;
  const Sections& sections = state_.now.sections;
  for (const int slot : MembersOnLine(state_, MemberKind::Beam, state_.picked.FirstTwo(), shape, state_.currentLevel)) {
    Beam& beam = state_.now.beams[slot];
    state_.modified = true;
    BeamFormwork formwork = placement.formwork.beam.value();
    FitSoffit(formwork, LoadSectionSizes(sections, placement.family, placement.section).width, SizesOf(sections, beam).width);
    SetFormwork(beam, formwork);
  }
}

}  // namespace plan
