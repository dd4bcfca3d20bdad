// The walls of the picked line: its elevation, and for one division at a time all that its wall is. It stays open for any number of
// them. Before it opens two points are picked, and the line section has its shape and, for an arc, its rise and length.
#pragma once
#include "planedit/dialogs/key_in.h"
#include "planedit/dialogs/section_program.h"
#include "planedit/dialogs/walls/wall_dialog_layout.h"
#include "planedit/dialogs/walls/wall_line.h"
#include "planedit/dialogs/walls/wall_lists.h"
#include "ui/section_answer.h"

class Cad_17 : public PlanDialog {
 public:
  explicit Cad_17(PlanWindow& plan);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  bool EvKey(int key) override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void EvTimer(int timer) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;
  void Report() override;

 private:
  using Record = plan::WallEditRecord;
  enum class Stage { NoLine, Division, Section, Details };  // what has to be entered next
  enum class Busy { Free, Sections, Fittings, Sectfix, Print };
  enum Timer { kMarkErrorTimer = 1, kProgramTimer };
  struct DowelRow {
    Record::Dowels shown;  // the wall takes them when they are whole
    int otherSpacing = 0;  // as it was last entered in the other mode
  };

  // The line and its divisions
  void ResetLine();
  void BackToDivision();
  bool TakeDivision(int number);
  void CopyOrDeleteAll(int number);
  void Register();
  bool MayDrop();  // what was entered since the last registration; false: the estimator goes on with it
  std::string OverlapText();
  void TellOverflow();
  const plan::LineSection::Panel& Division() const { return line_.Division(division_); }
  const WallSectionRecord& Section() const;  // an empty one while the wall has none

  // Focus
  void GoOn(int from);
  void EnterControl();
  void ShowGuide(int id);
  void ShowProposal(int id);
  void ShowListFor(int id);

  // Entries; false: refused
  static bool Refused();  // with a beep and no box
  bool TakeValue(int id, int value);
  bool TakeSection(int number);
  bool TakeLevel(int level);
  bool TakeBars(wall_dialog::BarGroup group, int id, int value);
  bool TakeDowels(int id, int value);
  bool TakeFormwork(int id, int kind);
  void TakeTick(int id);
  void ToggleDowelMode();
  bool IsDiameter(int value) const;
  bool IsByCount(int dowelRow) const;
  Record::Bars BarsAt(int countField);
  void SetBarsAt(int countField, Record::Bars bars);
  Record::Bars* WallBarsAt(int countField);  // none: they are those of an opening
  int& OpeningBarsAt(int countField);
  int* NumberAt(int id);  // of the fields that hold a plain number; none: another control
  bool* FlagAt(int id);   // the same for check boxes

  // Openings
  Record::Opening& OpeningIn(int row) { return wall_.opening[static_cast<std::size_t>(row)]; }
  bool TakeFitting(int row, int number);
  bool TakeOpeningSize(int id, int size);
  void ProposeWholeSize(int key);
  void BeginPositioning(int row);
  bool KeyInKey(int key);
  void ReverseFitting();
  void ConfirmPosition();
  void DeleteOpeningRow(int row);
  Record WallAsShown() const;

  // The form follows the wall
  void ShowWall();
  void ShowSizes();
  void ShowOpenings();
  void ShowBars();
  void ShowEdges();
  void ShowButtons();
  void Put(int id, bool enabled, std::string text);
  void PutText(int id, std::string_view text);
  void PutTick(int id, bool enabled, bool on);
  void PutChoice(int id, bool enabled, int line);
  bool Editable() const { return stage_ == Stage::Details && busy_ == Busy::Free; }

  // Other programs
  void StartProgram(int button);
  void PrintElevation();
  void EvSectionRegistered(ui::SectionAnswer answer);
  void Wait(Busy busy);
  void WatchProgram();
  void Resume();
  bool TakeFilesBack();  // false: told, another program still has them

  plan::WallLine line_;
  Record wall_;                // an empty one while no division is chosen
  Record::Choices takenOver_;  // by a new wall, from the one that was shown last
  Stage stage_ = Stage::NoLine;
  int division_ = 0;
  int field_ = wall_dialog::kDivision;  // has the focus, or had it before a button
  std::string shown_;                   // there, before anything was typed
  bool copying_ = false;
  bool entered_ = false;  // something that is not registered yet
  bool asking_ = false;   // what becomes of it: the focus goes to the question and back
  std::array<DowelRow, 3> dowels_{};

  int freeRow_ = -1;                                 // has been told to take a free opening, which has no size yet
  std::array<bool, wall_dialog::kRows> unplaced_{};  // its position has never been confirmed
  int movingRow_ = -1;
  WallOpening moving_;  // where that row's opening is shown until then
  TKCadKeyin keyIn_{5};

  WallList* list_ = nullptr;
  std::array<int, 3> listTop_{};  // by WallList::Kind

  Busy busy_ = Busy::Free;
  SectionProgram program_;
  int printProcess_ = 0;
};
