// The cells of a build-out line: what each holds, and how the line reads on the screen
#pragma once
#include <span>
#include <string>

#include "common/buildout/buildout_line.h"
#include "common/records/spec.h"
#include "plan/model/members.h"

namespace plan {

enum class LinePage { Concrete, Bars };

namespace cell {
enum Id : int {  // also the numbers of their edits
  kNone = 0,
  kKind = 201,
  kWidth = 211,
  kHeight,
  kLength,
  kPlaces,
  kConcrete,
  kVolume,
  kFormworkWidth,
  kFormworkLength,
  kFormworkPlaces,
  kFormwork,
  kArea,
  kBarKind = 240,
  kDiameter = 242,
  kBarLength,
  kAnchorage,
  kExtra,
  kLap,
  kPerBar,
  kBars,
  kTotal,
  kWelds,
  kName = 260,
  kComment = 301,
  kBarPlaces = 1248
};
}  // namespace cell

struct NumberCell {
  cell::Id id;
  int width, decimals;
  double least, most;
};
std::span<const NumberCell> CellsOf(LinePage page);  // from left to right, as Enter goes
const NumberCell* FindCell(int id);                  // none: it holds a text

double ValueOf(const BuildoutLineRecord& line, cell::Id id);         // of the diameter: its size index
void SetValue(BuildoutLineRecord& line, cell::Id id, double value);  // as it is shown; it lies within the range of its cell

int DiameterOfIndex(const EstimationSpec& spec, int size);                                      // also of high-strength bars; 0: none
std::string CellText(const BuildoutLineRecord& line, cell::Id id, const EstimationSpec& spec);  // empty for 0
const char* BarKindName(MemberKind member, int barKind);                                        // nullptr: not in such a member

const char* HeaderOf(LinePage page);
std::string RowText(const BuildoutLineRecord& line, int number, LinePage page, MemberKind member, const EstimationSpec& spec);

}  // namespace plan
