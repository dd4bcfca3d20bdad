// What the keys, the answers of the dialogs and the messages of other programs mean in the item that is chosen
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
  kShiftF1 = 201,
  kShiftF9 = 209,
  kShiftEnter = 889,
  kLeave = 9999
};

// For what the plan waits: it takes no keys meanwhile, and only this answer counts
enum class Waiting {
  Nothing,
  StoreyList,
  CopyBox,
  ClearBox,
  DisplayBox,
  SectionBox,
  MemberSet,
  Haunch,
  Eccentricity,
  ColumnHeight,
  MoveBox,
  ValuePopup,
  LevelPopup,
  Sectfix,
  Work,  // a job that takes one storey after the other
  Pause
};

struct Effect {  // what the window has to do
  enum Kind { Redraw, Beep, Open, StartSectfix, StartMiscItems, GoOn, Pause, Leave } kind;
};

enum Prompt { kResting = 0, kCalculating = 1, kMemberPrompt = 20, kAskLevel = 70, kAskDepth = 80 };  // else the number of the item

struct CopyChoice {
  int kinds = 0;
  std::vector<int> storeys;
  bool slits = false;  // their thickness is worked out again
};

class Controller {
 public:
  Controller(Project& project, PlanHost& host) : project_(project), state_(project.state), host_(host) {}

  bool Start();                           // with the first storey; false: told, nothing can be edited
  void Press(int command, Mm typed = 0);  // an arrow goes as far as typed, 0: to the next line
  int Answer(int code, int value);        // of a dialog, as UM_CHILD_RESULT brings it

  // Answers of the boxes; an empty choice: cancelled
  void ChooseStorey(std::optional<int> storey);
  void CopyStorey(CopyChoice choice);
  void SetDisplay(const std::optional<DisplayOptions>& display);
  enum Refit { kNone, kThisStorey, kAllStoreys };
  void ChangeSections(Refit refit, bool slits);

  void GoOn();  // the next storey of a long job, once the window has been painted
  void EndPause();
  void SaveStorey();
  void ReloadStorey();
  void SetNextMiscItem(int number);
  void EndSectfix();                    // or it could not be started
  void SectionRegistered(bool change);  // change: of sections that are placed already

  std::vector<Effect> TakeEffects();
  Waiting WaitsFor() const { return waiting_; }
  int item = kMenu;       // that asks in a box what it shall do
  int popupMode = 0;      // what ValuePopup or LevelPopup asks for
  int prompt = kResting;  // of the guide line
  std::string progress;   // of a job that takes all storeys, else empty

 private:
  struct Work {
    std::vector<int> storeys;
    std::function<bool(int storey)> each;
    std::function<void(bool done)> end;
    bool tells = false;  // which storey it is at
  };

  void Do(Effect::Kind effect) { effects_.push_back({effect}); }
  void Open(Waiting answer);
  void Rest();  // back to the item
  void DropFlags();
  void Choose(int item);
  void Enter(int item);
  int KindsHere() const;
  void ChooseKind(MemberKind kind);
  void ChangeWay();
  void OpenLevelPopup();
  void MoveMarker(Point direction, Mm typed);
  void SetFlag(bool shift);
  void TakeMember(int member);  // that stands under the marker, 0: none
  void TakePoints(bool shift);
  void TakeOwnPoint();
  void AddLine(int kind);
  void RemoveLine();
  void KeepLines();
  void Cancel();
  void Leave();

  void SetPickedMember(int setting);
  void ApplyLevel(int value);
  void SetColumnHeight(int height);
  void ClearStorey(int mask);
  int MovePickedLine(int shift);
  bool RefusesUpperStoreys(bool upper);
  void KeepSlitChoice(bool slits);
  void Begin(Work work);
  void Return(int storey);  // after a job that has read others
  void StartSectfix();

  Project& project_;
  PlanState& state_;
  PlanHost& host_;
  std::vector<Effect> effects_;
  Waiting waiting_ = Waiting::Nothing;
  Work work_;
};

}  // namespace plan
