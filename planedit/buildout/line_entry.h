// The line that is being edited: what each of its cells takes, and what follows from it
#pragma once
#include "planedit/buildout/line_cells.h"
#include "planedit/buildout/quick_lines.h"

namespace plan {

struct Entered {              // what Enter on a cell leads to
  cell::Id next;              // the same cell: it was refused; none: the line is complete
  bool beep = false;          // alone, or before the box
  const char* box = nullptr;  // under the caption
  const char* caption = "Error !";
};

class LineEditBuffer {
 public:
  // `kind`: what the line shall become. `usual` follows the kinds that are entered.
  LineEditBuffer(const BuildoutLineRecord& line, int kind, LinePage page, UsualKinds& usual, const MemberFigures& member,
                 const EstimationSpec& spec);

  cell::Id FirstCell() const;
  const BuildoutLineRecord& Line() const { return line_; }
  std::string Text(cell::Id id) const;  // as it was confirmed
  Entered Enter(cell::Id id, std::string_view text);
  bool QuickLine(std::size_t face) { return FillQuickLine(member_, face, usual_, line_); }
  BuildoutLineRecord Committed() const;  // sizes without a quantity are dropped

 private:
  Entered EnterNumber(const NumberCell& cell, std::string_view text);
  Entered EnterBarKind(int kind);
  Entered EnterDiameter(std::string_view text);
  bool Set(cell::Id id, double value);                               // false: it does not fit
  bool WorkOutAfter(cell::Id id, const BuildoutLineRecord& before);  // false: a result does not fit
  double ProductOf(const BuildoutLineRecord& line, cell::Id quantity) const;
  bool LineRebarTotals();
  bool SetBarTotal(double perBar);
  bool SetWelds();
  cell::Id After(cell::Id id) const;

  BuildoutLineRecord line_{};
  const LinePage page_;
  UsualKinds& usual_;
  const MemberFigures member_;
  const EstimationSpec& spec_;
  double splicesPerBar_ = 0;  // of the bars that were proposed, now or when the line was made
};

MemberKind KindOf(const MemberFigures& member);
inline constexpr const char* kUnsoundSection = "断面データが異常です。";

}  // namespace plan
