// Rows of equal bars: how many, how long, how spliced
#pragma once
#include <cstddef>
#include <vector>

#include "common/bars/bar_names.h"
#include "common/geometry/rounding.h"
#include "common/records/bar_words.h"
#include "common/records/settings.h"
#include "common/records/spec.h"

namespace takeoff {

struct BarPart {                       // one row of the bar list
  int code = 0;                        // BarCode; kind 1 spiral, 2 welded hoop
  int members = 0;                     // negative: a deduction
  Mm length = 0, end1 = 0, end2 = 0;   // of one bar
  Mm lap = 0;                          // of all its splices
  int perMember = 0;                   // bars
  int nameCode = 0, positionCode = 0;  // BarName and BarPicture
  int pieces = 0;                      // of hoops made of several
  int welds = 0;                       // twice as many as there are: each belongs to two bars
  bool unequalWelds = false;           // bars of two sizes
  double metres = 0;
  int joints = 0, plates = 0;  // mechanical joints, anchor plates
  int Size() const { return BarCode::Of(code).size; }
  Mm BarLength() const { return length + end1 + end2 + lap; }
};

// Bars at a pitch. A rest of the length gets a further bar from a part of the pitch on.
struct PitchRule {
  int leastRest;                    // in thousandths of the pitch; 0: any rest
  int extra = 1;                    // the bar at the start
  bool noneWithinOnePitch = false;  // a length below the pitch stays empty
};
constexpr PitchRule kHoops{100}, kZoneBars{100, 1, true}, kStirrups{1, 0}, kWallBars{0, 1, true}, kWallSpaces{0, 0, true}, kBuildoutBars{0},
    kFootingUprights{500, 0};
int CountAtPitch(Mm length, Mm pitch, PitchRule rule);

// Metres of a row. Stock lengths: half metres, from a size on; for each bar, or for the row where short pieces are cut.
enum class StockRule { PerBar, OnTotal, Never };
double BarMetres(const BarPart& bar, StockRule rule, int stockFromSize);
int StockFromSize(const TakeoffOptions& options);  // 0: no stock lengths

// Splices are laps, or gas-pressure welds from a diameter on
enum class WeldLimit { General = EstimationSpec::kWeldedOthers, Columns, Beams, Slabs, Walls };
bool IsWelded(const EstimationSpec& spec, WeldLimit of, int group, int diameter);
enum class LapRounding { Cut, Nearest, NearestTen, UpToTen };
Mm TotalLap(double splices, Mm lap, LapRounding rounding);
void AddSplices(BarPart& bar, double splices, bool welded, Mm lap, LapRounding rounding);  // after its count and members

// Two diameters laid in turn: how many of each
struct BarTurn {
  int first, second;
};
enum class OddBar { First, Second };
BarTurn LaidInTurn(int bars, OddBar odd);

// Equal rows become one; rows without a size vanish. Bars of the zones at both ends of a member are alike: `kStartOpen` and
// `kEndOpen` become `kOpenEnds`, and so on.
void MergeBarRows(std::vector<BarPart>& bars, std::size_t from, int stockFromSize);
void MergeTrailingBarRows(std::vector<BarPart>& bars);  // the last rows, as far as they are alike

}  // namespace takeoff
