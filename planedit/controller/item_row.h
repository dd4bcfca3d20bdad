// All that an item of the menu is, in one row. A kind of member that goes its own way within an item, and each input mode of the
// member set, is a row too. What a row leaves out, it does not do; an input mode leaves it to the row of the current kind.
#pragma once
#include <vector>

#include "plan/model/modes.h"

namespace plan {

class Controller;

// For what the plan waits: it takes no keys meanwhile, and only this answer counts
enum class Waiting {
  Nothing,
  // boxes of the items
  StoreyList,
  CopyBox,
  ClearBox,
  DisplayBox,
  PrintBox,
  SectionBox,
  // dialogs; from here to Buildout they hold members by their numbers
  MemberSet,
  MoveBox,
  Wall,
  ArcHeight,
  RangeBox,
  RangeExtension,
  Formwork,
  FormworkBatch,
  Haunch,
  Eccentricity,
  ColumnHeight,
  Measurement,
  ClearQuestion,
  CutList,
  ValuePopup,
  LevelPopup,
  // the popup menu and its input modes
  PopupMenu,
  MechanicalJoints,
  JointDefaults,
  WeldedSplices,
  TopBars,
  WebBars,
  CageBars,
  Buildout,
  // other programs
  Sectfix,
  Planprint,
  // the editor itself
  Work,  // a job that takes one storey after the other
  Pause
};

struct AnswerRow {
  Waiting awaited;
  AnswerCode code;
  void (*take)(Controller &, int value);  // it goes on waiting unless this ends in Rest, Finish or Open
};

enum class Picks {
  Nothing,
  Member,  // the one under the marker
  Ways,    // those of the current kind, changed with F1
  Region   // two corners
};

struct ItemRow {
  Item item;
  InputMode input = InputMode::None;
  int kinds = 0;       // with which it works; a KindMask
  int rangeKinds = 0;  // those of them for which Shift+Enter begins a range
  Picks picks = Picks::Nothing;
  Prompt prompt = Prompt::Menu;
  bool levels = false;            // F2 asks for the current level
  const char *f1 = "", *f2 = "";  // what the menu panel says of them, when `key` takes them

  void (*choose)(Controller &) = nullptr;  // in place of entering it: a job that returns to where it was chosen, or a test first
  void (*enter)(Controller &) = nullptr;
  void (*kindChosen)(Controller &) = nullptr;
  void (*beforeDrawing)(Controller &) = nullptr;
  bool (*key)(Controller &, int command) = nullptr;    // before its usual meaning; true: done
  void (*member)(Controller &, int number) = nullptr;  // Enter on one that stands; 0: there is none
  void (*points)(Controller &, bool shift) = nullptr;  // the last flag stands; `hits` has the members there
  void (*range)(Controller &) = nullptr;               // `range` and `hits` have its members, at least one
  void (*leave)(Controller &) = nullptr;               // on every way out, at the end of the program too
  std::vector<AnswerRow> answers = {};
};

}  // namespace plan
