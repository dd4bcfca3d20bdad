// A window with numbered controls, seen from ui/
#pragma once
#include <string>
#include "platform/canvas.h"
#include "platform/desktop.h"

namespace platform {

enum : int {  // keys; a character key is its byte: '=', with Ctrl or Alt the capital: Alt + 'A'
  Tab = 9,
  Enter = 13,
  Escape = 27,
  Space = 32,
  F1 = 0x101,
  F2,
  F3,
  F4,
  F5,
  F6,
  F7,
  F8,
  F9,
  F10,
  F11,
  F12,
  Left,
  Up,
  Right,
  Down,
  PageUp,
  PageDown,
  Home,
  End,
  Insert,
  Delete,
  PadPlus,
  PadMinus,
  MenuKey,
  Shift = 0x1000,
  Ctrl = 0x2000,
  Alt = 0x4000  // added: Shift + F1
};

enum class Kind { Label, Centred, Frame, Edit, Memo, Button, DrawnButton, CheckBox, Radio, DropDown, List, Tabs, MenuItem };
enum class Shape { Program, Dialog, Panel, Popup };  // Panel: inside its owner. Popup: no caption, shown without the keyboard
enum class Mouse { Move, LeftDown, LeftUp, RightDown, RightUp };

struct MenuLine {
  std::string text;
  bool enabled = true, ticked = false;
};

class ViewEvents {  // what the estimator did; the dialog decides what it means
 public:
  virtual ~ViewEvents() = default;
  virtual bool OnKey(int key) = 0;                          // before the control; true: the control does not get it
  virtual bool OnPress(int id) = 0;                         // mouse down on a control, before it acts; false: it shall not
  virtual void OnClick(int id) = 0;                         // button, check box, radio button
  virtual void OnType(int id, std::string text) = 0;        // the edit's new text, within its limit
  virtual void OnChoice(int id, int line, bool twice) = 0;  // list, drop-down list, tab; twice: double click
  virtual void OnActive(bool active) = 0;                   // the window got or lost the keyboard
  virtual void OnCloseBox() = 0;
  virtual void OnPaint(Canvas& canvas) = 0;
  virtual void OnPaintButton(int id, Canvas& canvas, bool pressed) = 0;
  virtual void OnMouse(Mouse act, Point at) = 0;  // on the window itself
  virtual void OnTimer(int timer) = 0;
  virtual int OnMessage(Message message) = 0;
};

class View {  // shows what it is told; raises no event for it
 public:
  virtual ~View() = default;
  virtual Window Handle() const = 0;
  virtual Rect Place() const = 0;                        // on the screen, without the frame; a panel's in its owner
  virtual void SetPlace(Rect place) = 0;                 // Screen(): maximised; a title bar stays on the screen
  virtual void SetLeastSize(int width, int height) = 0;  // to which the estimator can make it smaller
  virtual void StayOnTop() = 0;                          // of other programs' windows; before it is shown
  virtual void SetFont(const Font& font) = 0;            // of its controls, before the first Add
  virtual void SetCaption(std::string_view caption) = 0;
  virtual void Show(bool on, bool modal = false) = 0;
  virtual void Wait() = 0;  // until it is hidden; events go on
  virtual void Repaint() = 0;
  virtual void SetExtent(int width, int height) = 0;  // of the painted area: scroll bars when it is larger than the window
  virtual void Scroll(Point by) = 0;
  virtual void StartTimer(int timer, int ms) = 0;  // ticks once
  virtual int Choose(std::span<const MenuLine> menu,
                     std::optional<Point> at = {}) = 0;  // popup menu, on the screen or at the pointer: line, -1 none

  virtual void Add(int id, Kind kind, Rect at, std::string_view text) = 0;  // several labels may share an id
  virtual void SetText(int id, std::string_view text) = 0;
  virtual void SetLimit(int id, int bytes) = 0;  // 0: read-only; a drop-down list can then be typed into
  virtual void AlignRight(int id) = 0;           // an edit's text
  virtual void SetLines(int id, std::span<const std::string> lines) = 0;
  virtual void Select(int id, int line) = 0;  // -1: none
  virtual void SetTop(int id, int line) = 0;
  virtual int Top(int id) const = 0;
  virtual void SetTick(int id, int state) = 0;  // 2: the third state
  virtual void Enable(int id, bool on) = 0;
  virtual void ShowControl(int id, bool on) = 0;
  virtual void Move(int id, Rect at) = 0;
  virtual void SetColours(int id, Colour text, std::optional<Colour> ground) = 0;  // id 0: the window; no ground: that behind it
  virtual void SetFocus(int id) = 0;  // activates the window, selects an edit's whole text; 0: the window itself
  virtual void OpenList(int id, bool open) = 0;
  virtual bool ListIsOpen(int id) const = 0;
  virtual void Flash(int id) = 0;  // pressed, painted, 60 ms, released; no event meanwhile
};
std::unique_ptr<View> MakeView(ViewEvents& events, Window owner, Shape shape);
Rect Screen();  // without task bars

}  // namespace platform
