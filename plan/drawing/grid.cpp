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
  for (int line = 0; line < 300; ++line) {
    if (lines.kind[line] == kind) marks.push_back({lines.coordinate[line], true});
  }
  std::ranges::sort(marks, {}, &Mark::at);
  return marks;
}

}  // namespace

void PlanDrawing::DrawGrid() {
  const KeyPlan& building = state_.keyPlan;
  const int cell = metrics_.cell;
  const Place corner{static_cast<int>(metrics_.width * metrics_.scale) + metrics_.left,
                     static_cast<int>(metrics_.height * metrics_.scale) + metrics_.top};
  canvas_.SetBrush({platform::Brush::Solid, print_ ? kWhite : kBlack});
  canvas_.Fill(platform::Rect{0, 0, corner.x + 1, corner.y + 1});
  canvas_.SetTextColour(print_ ? kBlack : kCyan);
  canvas_.SetTextGround({});
  DrawSpans();
  if (state_.display.auxiliaryLines != 0) DrawAuxSpans();

  canvas_.SetPen({platform::Pen::DashDotDot, 1, print_ ? kPaperGrid : kCyan});
  SetPlainFont(Direction::Level);
  canvas_.SetTextGround(print_ ? kWhite : kBlack);
  for (int line = 0; line <= building.x.spans; ++line) {
    const int x = At({ToMm(building.x.line[line]), 0}).x;
    canvas_.Line({x, metrics_.top}, {x, corner.y - cell / 2});
    canvas_.Text({x - cell / 2, corner.y - 3 * cell}, building.x.name[line].view());
  }
  for (int line = 0; line <= building.y.spans; ++line) {
    const int y = At({0, ToMm(building.y.line[line])}).y;
    canvas_.Line({metrics_.left, y}, {corner.x, y});
    canvas_.Text({metrics_.left, y - cell}, building.y.name[line].view());
  }
  canvas_.SetTextGround({});
  if (state_.display.auxiliaryLines != 0) DrawAuxLines();
}

void PlanDrawing::DrawSpans() {
  const KeyPlan& building = state_.keyPlan;
  const int cell = metrics_.cell, bottom = static_cast<int>(metrics_.height * metrics_.scale) + metrics_.top - (print_ ? 4 : 2) * cell;
  SetPlainFont(Direction::Level);
  for (int span = 0; span < building.x.spans; ++span) {
    const Mm from = ToMm(building.x.line[span]), to = ToMm(building.x.line[span + 1]);
    const std::string text = Thousands(to - from);
    const int a = At({from, 0}).x, b = At({to, 0}).x, name = Width(std::string(building.x.name[span].view()));
    if (name + Width(text) < b - a) canvas_.Text({a + std::max((b - a - Width(text)) / 2, name), bottom}, text);
  }
  SetPlainFont(Direction::Upward);
  for (int span = 0; span < building.y.spans; ++span) {
    const Mm from = ToMm(building.y.line[span]), to = ToMm(building.y.line[span + 1]);
    const std::string text = Thousands(to - from);
    const int a = At({0, from}).y, b = At({0, to}).y;
    if (Width(text) + 4 * cell < a - b) canvas_.Text({metrics_.left, a - (a - b - Width(text)) / 2}, text);
  }
}

void PlanDrawing::DrawAuxSpans() {
  const int cell = metrics_.cell, bottom = static_cast<int>(metrics_.height * metrics_.scale) + metrics_.top - (print_ ? 4 : 2) * cell;
  const auto between = [&](const std::vector<Mark>& marks, auto write) {
    for (std::size_t i = 1; i < marks.size(); ++i) {
      if (marks[i - 1].auxiliary || marks[i].auxiliary) write(marks[i - 1].at, marks[i].at);
    }
  };
  SetPlainFont(Direction::Upward);  // a narrow gap has room for it
  between(MarksOn(state_.keyPlan.x, state_.AuxLines(), AuxLineTable::kAtX), [&](Mm from, Mm to) {
    const int a = At({from, 0}).x, b = At({to, 0}).x;
    if (2 * cell < b - a) canvas_.Text({a + (b - a - 2 * cell) / 2, bottom}, Thousands(to - from));
  });
  SetPlainFont(Direction::Level);
  between(MarksOn(state_.keyPlan.y, state_.AuxLines(), AuxLineTable::kAtY), [&](Mm from, Mm to) {
    const int a = At({0, from}).y, b = At({0, to}).y;
    if (2 * cell < a - b) canvas_.Text({metrics_.left + 2 * cell, a - (a - b + 2 * cell) / 2}, Thousands(to - from));
  });
}

void PlanDrawing::DrawAuxLines() {
  const Place corner{static_cast<int>(metrics_.width * metrics_.scale) + metrics_.left,
                     static_cast<int>(metrics_.height * metrics_.scale) + metrics_.top};
  canvas_.SetPen({platform::Pen::Dot, 1, print_ ? kBlack : kGrey});
  const AuxLineTable& lines = state_.AuxLines();
  for (int line = 0; line < 300; ++line) {
    const Place at = At({lines.coordinate[line], lines.coordinate[line]});
    if (lines.kind[line] == AuxLineTable::kAtX) canvas_.Line({at.x, metrics_.top}, {at.x, corner.y - 4 * (metrics_.cell + 2)});
    if (lines.kind[line] == AuxLineTable::kAtY) canvas_.Line({metrics_.left + 2 * metrics_.cell, at.y}, {corner.x, at.y});
  }
}

}  // namespace plan
