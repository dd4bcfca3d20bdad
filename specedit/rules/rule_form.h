// A rule dialog as tables: which field stands in which row, which word of the estimation specification it edits, what it takes
#pragma once
#include <deque>
#include <optional>
#include <variant>

#include "common/records/spec_rules.h"
#include "specedit/rules/figures.h"
#include "specedit/session/dialog.h"

namespace specedit {

struct LengthField {  // an edit between two unit labels; Up and Down choose how the length is given
  enum Kind {
    kPlain,
    kAdded,  // a word of 0 opens in millimetres
    kExtra   // it may be the effective depth of the beam
  };
  int id;
  LengthSpec* rule;
  Kind kind = kPlain;
};

struct Takes {  // what a field of whole numbers accepts, and how it shows them
  enum Zero { kZeroShown, kZeroEmpty };
  const char* hint;
  int digits;
  const char* format;
  int lowest, highest;
  Zero zero = kZeroShown;
  bool diameter = false;  // only a bar of the first group
};
constexpr Takes Choice(int highest, const char* hint) { return {hint, 1, "%d", 0, highest}; }
constexpr Takes Millimetres(const char* hint, Takes::Zero zero = Takes::kZeroShown) { return {hint, 4, "%4d", 0, 9999, zero}; }

inline constexpr const char *kDiameterHint = "※　鉄筋の径を入力して下さい。", *kPitchHint = "※　鉄筋のピッチを入力して下さい。";
inline constexpr Takes kStartInColumn = Choice(rule::kFromThreeQuarters, "※　定着をどこの位置から取るか番号で指定して下さい。");
inline constexpr Takes kPassThrough = Choice(rule::kNumberAnchored, "※　上端筋の引き通し制限を番号で指定入力して下さい。");
inline constexpr Takes kBarCount = {"※　鉄筋の本数を入力して下さい。", 2, "%2d", 0, 99, Takes::kZeroEmpty};
inline constexpr Takes kDiameter = {kDiameterHint, 2, "%2d", 1, 99, Takes::kZeroShown, true};
inline constexpr Takes kPitch = {kPitchHint, 4, "%4d", 1, 9999};
constexpr Takes AnchoredBars(const char* hint) { return {hint, 2, "%2d", 1, 99, Takes::kZeroEmpty}; }

struct NumberField {
  enum Part { kWholeWord, kCode, kCount };  // the last two: of a CodedCount
  int id;
  I32* word;  // none: the dialog itself shows and stores it
  Takes takes;
  Part part = kWholeWord;
};

enum : int { kHeading = 100, kGreyBox = 199, kRowLabel = 200, kWhiteBox = 299, kSign = 300 };
using RuleCell = std::variant<LengthField, NumberField, ui::Control>;  // a control: placed from the corner of its cell
ui::Control Sign(const char* text, int id = kSign);                    // a text between fields
ui::Control Indent(int width);
inline constexpr int kDigitWidth = 10, kLengthWidth = 28, kRowHeight = 11;

struct RuleRow {
  enum Below { kNothing, kLine };
  int number;  // 0: none
  const char* name;
  std::vector<RuleCell> cells;  // from left to right
  Below below = kNothing;
};

struct RuleTable {
  ui::Point at;
  int nameWidth, cellsWidth;
  const char *nameHeading, *cellsHeading;  // none: the rows begin at once
  std::vector<RuleRow> rows;
};

struct UnitLabels {  // their ids, counted from that of the edit
  ui::Ids edits;
  int left, right;
};

struct Gate {  // a number that switches other fields on, or empties them and switches them off
  int id;
  ui::Ids fields;
  bool (*opens)(int value);
  const char* closedText = "";
};
constexpr bool NotZero(int value) { return value != 0; }
constexpr bool NamesANumber(int code) { return code == rule::kNumberAnchored; }

struct Refusal {
  ui::Ids fields;
  bool beeps;
  const char* text = kInputError;  // none: no box
};

struct FieldSketch {  // a part of the figure that follows a field of 0 or 1
  int field;
  Figure (*figure)(bool set);
};

struct FieldLegend {
  ui::Ids fields;
  Figure figure;
};

inline constexpr const char *kHintWithStart = "※ 【F1】入　力　　【F10】確  定    【ESC】取り消し",
                            *kDetailingHint = "【F･10】確  定    【ESC】取り消し";

struct RuleForm {
  enum F1Key { kNoF1, kStartsOnce, kStarts, kOwnF1 };  // starts: its button has the focus first and leads to the first field
  const char* caption;
  int width, height;
  ui::Message report;
  std::vector<RuleTable> tables;  // Enter and Tab go through their fields in this order
  std::vector<UnitLabels> units = {};
  std::vector<ui::Control> controls = {};  // beside the tables
  std::vector<ui::Tint> tints = {};
  Figure figure;
  std::optional<FieldSketch> sketch = {};
  std::vector<FieldLegend> legends = {};
  std::vector<Gate> gates = {};
  std::vector<ui::Move> moves = {};  // Enter only where it leaves the order of the tables
  std::vector<ui::Hint> hints = {};
  std::vector<Refusal> refusals = {};  // the first that fits; else a beep and kInputError
  Refusal wrongMode = {ui::kAnything, true, "入力モードが異常です！"};
  const char* restingHint = kRestingHint;
  F1Key f1 = kNoF1;
  const char* f1Caption = "";
};

class RuleLayout {  // the controls and fields that a form stands for
 public:
  explicit RuleLayout(RuleForm given);
  ui::Layout Layout() const { return {form.caption, form.width, form.height, controls_, tints_, kLightYellow}; }
  ui::Rules Rules() const;
  UnitLabels UnitsOf(int edit) const;  // with the ids themselves

  const RuleForm form;
  std::vector<LengthField> lengths;
  std::vector<NumberField> numbers;

 private:
  void Place(const RuleTable& table);
  int Place(const LengthField& field, ui::Point at);  // answers its width, as the next two
  int Place(const NumberField& field, ui::Point at);
  int Place(ui::Control control, ui::Point at);
  void PlaceLabel(int id, const char* text, ui::Point at);

  std::vector<ui::Control> controls_;
  std::vector<ui::Tint> tints_;
  std::deque<std::string> rowNumbers_;  // the controls point into them
};

}  // namespace specedit
