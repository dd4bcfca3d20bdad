// The grid lines of the building with their names, the spans between them, and the auxiliary lines
#include "common/core/number.h"
#include "plan/drawing/plan_drawing.h"

namespace plan {
namespace {

constexpr platform::Colour kCyan{0, 255, 255}, kGrey{128, 128, 128}, kPaperGrid{64, 64, 64}, kBlack, kWhite{255, 255, 255};

std::string Thousands(Mm length) {
  std::string text = Format("%d", length);
  FormatThousands(text);
  return text;
}

struct Mark {
  Mm at;
  bool auxiliary;
};

std::vector<Mark> MarksOn(const GridAxis& axis, const AuxLineTable& lines, int kind) {
  std::vector<Mark> marks;
  for (int line = 0; line <= axis.spans; ++line) marks.push_back({ToMm(axis.line[line]), false});
  for (int line = 0; line < std::ssize(lines.kind); ++line) {
    if (lines.kind[line] == kind) marks.push_back({lines.coordinate[line], true});
  }
  std::ranges::sort(marks, {}, &Mark::at);
  return marks;
}

}  // namespace

void PlanDrawing::DrawGrid() {
  const KeyPlan& building = state_.keyPlan;
  const auto [left, top, right, bottom] = Window();
  canvas_.SetBrush({platform::Brush::Solid, print_ ? kWhite : kBlack});
  canvas_.Fill(platform::Rect{left, top, right, bottom + 1});
  canvas_.SetPen({platform::Pen::DashDotDot, 1, print_ ? kPaperGrid : kCyan});
  for (int line = 0; line <= building.x.spans; ++line) {
    const int x = At({ToMm(building.x.line[line]), 0}).x;
    canvas_.Line({x, top}, {x, print_ ? bottom : bottom - metrics_.cell / 2});
  }
  for (int line = 0; line <= building.y.spans; ++line) {
    const int y = At({0, ToMm(building.y.line[line])}).y;
    canvas_.Line({left, y}, {right - 1, y});
  }
  if (state_.display.auxiliaryLines != 0) DrawAuxLines();
}

void PlanDrawing::LabelGrid() {
  const KeyPlan& building = state_.keyPlan;
  const int cell = metrics_.cell;
  canvas_.SetTextColour(print_ ? kBlack : kCyan);
  canvas_.SetTextGround(print_ ? kWhite : kBlack);
  DrawSpans();
  if (state_.display.auxiliaryLines != 0) DrawAuxSpans();
  SetPlainFont(Direction::Level);
  const auto [left, top, right, bottom] = Window();
  for (int line = 0; line <= building.x.spans; ++line) {
    const int x = At({ToMm(building.x.line[line]), 0}).x;
    if (left <= x && x < right) canvas_.Text({x - cell / 2, print_ ? bottom + cell : bottom - 3 * cell}, building.x.name[line].view());
  }
  for (int line = 0; line <= building.y.spans; ++line) {
    const std::string_view name = building.y.name[line].view();
    const int y = At({0, ToMm(building.y.line[line])}).y;
    if (top <= y && y < bottom) canvas_.Text({print_ ? left - cell / 2 - Width(name) : left, y - cell}, name);
  }
  canvas_.SetTextGround({});
}

// Of a span that the edge of the window cuts, the length stands in the part that is seen. On paper all stand beside the plan, and those
// that don't fit between the names of their lines across them.
void PlanDrawing::DrawSpans() {
  const KeyPlan& building = state_.keyPlan;
  const int cell = metrics_.cell, bottom = Window().bottom + (print_ ? 1 : -2) * cell, left = metrics_.left - (print_ ? 3 * cell : 0);
  struct Across {
    int middle;
    std::string text;
  };
  std::vector<Across> narrowAlongX, narrowAlongY;
  SetPlainFont(Direction::Level);
  for (int span = 0; span < building.x.spans; ++span) {
    const Mm from = ToMm(building.x.line[span]), to = ToMm(building.x.line[span + 1]);
    const std::string text = Thousands(to - from);
    const int a = std::max(At({from, 0}).x, Window().left), b = std::min(At({to, 0}).x, Window().right);
    const int at = a + std::max((b - a - Width(text)) / 2, Width(building.x.name[span].view()));
    if (at + Width(text) < b - cell / 2)
      canvas_.Text({at, bottom}, text);
    else if (print_ && 2 * cell < b - a)
      narrowAlongX.push_back({(a + b) / 2, text});
  }
  SetPlainFont(Direction::Upward);
  for (int span = 0; span < building.y.spans; ++span) {
    const Mm from = ToMm(building.y.line[span]), to = ToMm(building.y.line[span + 1]);
    const std::string text = Thousands(to - from);
    const int a = std::min(At({0, from}).y, Window().bottom), b = std::max(At({0, to}).y, Window().top);
    if (Width(text) + 4 * cell < a - b)
      canvas_.Text({left, a - (a - b - Width(text)) / 2}, text);
    else if (print_ && 2 * cell < a - b)
      narrowAlongY.push_back({(a + b) / 2, text});
  }
  for (const auto& [middle, text] : narrowAlongX) canvas_.Text({middle - cell, Window().bottom + 4 * cell + Width(text)}, text);
  SetPlainFont(Direction::Level);
  for (const auto& [middle, text] : narrowAlongY) canvas_.Text({Window().left - 4 * cell - Width(text), middle - cell}, text);
}

void PlanDrawing::DrawAuxSpans() {
  const int cell = metrics_.cell;
  const auto [left, top, right, bottom] = Window();
  const auto between = [&](const std::vector<Mark>& marks, auto write) {
    for (std::size_t i = 1; i < marks.size(); ++i) {
      if (marks[i - 1].auxiliary || marks[i].auxiliary) write(marks[i - 1].at, marks[i].at);
    }
  };
  SetPlainFont(Direction::Upward);  // a narrow gap has room for it
  between(MarksOn(state_.keyPlan.x, state_.AuxLines(), AuxLineTable::kAtX), [&](Mm from, Mm to) {
    const std::string text = Thousands(to - from);
    const int a = std::max(At({from, 0}).x, left), b = std::min(At({to, 0}).x, right);
    const int foot = print_ ? bottom + 4 * cell + Width(text) : bottom - 2 * cell;
    if (2 * cell < b - a) canvas_.Text({a + (b - a - 2 * cell) / 2, foot}, text);
  });
  SetPlainFont(Direction::Level);
  between(MarksOn(state_.keyPlan.y, state_.AuxLines(), AuxLineTable::kAtY), [&](Mm from, Mm to) {
    const std::string text = Thousands(to - from);
    const int a = std::min(At({0, from}).y, bottom), b = std::max(At({0, to}).y, top);
    const int start = print_ ? left - 4 * cell - Width(text) : left + 2 * cell;
    if (2 * cell < a - b) canvas_.Text({start, a - (a - b + 2 * cell) / 2}, text);
  });
}

void PlanDrawing::DrawAuxLines() {
  const auto [left, top, right, bottom] = Window();
  canvas_.SetPen({platform::Pen::Dot, 1, print_ ? kBlack : kGrey});
  const AuxLineTable& lines = state_.AuxLines();
  for (int line = 0; line < std::ssize(lines.kind); ++line) {
    const Place at = At({lines.coordinate[line], lines.coordinate[line]});
    if (lines.kind[line] == AuxLineTable::kAtX) canvas_.Line({at.x, top}, {at.x, print_ ? bottom : bottom - 4 * metrics_.BoldCell()});
    if (lines.kind[line] == AuxLineTable::kAtY) canvas_.Line({print_ ? left : left + 2 * metrics_.cell, at.y}, {right - 1, at.y});
  }
}

}  // namespace plan
