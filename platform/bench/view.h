// A window that shows nothing: it knows what the estimator sees and passes on what he does
#pragma once
#include "platform/bench/state.h"

namespace platform {

class BenchView : public View {
 public:
  BenchView(ViewEvents& events, Window owner, Shape shape);
  ~BenchView() override;

  void Press(int key);  // as its focused control takes it
  void Type(std::string_view character);
  bool Reaches(int id);  // a press of the mouse; false: the control does not act
  void Click(int id);
  void Pick(int id, int line, bool twice);
  void Hold();  // the keyboard, taken by the estimator
  Window Top() const;
  bool Shown() const { return shown_; }
  const std::string& Caption() const { return caption_; }
  ViewEvents& Events() const { return events_; }
  bool TopLevel() const { return shape_ != Shape::Panel; }

  Window Handle() const override { return handle_; }
  Rect Place() const override { return place_; }
  void SetPlace(Rect place) override { place_ = place; }
  void SetFont(const Font&) override {}
  void SetCaption(std::string_view caption) override { caption_ = caption; }
  void Show(bool on, bool modal) override;
  void Wait() override;
  void Repaint() override { state.unpainted.push_back(handle_); }
  void SetLeastSize(int, int) override {}
  void StayOnTop() override {}
  void SetExtent(int, int) override {}
  void Scroll(Point) override {}
  void StartTimer(int timer, int ms) override;
  int Choose(std::span<const MenuLine> menu, std::optional<Point> at) override;

  void Add(int id, Kind kind, Rect at, std::string_view text) override;
  void SetText(int id, std::string_view text) override;
  void SetLimit(int id, int bytes) override { controls_[id].limit = bytes; }  // a drop-down list can be typed into
  void AlignRight(int) override {}
  void SetLines(int id, std::span<const std::string> lines) override;
  void Select(int id, int line) override { controls_[id].line = line; }
  void SetTop(int id, int line) override { controls_[id].top = line; }
  int Top(int id) const override { return controls_.at(id).top; }
  void SetTick(int, int) override {}
  void Enable(int id, bool on) override { controls_[id].enabled = on; }
  void ShowControl(int id, bool on) override { controls_[id].shown = on; }
  void Move(int, Rect) override {}
  void SetColours(int, Colour, std::optional<Colour>) override {}
  void SetFocus(int id) override;
  void OpenList(int id, bool open) override { controls_[id].open = open && controls_[id].lines > 0; }
  bool ListIsOpen(int id) const override { return controls_.at(id).open; }
  void Flash(int) override {}

 private:
  struct Control {
    Kind kind = Kind::Label;
    std::string text;
    int limit = 0, lines = 0, line = -1, top = 0;
    bool enabled = true, shown = true, selected = false;  // selected: the whole text
    bool open = false;                                    // a drop-down list
  };
  bool Takes(int id) const;  // what the estimator does
  ViewEvents& events_;
  const Window handle_, owner_;
  const Shape shape_;
  std::string caption_;
  Rect place_;
  bool shown_ = false;
  std::map<int, Control> controls_;
  int focus_ = 0;
};

}  // namespace platform
