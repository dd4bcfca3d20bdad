// The item that shows the cut list of the beam under the marker
#include "planedit/controller/controller.h"
#include "planedit/cutlist/list_file.h"

namespace plan {
namespace {

// Rules and sections are read anew for each list: their editors may run beside this one
bool WriteListOf(Project& project, int beam) {
  PlanState& state = project.state;
  return project.ReadRules() && project.ReadSections() && project.files.LoadUpperStorey(state) &&
         WriteCutList(project.owner, state.folder, TextOf(CutListOf(state, beam - 1), state.spec));
}

std::string CaptionOf(const StoreyTables& storey, int beam) {
  const BeamSectionRecord* section = storey.sections.Of(storey.beams[beam - 1]);
  return "【 " + std::string(section ? section->name.view() : "??????") + " 】";
}

void PickBeam(Controller& editor, int beam) {
  if (beam == 0) return editor.Beep();
  WriteListOf(editor.project, beam) ? editor.Open(Waiting::CutList, 0, CaptionOf(editor.state.now, beam)) : editor.Finish();
}

}  // namespace

extern const ItemRow kCutList{.item = Item::CutList,
                              .kinds = kBeams,
                              .picks = Picks::Member,
                              .prompt = Prompt::Member,
                              .levels = true,
                              .enter = [](Controller& editor) { editor.SaveStorey(); },
                              .member = PickBeam,
                              .answers = {{Waiting::CutList, AnswerCode::CutList, [](Controller& editor, int) { editor.Finish(); }}}};

}  // namespace plan
