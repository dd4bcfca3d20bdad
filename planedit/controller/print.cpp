// The item that prints the plan as it stands in the window. It returns to where it was chosen.
#include "planedit/controller/print.h"

namespace plan {

bool AwaitPrint(Controller& editor, bool wanted) {
  if (!wanted || !editor.RunProgram(Waiting::Planprint)) return editor.Rest(), false;
  editor.prompt = Prompt::Printing;
  return true;
}

extern const ItemRow kPrint{.item = Item::Print,
                            .choose = [](Controller& editor) { editor.Ask(Item::Print, Waiting::PrintBox); },
                            .answers = {{Waiting::Planprint, AnswerCode::Printed, [](Controller& editor, int) { editor.EndProgram(); }}}};

}  // namespace plan
