// What the keys, the answers of the dialogs and the messages of other programs mean. The controller holds what all items share:
// the marker, the flags, the one answer that is awaited. What an item does with them stands in its row.
#pragma once
#include <functional>

#include "planedit/controller/items.h"
#include "planedit/placement/project.h"

namespace plan {

enum Command {  // keys of the plan window; the other function keys lie between
  kF1 = 101,
  kF2,
  kF4 = 104,
  kF9 = 109,
  kEnter = 111,
  kEscape,
  kLeft,
  kUp,
  kRight,
  kDown,
  kZoomIn,
  kZoomOut,
  kCopyKey,
  kMenuKey,
  kRightButton,
  kShiftF1 = 201,
  kShiftF9 = 209,
  kShiftEnter = 889,
  kCtrlEnter,
  kF12 = 912,
  kLeave = 9999
};

struct Effect {  // what the window has to do
  enum Kind { Redraw, Beep, Open, StartMiscItems, GoOn, Pause, Leave } kind;
  Waiting what = Waiting::Nothing;  // is opened, with
  int value = 0;                    // a mode, a mask
  std::string text = {};            // a caption
};

struct Work {  // a job that takes one storey after the other; the window is painted between them
  std::vector<int> storeys;
  std::function<bool(int storey)> each;
  std::function<void(bool done)> end;
  bool tells = false;  // which storey it is at
};

class Controller {
 public:
  Controller(Project& opened, PlanHost& window) : project(opened), state(opened.state), host(window) {}

  // ---- for the window
  bool Start();                           // with the first storey; false: told, nothing can be edited
  void Press(int command, Mm typed = 0);  // an arrow goes as far as typed, 0: to the next line
  int Answer(AnswerCode code, int value);
  void GoOn();  // with the next storey of a long job
  void EndPause();
  void EndProgram();  // that was run, or could not be started: the storey is read again
  void SaveStorey();
  void ReloadStorey();
  void SetNextMiscItem(int number);
  void SectionRegistered(bool change);  // change: of sections that are placed already
  std::vector<Effect> TakeEffects();
  Waiting WaitsFor() const { return waiting_; }
  bool DialogHoldsMembers() const { return waiting_ >= Waiting::MemberSet && waiting_ <= Waiting::Buildout; }  // by their numbers
  Item Marked() const { return asking_ != Item::Menu ? asking_ : state.mode; }                                 // in the menu panel
  const ItemRow& Row() const { return *row_; }
  bool Takes(int functionKey) const;  // within an item; that of the row itself comes before
  int MemberAtMarker() const;         // that Enter would take; 0: none

  // ---- for the items
  void Do(Effect effect) { effects_.push_back(std::move(effect)); }
  void Beep() { Do({Effect::Beep}); }
  void Redraw() { Do({Effect::Redraw}); }
  void Refuse(std::string_view text, std::string_view caption = "ERROR !");  // a beep and a box
  void Open(Waiting what, int value = 0, std::string text = {});
  void Ask(Item item, Waiting box);  // what an item shall do that has not been entered
  void Rest();                       // the plan takes keys again
  void DropFlags();                  // and the hits and the range
  void Finish();                     // both
  void EndSetting();                 // the same after members were set: their build-out lines follow them into another section
  void PauseAfterPick();             // after Finish: an Enter that is held down does not open the same member again
  void Enter(Item item);             // the present one is left
  void SwitchInput(InputMode mode);
  void Begin(Work work);
  bool RunProgram(Waiting program, std::function<void()> ended = {});  // with the storey saved and its files closed; false: told

  Project& project;
  PlanState& state;
  PlanHost& host;
  Prompt prompt = Prompt::Menu;
  std::string progress;  // of a job that takes all storeys, else empty
  int reply = 0;         // to the answer that is being taken

 private:
  using Hook = void (*)(Controller&);
  void Call(Hook hook) { hook ? hook(*this) : void(); }
  template <class Handler>
  Handler InForce(Handler ItemRow::*handler) const {  // that of the input mode before that of the item
    const ItemRow* input = RowOf(state.inputMode);
    return input && input->*handler ? input->*handler : row_->*handler;
  }
  bool TakesPoints() const;

  void Choose(Item item);
  void LeaveItem();
  int KindsHere(Item item) const;
  void ChooseKind(MemberKind kind);
  void TakeKind(MemberKind kind);
  void ChangeWay();
  void OpenLevelPopup();
  void MoveMarker(Point direction, Mm typed);
  void Cancel();
  void Leave();

  void SetFlag(bool shift);
  void TakeMember(int member);
  void TakeOwnPoint();
  void TakePoints(bool shift);
  void TakeRange();

  const ItemRow* row_ = RowOf(Item::Menu, MemberKind::None);
  std::optional<PickMode> wayBeforeInput_;  // that an input mode has put aside
  Item asking_ = Item::Menu;
  std::vector<Effect> effects_;
  Waiting waiting_ = Waiting::Nothing;
  Work work_;
  std::optional<std::function<void()>> programEnded_;  // none: no program is waited for
};

}  // namespace plan
