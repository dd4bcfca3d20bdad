// What the member dialogs of the plan editor share: keys, colours, where they stand and how they end
#pragma once
#include "planedit/dialogs/plan_window.h"
#include "ui/field_dialog.h"
#include "ui/messages.h"

using ui::kEnter, ui::kF10;
enum : int { kCancelButton = 2, kOtherSide = 104, kEscape = 112, kHelpButton = 130 };
enum : int { kUp = 115, kDown = 116 };  // of IDA_ACCEL_5

extern const std::span<const ui::KeyCommand> IDA_ACCEL_5, IDA_ACCEL_7, IDA_ACCEL_8, IDA_ACCEL_18, IDA_ACCEL_MV;

inline constexpr ui::Colour kBlack = {}, kWhite = {255, 255, 255}, kLightGrey = {192, 192, 192}, kGrey = {128, 128, 128},
                            kYellow = {255, 255, 0}, kRed = {255, 0, 0}, kBlue = {0, 0, 255}, kNavy = {0, 0, 128}, kCyan = {0, 255, 255},
                            kMagenta = {255, 0, 255};

class PlanDialog : public ui::FieldDialog {
 public:
  // `rules.report` is the answer when it is cancelled
  PlanDialog(ui::Dialog& owner, PlanWindow& plan, const ui::Layout& layout, std::span<const ui::KeyCommand> keys, const ui::Rules& rules,
             platform::Shape shape = platform::Shape::Dialog);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvEntered(int id) override;  // Enter in the last field confirms all
  void EvSetFocus(int) override {}  // the guide line has the hints
  void EvKillFocus(int id) override;
  void Report() override;
  bool RefuseOverflow(int firstField);  // the focus goes there
  int PutBackTyped();                   // into the field that was left for a click on OK, and the focus; 0: nothing was typed there

  PlanWindow& plan_;
  plan::PlanState& state_;
  ui::Message answer_;

 private:
  const bool sent_;
  std::pair<int, std::string> left_;  // the field that had the focus last, with a text that was not confirmed
};

bool FitsWord(std::string_view text);  // a length that 16 bits hold

// What may have a digit too many: the estimator is asked. False: it has
bool IsMeant(const ui::Dialog& dialog, const std::string& unlikely);
bool IsMeantLevel(const ui::Dialog& dialog, const plan::PlanState& state, const char* what, plan::Mm level);  // or height
bool IsMeantBuildout(const ui::Dialog& dialog, plan::Mm thickness);

// At the right or left edge of the plan, on its bottom
enum class Side { Left, Right };
void PutAtEdge(ui::Dialog& dialog, const PlanWindow& plan, Side side);
void MoveToOtherSide(ui::Dialog& dialog, const PlanWindow& plan);

enum class Arrow { Up, Down, Left, Right, UpLeft, UpRight, DownLeft, DownRight };
void DrawArrow(ui::Canvas& canvas, Arrow arrow, bool pressed, int size = 21);  // the face of a drawn button
void DrawLines(ui::Canvas& canvas, std::initializer_list<std::pair<ui::Point, ui::Point>> lines);
