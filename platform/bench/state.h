// What the parts of the bench share
#pragma once
#include <deque>
#include <map>
#include <optional>
#include <stdexcept>
#include <utility>

#include "platform/bench/bench.h"

namespace platform {

class Recorder : public Canvas {  // notes what is drawn, in pixels
 public:
  explicit Recorder(std::vector<Drawn>& drawn) : drawn_(drawn) {}
  void SetFont(const Font& font) override { font_ = font; }
  void SetPen(const Pen&) override {}
  void SetBrush(const Brush&) override {}
  void SetTextColour(Colour) override {}
  void SetTextGround(std::optional<Colour>) override {}
  void SetClip(std::optional<Rect>) override {}
  void SetScale(double x, double y) override { x_ = x, y_ = y; }
  void Text(Point at, std::string_view text, Corner corner) override;
  void Line(Point from, Point to) override;
  void Rectangle(Rect box, int rounding) override;
  void Polygon(std::span<const Point> corners) override;
  void Ellipse(Rect box) override;
  void Arc(Rect box, Point fromRay, Point toRay) override;
  void Fill(Rect box) override;
  void Fill(const Area& area) override;
  void Draw(const Picture& picture, Rect to) override;

 private:
  Point Scaled(Point at) const { return {static_cast<int>(at.x * x_), static_cast<int>(at.y * y_)}; }
  void Note(Drawn::Kind kind, Point from, Point to = {}, std::string_view text = {});
  std::vector<Drawn>& drawn_;
  Font font_ = {Face::Mincho, 16, 8};
  double x_ = 1, y_ = 1;
};

class BenchView;
struct OtherWindow {
  std::string caption;
  std::function<int(Message)> receive;
};
struct Waiting {
  long long due;
  Window window;
  int timer;
};

struct State {  // fresh with each Bench
  Window lastWindow = 4096;
  std::map<Window, BenchView*> views;
  std::map<Window, OtherWindow> others;
  Window keyboard = 0;  // the window that has it
  std::vector<Window> modal;
  std::vector<Window> unpainted;
  std::deque<std::pair<Window, Message>> posted;
  std::vector<Waiting> timers;
  long long clock = 0;

  std::deque<bool> answers;
  std::optional<int> choice;
  std::function<void(Window)> whenModal;
  std::string boxes;
  int boxCount = 0;
  std::optional<int> quit;

  int horzRes = 6817, vertRes = 4758, horzSize = 288, failPage = -1;  // A4 landscape
  bool printerAccepted = true;
  std::vector<Drawn> printed;
};
extern State state;

BenchView* ViewOf(Window window);  // none: gone, or of another program
void PassTime(int ms);

}  // namespace platform
