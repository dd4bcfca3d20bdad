// The framing plan of a storey: one drawing for the screen and for paper
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "plan/engine/bodies.h"
#include "plan/model/plan_state.h"
#include "plan/model/print_choice.h"
#include "platform/canvas.h"

namespace plan {

struct SheetMetrics {         // the plan is laid out in the pixels of its window, then taken to the dots of the sheet
  int width = 0, height = 0;  // of the window
  double scale = 1;
  int left = 0, top = 0;  // margins in dots
  int cell = 6;           // width of a character in dots
};

// The take-off's formulas of a member, by its number in the detail list
using Formulas = std::function<std::vector<std::string>(MemberKind kind, int sequence)>;

class PlanDrawing {
 public:
  PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics);  // on the screen
  PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics, const PrintChoice& print, Formulas formulas);

  void Draw();  // grid and members, one kind over the other
  void DrawGrid();
  void DrawMembers();
  void DrawPickedPoints();
  void Highlight(MemberKind kind, int slot);  // the member under the marker

 private:
  using Place = platform::Point;  // in dots
  enum class Direction { Level, Upward };
  struct Label {
    std::string name;
    Place at, concrete, number;
    Direction direction = Direction::Level;
  };
  struct Curve {  // an arc over its chord
    Point centre;
    Mm radius, rise;
    Segment chord;
    Point Middle() const;
  };

  Place At(Point plan) const;
  int Dots(Mm length) const;
  bool Chosen(MemberKind kind) const { return print_ && print_->mode == PrintChoice::DetailNumbers && print_->kinds[Index(kind)]; }
  bool Formwork() const { return state_.Shows(Item::Formwork); }
  bool Named(MemberKind kind) const;
  static std::size_t Index(MemberKind kind) { return static_cast<std::size_t>(kind) - 1; }

  void SetOutlinePen(MemberKind kind, bool dummy, platform::Colour onScreen);
  void SetLabelFont(Direction direction);
  void SetPlainFont(Direction direction);
  void Trace(std::span<const Point> corners);
  void Trace(const Box& box) { Trace(CornersOf(box)); }
  void Arc(const Curve& curve, Mm beside = 0);
  Place Moved(Place at, int right, int down) const { return {at.x + right * metrics_.cell, at.y + down * metrics_.cell}; }  // by cells
  int Width(const std::string& text) const { return static_cast<int>(text.size()) * metrics_.cell; }
  void Write(MemberKind kind, const MemberIndexEntry& detail, int concreteKind, bool dummy, const Label& label);
  std::string LevelText(MemberKind kind, Mm level, Mm current) const;

  void DrawSpans();
  void DrawAuxSpans();
  void DrawAuxLines();
  void DrawColumn(const Column& column);
  void DrawIsolatedFooting(const IsolatedFooting& footing);
  void DrawContinuousFooting(const ContinuousFooting& footing);
  template <class Row, class Act>
  void DrawByLevel(const MemberTable<Row>& members, KindMask kind, Act draw) const {  // those of other levels first
    const Mm current = state_.currentLevel;
    const bool labelled = !(state_.display.plainOffLevel & kind);
    const auto each = [&](auto wanted, bool withLabel) {
      for (const Row& member : members.Used()) {
        if (SectionWord(member) != 0 && wanted(ToMm(member.level))) draw(member, withLabel);
      }
    };
    each([&](Mm level) { return level < current; }, labelled);
    each([&](Mm level) { return level > current; }, labelled);
    each([&](Mm level) { return level == current; }, true);
  }
  void DrawBeam(const Beam& beam, bool labelled);
  void DrawJoints(const Beam& beam, Segment centreLine);
  void DrawSlab(const Slab& slab, bool labelled);
  std::vector<Point> NotchedRectangle(Box slab) const;
  void DrawWall(const Wall& wall);
  void DrawOpenings(const Wall& wall, const Outline& body);
  void DrawSlits(const Wall& wall, Segment line, Point middle);
  void Disc(Place topLeft);  // marks on paper
  void Draw(MemberKind kind);

  platform::Canvas& canvas_;
  const PlanState& state_;
  const SheetMetrics metrics_;
  const PrintChoice* print_ = nullptr;
  const Formulas formulas_;
  std::vector<Box> columns_;  // into which the corners of slabs reach
};

}  // namespace plan
