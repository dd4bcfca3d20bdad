#include "common/bars/bars.h"

#include <cmath>
#include <cstdlib>

#include "common/bars/bar_zones.h"
#include "common/rules/lengths.h"

namespace takeoff {
namespace {

double InMetres(double mm) {  // to tens of millimetres
  const double tens = std::floor((std::fabs(mm) + 5) / 10);
  return (mm < 0 ? -tens : tens) / 100;
}

int PairedPosition(int a, int b) {
  if (a == b) return a;
  constexpr struct {
    int start, end, both;
  } kPairs[] = {{kStartOpen, kEndOpen, kOpenEnds},
                {kStartAnchored, kEndAnchored, kAnchoredEnds},
                {kStartStep, kEndStep, kStepsAtEnds},
                {kMatShapes + kStartOpen, kMatShapes + kEndOpen, kMatOpenEnds},
                {kMatShapes + kStartAnchored, kMatShapes + kEndAnchored, kMatAnchoredEnds},
                {kMatShapes + kStartStep, kMatShapes + kEndStep, kMatStepsAtEnds}};
  for (const auto& pair : kPairs) {
    if ((a == pair.start && b == pair.end) || (a == pair.end && b == pair.start)) return pair.both;
  }
  return 0;
}

bool SameBars(const BarPart& a, const BarPart& b) {
  return a.code == b.code && a.members == b.members && a.length == b.length && a.end1 == b.end1 && a.end2 == b.end2 && a.lap == b.lap;
}

void Join(BarPart& into, const BarPart& bar) {
  into.perMember += bar.perMember;
  into.pieces += bar.pieces;
  into.welds += bar.welds;
  into.joints += bar.joints;
  into.plates += bar.plates;
  into.metres += bar.metres;
}

int Whole(double count) {  // 0.7 * 300 is 210
  return static_cast<int>(std::clamp(count + std::copysign(1e-6, count), -1e9, 1e9));
}

bool Merged(BarPart& into, const BarPart& bar, int stockFromSize) {
  if (!SameBars(into, bar) || into.nameCode != bar.nameCode) return false;
  const int position = PairedPosition(into.positionCode, bar.positionCode);
  if (position == 0 && into.positionCode != bar.positionCode) return false;
  Join(into, bar);
  into.positionCode = position;
  into.metres = BarMetres(into, StockRule::PerBar, stockFromSize);
  return true;
}

}  // namespace

int CountAtPitch(Mm length, Mm pitch, PitchRule rule) {
  if (pitch <= 0 || length < 0 || (rule.noneWithinOnePitch && pitch > length)) return 0;
  const std::int64_t rest = length % pitch;
  const bool further = rest > 0 && rest * 1000 >= std::int64_t{rule.leastRest} * pitch;
  return length / pitch + further + rule.extra;
}

double BarMetres(const BarPart& bar, StockRule rule, int stockFromSize) {
  const std::int64_t bars = std::int64_t{bar.members} * bar.perMember;
  const bool stock = rule != StockRule::Never && stockFromSize > 0 && bar.Size() >= stockFromSize && bars > 0;
  if (stock && rule == StockRule::PerBar) return RoundUpToHalf(bar.BarLength() * 0.001) * static_cast<double>(bars);
  const double total = InMetres(static_cast<double>(bar.BarLength()) * static_cast<double>(bars));
  return stock ? RoundUpToHalf(total) : total;
}

int StockFromSize(const TakeoffOptions& options) { return options.word[TakeoffOptions::StockLengths] % 100; }

bool IsWelded(const EstimationSpec& spec, WeldLimit of, int group, int diameter) {
  return diameter >= spec.weldFrom[std::clamp(group, 0, 4)][static_cast<int>(of)];
}

Mm TotalLap(double splices, Mm lap, LapRounding rounding) {
  const double total = splices * lap;
  switch (rounding) {
    case LapRounding::Cut: return Whole(total);
    case LapRounding::Nearest: return RoundHalfUp(total);
    case LapRounding::NearestTen: return RoundToTens(total);
    default: return Whole(std::min(total * 0.1 + 0.9, 0.1 * kFarthest)) * 10;  // a rest below 1 mm does not count
  }
}

void AddSplices(BarPart& bar, double splices, bool welded, Mm lap, LapRounding rounding) {
  if (welded) {
    bar.welds = Whole(2 * splices * bar.members * bar.perMember);
  } else {
    bar.lap = TotalLap(splices, lap, rounding);
  }
}

BarTurn LaidInTurn(int bars, OddBar odd) {
  const int half = bars / 2;
  return odd == OddBar::First ? BarTurn{bars - half, half} : BarTurn{half, bars - half};
}

void MergeBarRows(std::vector<BarPart>& bars, std::size_t from, int stockFromSize) {
  std::size_t end = std::min(from, bars.size());
  const std::size_t first = end;
  for (std::size_t i = end; i < bars.size(); ++i) {
    if (bars[i].Size() == 0) continue;
    std::size_t into = first;
    while (into < end && !Merged(bars[into], bars[i], stockFromSize)) ++into;
    if (into == end) bars[end++] = bars[i];
  }
  bars.resize(end);
}

void MergeTrailingBarRows(std::vector<BarPart>& bars) {
  while (bars.size() >= 2) {
    const BarPart& last = bars.back();
    BarPart& before = bars[bars.size() - 2];
    const bool alike = SameBars(before, last) && before.nameCode == last.nameCode && before.positionCode == last.positionCode &&
                       before.unequalWelds == last.unequalWelds;
    if (!alike) return;
    Join(before, last);
    bars.pop_back();
  }
}

}  // namespace takeoff
