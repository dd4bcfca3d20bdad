// The items that change no member: auxiliary lines, display options, and the program for single miscellaneous items
#include "plan/storey/aux_lines.h"
#include "planedit/controller/controller.h"

namespace plan {
namespace {

Mm MarkerAt(const PlanState& state, int lineKind) { return lineKind == AuxLineTable::kAtX ? state.marker.x : state.marker.y; }

bool AddLine(PlanState& state, int kind) {
  AuxLineTable& lines = state.AuxLines();
  for (std::size_t line = 0; line < std::size(lines.kind); ++line) {
    if (lines.kind[line] == kind && lines.coordinate[line] == MarkerAt(state, kind)) return false;
  }
  const auto free = std::ranges::find(lines.kind, AuxLineTable::kNone);
  if (free == std::end(lines.kind)) return false;
  *free = kind;
  lines.coordinate[free - lines.kind] = MarkerAt(state, kind);
  return true;
}

bool RemoveLine(PlanState& state) {
  AuxLineTable& lines = state.AuxLines();
  for (std::size_t line = 0; line < std::size(lines.kind); ++line) {
    if (lines.kind[line] == AuxLineTable::kNone || lines.coordinate[line] != MarkerAt(state, lines.kind[line])) continue;
    lines.kind[line] = AuxLineTable::kNone;
    lines.coordinate[line] = 0;
    return true;
  }
  return false;
}

bool ChangeLines(Controller& editor, int command) {
  if (command != kF1 && command != kF2 && command != kEnter) return false;
  PlanState& state = editor.state;
  const bool changed = command == kEnter ? RemoveLine(state) : AddLine(state, command == kF1 ? AuxLineTable::kAtX : AuxLineTable::kAtY);
  if (!changed) return editor.Beep(), true;
  WriteAuxLines(editor.project.owner, state);
  state.grid = CollectGrid(state);
  editor.Redraw();
  return true;
}

}  // namespace

extern const ItemRow kAuxiliaryLines{.item = Item::AuxiliaryLines,
                                     .kinds = kColumns | kBeams | kSlabs | kFootings | kWalls,
                                     .prompt = Prompt::AuxiliaryLines,
                                     .f1 = "縦の補助線",
                                     .f2 = "横の補助線",
                                     .enter = [](Controller& editor) { editor.state.display.auxiliaryLines = 1; },
                                     .key = ChangeLines};
extern const ItemRow kDisplay{.item = Item::Display, .choose = [](Controller& editor) { editor.Ask(Item::Display, Waiting::DisplayBox); }};
extern const ItemRow kMiscItems{.item = Item::MiscItems, .choose = [](Controller& editor) { editor.Do({Effect::StartMiscItems}); }};

}  // namespace plan
