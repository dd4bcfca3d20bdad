// Fields with confirmed texts: Enter accepts and moves on, leaving restores, one key stores all
#pragma once
#include <map>
#include "ui/moves.h"

namespace ui {

enum : int { kF10 = 110, kEnter = 111 };  // commands that are alike in all programs

struct Field {  // what a run of edits takes
  Ids ids;
  int limit;           // bytes; 0: read-only
  const char* format;  // of the confirmed text: "%5d", "%5.2f", "%s"
  const char* hint = "";
};

struct Hint {  // of a control that is no field
  Ids ids;
  const char* text;
};

struct Rules {
  std::vector<Field> fields;
  std::vector<Move> moves;  // the first that fits; Enter's after the entry was accepted
  std::vector<Hint> hints = {};
  Message report;                // told to the owner when the dialog ends, however it ends
  bool sent = false;             // else posted
  bool takesTyped = false;       // F10 takes the texts as they stand, not only the confirmed ones
  bool endsCalculator = false;   // when the dialog closes
  const char* restingHint = "";  // for all other controls
  int hintLine = 900;
};

class FieldDialog : public Dialog {
 public:
  FieldDialog(Dialog& owner, const Layout& layout, std::span<const KeyCommand> keys, Rules rules,
              platform::Shape shape = platform::Shape::Dialog);

 protected:
  enum Alarm { Silent, Loud };  // a beep before the box

  virtual void ShowSpec() = 0;                                // record -> entries
  virtual bool StoreSpec() = 0;                               // entries -> record; false: a fault was shown, stay open
  virtual bool TakeEntry(int, std::string&) { return true; }  // Enter on a field: check, perhaps rewrite
  virtual void EvEntered(int) { Follow(kEnter); }             // it was accepted: go on

  const std::string& Entry(int id) const;                                                                  // the confirmed text
  void SetEntry(int id, std::string text);                                                                 // and show it
  bool Refuse(int id, std::string_view text, std::string_view caption = "ERROR !", Alarm alarm = Silent);  // focus on the field, false

  void EnterField();
  void CmOk();
  void CmCancel();
  void RunCalculator();  // bound by the program's EvCommand
  bool Follow(int key);  // the move of this key; false: none

  void EvInitDialog() override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void Report() override;

 private:
  const Field* FieldOf(int id) const;
  const Rules rules_;
  std::map<int, std::string> entries_;
};

}  // namespace ui
