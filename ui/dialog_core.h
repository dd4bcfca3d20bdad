// Who has the keyboard, what the estimator's acts mean, and how long a dialog lives
#pragma once
#include <map>

#include "ui/dialog.h"

namespace ui {

struct Dialog::Core : platform::ViewEvents {
  struct Item {
    platform::Kind kind = Label;
    Rect place;
    std::string text;
    std::vector<std::string> lines;
    int tick = 0, line = -1;
    int group = 0;  // of an automatic radio button: the first one's id
    bool enabled = true, shown = true;
  };
  struct Running {  // while a handler runs, its dialog is not freed
    explicit Running(Core& core) : core(core) { ++core.running; }
    ~Running() {
      if (--core.running == 0 && core.closed) core.AskToBeFreed();
    }
    Running(const Running&) = delete;
    Core& core;
  };

  Core(Dialog& dialog, Dialog* owner, const Layout& layout, std::span<const KeyCommand> keys, platform::Shape shape);
  ~Core() override;
  void Place(const Control& row);
  void Show(bool on, bool modal = false);
  void Close();
  bool HasKeyboard() const;  // or one of its dialogs

  bool CanFocus(int id) const;
  bool Focus(int id);
  void Take(int id);  // the keyboard, with leave and arrive events; a control that cannot have it leaves it to the window
  void Leave(int id);
  int NextStop(int id, int step) const;  // in the order of the layout
  void Tick(int id, int state);
  void Choose(int id, int line);

  bool StandardKey(int key);
  bool AltKey(int letter);
  int StepInGroup(int step);  // the radio button beside the focused one, 0: none

  void AskToBeFreed();
  bool Done() const;  // closed, and none of its handlers is running
  void FreeChildren();

  bool OnKey(int key) override;
  bool OnPress(int id) override;
  void OnClick(int id) override;
  void OnType(int id, std::string text) override;
  void OnChoice(int id, int line, bool twice) override;
  void OnActive(bool on) override;
  void OnCloseBox() override;
  void OnPaint(Canvas& canvas) override;
  void OnPaintButton(int id, Canvas& canvas, bool pressed) override;
  void OnMouse(platform::Mouse act, Point at) override;
  void OnTimer(int timer) override;
  int OnMessage(Message message) override;

  Dialog& dialog;
  Core* const owner;
  const Layout layout;
  const std::span<const KeyCommand> keys;
  const platform::Shape shape;
  std::map<int, Item> items;
  std::vector<int> order;
  std::unique_ptr<platform::View> view;
  std::vector<Core*> owned;                       // open dialogs and panels of this one
  std::vector<std::unique_ptr<Dialog>> children;  // those that it frees
  int focus = 0, running = 0;
  bool here = false;  // the arrive event of `focus` has been raised
  bool shown = false, closed = false;

  static inline Core* active = nullptr;  // has the keyboard, or had it when a box or another program took it
  static inline int moves = 0;           // of the focus, so that the innermost wins
  static inline bool between = false;    // a box opened by a leave event raises no arrive event
};

}  // namespace ui
