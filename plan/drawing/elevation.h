// The elevation of a wall line: what stands on it, the panels between, and the openings of its walls
#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "plan/model/plan_state.h"
#include "platform/canvas.h"

namespace plan {

struct OpeningItem {      // an opening of the wall that is edited; lengths in mm
  bool mirrored = false;  // its fitting opens to the other side
  int fitting = 0;
  OpeningShape shape = OpeningShape::Rectangle;
  Mm width[3] = {}, height[3] = {};  // whole, and of the further parts of stepped fittings
  Mm x = 0, y = 0;                   // from the wall's start and bottom
  Mm spaceRight = 0, spaceAbove = 0;
};
std::optional<OpeningItem> OpeningOf(const PlanState& state, const WallEditRecord& wall, int opening);
enum class Nudge { Left, Up, Right, Down };                                    // on the screen
Point NudgeOpening(OpeningItem& item, Nudge way, Mm most, bool mirroredLine);  // how far it went, at most to the wall's edge

class ElevationDrawing {
 public:
  static constexpr int kWidth = 1001, kHeight = 335;  // pixels, before the scale of the canvas
  struct Sheet {                                      // it is laid out in pixels, then taken to the dots of the sheet
    double scale = 1;                                 // dots per pixel
    int margin = 0;                                   // left and top, in dots
    int cell = 6;                                     // width of a character in dots
  };
  ElevationDrawing(platform::Canvas& canvas, const PlanState& state);               // on the screen
  ElevationDrawing(platform::Canvas& canvas, const PlanState& state, Sheet sheet);  // black on white, without the panels

  void Draw();                                // all but the openings of the wall that is edited
  void DrawPanels(std::size_t selected = 0);  // their numbers; one alone is highlighted
  void DrawOpening(const WallEditRecord& wall, const OpeningItem& item, bool highlighted = false);

 private:
  struct Look;  // pens and colours
  static const Look kOnScreen, kOnPaper;
  ElevationDrawing(platform::Canvas& canvas, const PlanState& state, Sheet sheet, const Look& look);
  bool OnPaper() const;

  int Pixels(double length) const;
  int X(Mm along) const;                                         // of a place on the line
  int Y(Mm height) const;                                        // above the datum of the section
  platform::Point At(int x, int y) const;                        // of a pixel
  platform::Rect Between(int x1, int y1, int x2, int y2) const;  // both included
  bool Fits(std::string_view name, int pixels) const;
  void Line(int x1, int y1, int x2, int y2) { canvas_.Line(At(x1, y1), At(x2, y2)); }
  void Frame(int x1, int y1, int x2, int y2);
  void Hatched(int x1, int y1, int x2, int y2, platform::Colour colour);
  void Label(int x, int y, std::string_view text, platform::Colour colour);

  void DrawColumn(const LineSection::Break& column, Mm from);
  std::optional<Segment> ReachOf(const Wall& wall, Crossing kind) const;
  void DrawWall(const Wall& wall, Crossing kind);
  void DrawBond(int x1, int top, int x2, int bottom);
  void DrawItem(const LineSection::Item& item);
  void DrawBeam(const StoreyTables& storey, const LineSection::Item& item, Mm floor);
  void DrawSlab(const StoreyTables& storey, const LineSection::Item& item, Mm floor);
  void DrawGridMarks();

  platform::Canvas& canvas_;
  const PlanState& state_;
  const LineSection& section_;
  const Sheet sheet_;
  const Look& look_;
  double scale_ = 1;                       // pixels per mm
  std::vector<std::pair<int, int>> cuts_;  // pixels that the walls across the line take
};

}  // namespace plan
