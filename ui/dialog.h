// Windows with numbered controls and exact focus rules: what all dialogs of the suite are made of
#pragma once
#include "platform/view.h"

namespace ui {

using enum platform::Kind;
using platform::Canvas, platform::Colour, platform::Message, platform::Point, platform::Rect;

struct Ids {  // one control, or a run of them: {201, 230}
  int first, last;
  constexpr Ids(int only) : Ids(only, only) {}  // constructors, so that rows need no extra braces
  constexpr Ids(int first, int last) : first(first), last(last) {}
  constexpr bool Has(int id) const { return first <= id && id <= last; }
};

inline double zoom = 1;  // 1.2: "large fonts"; of the dialog unit
struct Box {             // dialog units
  int x, y, width, height;
};
struct Control {  // one row places a control or a run; a run of radio buttons is an automatic group
  platform::Kind kind;
  Ids ids;
  Box at;
  const char* text = "";  // several, one for each control of the run: "A\tB\tC"; labels then may share their id
  Point step = {};
  int count = 99;
  Point wrap = {};  // a run: each one `step` on, after `count` of them by `wrap`
};
struct Tint {
  Ids ids;
  Colour text;
  std::optional<Colour> ground = {};  // none: that of the dialog
};
struct KeyCommand {
  int key, command;
};

struct Layout {
  const char* caption;
  int width, height;
  std::span<const Control> controls;
  std::span<const Tint> tints;
  Colour ground;
  int points = 14;  // of the dialog font: fixes the dialog unit
  platform::Face face = platform::Face::Mincho;
};

class Dialog {
 public:
  Dialog(Dialog* owner, const Layout& layout, std::span<const KeyCommand> keys, platform::Shape shape = platform::Shape::Dialog);
  virtual ~Dialog();
  void Create();              // modeless
  void Execute();             // modal
  void Close();               // reports once; its owner frees it after the current handler
  void Key(int command);      // as if its key had been pressed here
  void PostKey(int command);  // the same after the current handler
  platform::Window Handle() const;
  Dialog& Owner() const;

  std::string Text(int id, int bytes = 255) const;
  void SetText(int id, std::string_view text);
  bool Enabled(int id) const;
  void Enable(Ids ids, bool on = true);
  bool Shown(int id = 0) const;  // 0: the dialog itself
  void Show(Ids ids, bool on = true);
  int Ticked(int id) const;
  void Tick(int id, int state = 1);
  int Selected(int id) const;
  void Select(int id, int line);    // -1: none
  void StepInList(int id, int by);  // selects the line before or after; beeps at the ends
  int Top(int id) const;
  void SetTop(int id, int line);  // first visible line of a list
  Rect Place(int id = 0) const;
  void SetPlace(int id, Rect place);  // in pixels; 0: the dialog itself, on the screen
  void SetLeastSize(int width, int height);
  void CentreAt(Point screen);
  int Focused() const;
  bool Focus(int id);  // false: it cannot take the focus
  void FocusNext();    // as Tab does
  void Fill(int id, std::vector<std::string> lines);
  void OpenList(int id, bool open = true);  // drop-down list
  void SetCaption(std::string_view caption);
  void SetTint(const Tint& tint);  // colours that change while it is open
  void FlashButton(int id);
  void Repaint();
  void SetExtent(int width, int height);
  void Scroll(Point by);               // of the painted area
  void StartTimer(int timer, int ms);  // ticks once

 protected:
  Dialog& Open(std::unique_ptr<Dialog> child);                                         // creates it; it closes with this dialog
  void SetLimit(Ids ids, int bytes);                                                   // 0: read-only
  void AlignRight(int id);                                                             // an edit's text
  void StayOnTop();                                                                    // of other programs' windows; before it is shown
  int Choose(std::span<const platform::MenuLine> menu, std::optional<Point> at = {});  // on the screen or at the pointer; -1: none

  virtual void EvInitDialog() {}
  virtual bool EvKey(int) { return false; }          // before the table, for forms that take keys themselves; true: done
  virtual void EvCommand(int key) { Command(key); }  // keys of the table come here first
  virtual void Command(int) {}                       // then here, where clicks arrive
  virtual void EvSetFocus(int) {}
  virtual void EvKillFocus(int) {}
  virtual void EvSelChange(int) {}  // by the estimator only
  virtual void EvDoubleClick(int) {}
  virtual void EvMouse(platform::Mouse, Point) {}  // on the window itself
  virtual void EvPaint(Canvas&) {}
  virtual void EvPaintButton(int, Canvas&, bool) {}  // a drawn button; true: pressed
  virtual void EvTimer(int) {}
  virtual int EvMessage(Message) { return 0; }
  virtual void EvSysCommand() { Close(); }  // the close box
  virtual void Report() {}                  // what Close tells the owner

 private:
  struct Core;  // the focus rules, on a platform::View
  std::unique_ptr<Core> core_;
};

}  // namespace ui
