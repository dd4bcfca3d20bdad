// The estimator, the clock, the printer and the other programs of a test
#pragma once
#include <functional>
#include "platform/printer.h"
#include "platform/view.h"

namespace platform {

struct Drawn {
  enum Kind { Job, Page, Text, Line, Shape, Fill, End, Abort } kind;
  Point from, to;
  std::string text;
  Font font;
};

class Bench {  // one at a time; linked in place of platform/qt
 public:
  Bench();
  ~Bench();
  void Press(int key);               // to the window that has the keyboard
  void Type(std::string_view text);  // replaces the selected text, keeps the byte limit
  void Click(Window window, int id);
  void Pick(Window window, int id, int line, bool twice = false);  // a choice of the estimator: raises the event
  void Touch(Window window, Mouse act, Point at);                  // the mouse on the window itself
  void CloseBox(Window window);
  void Pass(int ms);  // timers and posted messages; 0: only what waits
  void Set(Time now);

  void Say(bool yes);                               // to the next question; an unexpected question fails the test
  void ChooseLine(int line);                        // of the next popup menu; else none is chosen
  void WhenModal(std::function<void(Window)> act);  // runs once the next modal window is open
  std::string Boxes();                              // "caption: text" since the last call, one a line
  int Beeps();                                      // since the last call, as the next one
  std::string Started();                            // "calcpad.exe"; "raise 『Qarvo』電卓" and "close ..." for foreign windows
  void FailStart(int error);                        // of the next program
  void Install(std::string_view program);           // none is installed but these
  void EndPrograms();                               // those started so far no longer run
  Window Foreign(std::string_view caption, std::function<int(Message)> receive);  // a window of another program

  std::vector<Drawn> Paint(Window window);
  std::vector<Drawn> Printed();  // since the last call
  void SetPrinter(int horzRes, int vertRes, int horzSize, bool accepted = true);
  void FailPage(int number);  // of the next job; 0: the job does not begin
};

}  // namespace platform
