// The framing plan of a storey: one drawing for the screen and for paper
#pragma once
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "common/geometry/nearby.h"
#include "plan/drawing/labels.h"
#include "plan/bodies/bodies.h"
#include "plan/model/plan_state.h"
#include "plan/model/print_choice.h"
#include "platform/canvas.h"

namespace plan {

struct SheetMetrics {         // the plan is laid out in the pixels of its window, then taken to the dots of the sheet
  int width = 0, height = 0;  // of the window
  double scale = 1;
  int left = 0, top = 0;                                   // margins in dots
  int cell = 6;                                            // width of a character in dots
  int BoldCell() const { return cell + 2; }                // of titles and labels on paper
  static constexpr int kMoreAtRight = 10, kMoreBelow = 6;  // cells by which paper shows more than the window, for the labels there
  static constexpr int kGridNames = 11;                    // cells that these and the lengths take below that
  int FootOnPaper() const { return static_cast<int>(height * scale) + top + kMoreBelow * cell; }
};

// The take-off's formulas of a member, by its number in the detail list
using Formulas = std::function<std::vector<std::string>(MemberKind kind, int sequence)>;

class PlanDrawing {
 public:
  PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics);  // on the screen
  PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics, const PrintChoice& print, Formulas formulas);

  void Draw();  // grid and members, one kind over the other
  void DrawPickedPoints();
  void Highlight(MemberKind kind, int slot);  // the member under the marker

 private:
  using Place = platform::Point;  // in dots
  struct Curve {                  // an arc over its chord
    Point centre;
    Mm radius, rise;
    Segment chord;
    Point Middle() const;
  };

  Place At(Point plan) const;
  int Dots(Mm length) const;
  platform::Rect Window() const;  // on the sheet
  bool Numbered() const { return print_ && print_->mode == PrintChoice::DetailNumbers; }
  bool Marked(MemberKind kind) const { return print_ && print_->kinds[Index(kind)]; }  // in the options of the print
  bool Chosen(MemberKind kind) const { return Numbered() && Marked(kind); }            // to carry the detail numbers
  bool Nameless(MemberKind kind) const { return Numbered() && !Marked(kind); }         // so that those of the others stand out
  bool Formwork() const { return state_.Shows(Item::Formwork); }
  bool Named(MemberKind kind) const;
  static std::size_t Index(MemberKind kind) { return static_cast<std::size_t>(kind) - 1; }

  void SetOutlinePen(MemberKind kind, bool dummy, platform::Colour onScreen);
  int LabelCell() const { return print_ ? metrics_.BoldCell() : metrics_.cell; }
  Look LabelLook(Direction direction) const;
  void SetOpeningPen();
  void SetPlainFont(Direction direction);
  void Trace(std::span<const Point> corners);
  void Trace(const Box& box) { Trace(CornersOf(box)); }
  void Arc(const Curve& curve, Mm beside = 0);
  Place Moved(Place at, int right, int down) const { return {at.x + right * metrics_.cell, at.y + down * metrics_.cell}; }  // by cells
  int Width(std::string_view text) const { return static_cast<int>(text.size()) * metrics_.cell; }
  bool GivesWay() const { return print_ && !Formwork(); }  // a label; but formwork codes tell the sides by their places
  Labels LabelsOf(Member member, Direction direction, Texts* plan) const;
  Labels BeginLabels(Place member, Direction direction, int reach = 0) { return LabelsOf({member, reach}, direction, &texts_); }
  struct LineLabel {  // all that stands at one beam or wall
    MemberKind kind;
    Place middle;
    Mm length;
    Direction direction;
    std::function<void(Labels& labels, Place middle)> write;
    platform::Colour colour;
  };
  void WriteLineLabels();  // over all outlines
  Place FreePlace(const LineLabel& line) const;
  void WriteConcrete(Labels& labels, Place at, int concreteKind) const;
  std::string DetailNumber(MemberKind kind, const MemberIndexEntry& detail, bool dummy) const;
  void WriteDetail(Labels& labels, Place at, MemberKind kind, const MemberIndexEntry& detail, bool dummy, Mm length = 0,
                   std::optional<Place> formulasAt = {}) const;
  void WriteBesideArc(Labels& labels, Place middle, Segment chord, const std::string& outer, const std::string& inner) const;
  std::string LevelText(MemberKind kind, Mm level, Mm current) const;

  void DrawGrid();
  void LabelGrid();
  void DrawMembers();
  void DrawSpans();
  void DrawAuxSpans();
  void DrawAuxLines();
  void DrawColumn(const Column& column);
  void LabelColumn(const Column& column, std::string_view name, bool dummy);
  void LabelInclinedColumn(const Column& column, std::string_view name, bool dummy, Point lean);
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
  void LabelBeam(Labels& labels, const Beam& beam, const Outline& body, Place middle) const;
  void DrawJoints(const Beam& beam, Segment centreLine);
  void DrawSlab(const Slab& slab, bool labelled);
  std::vector<Point> NotchedRectangle(Box slab) const;
  void DrawWall(const Wall& wall);
  void LabelWall(Labels& labels, const Wall& wall, const Outline& body, Place middle) const;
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
  takeoff::Nearby<Box> nearColumns_;
  platform::Colour textColour_;
  std::vector<LineLabel> lineLabels_;
  Texts texts_;
  bool onLabelledBeams_ = false;  // the walls
};

}  // namespace plan
