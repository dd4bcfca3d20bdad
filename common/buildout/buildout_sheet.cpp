#include "common/buildout/buildout_sheet.h"

#include <cmath>
#include <cstdlib>

#include "common/rules/lengths.h"

namespace takeoff {
namespace {

constexpr double kHalf = 0.50000000001;
double Decimal(double x, double parts) { return std::round(x * parts) / parts; }  // the nearest number to its text

double Quantity(double whole, int places) {
  const double hundredths = whole * std::abs(places) * 100;
  return std::floor(hundredths + (places < 0 ? 1e-9 : kHalf)) / 100;
}

BuildoutLineRecord& Next(BuildoutSheet& sheet, int& used, BuildoutLineRecord& beyond) {
  if (used >= static_cast<int>(sheet.lines.size())) return beyond = {};
  BuildoutLineRecord& line = sheet.lines[static_cast<std::size_t>(used++)];
  line.kind = kDetailLine;
  return line;
}

}  // namespace

BuildoutLineRecord& BuildoutSheet::AddConcreteLine() { return Next(*this, concreteLines, beyond_); }
BuildoutLineRecord& BuildoutSheet::AddBarLine() { return Next(*this, barLines, beyond_); }

void BuildoutSheet::AddComment(std::string_view text) {
  concreteLines = barLines = std::max(concreteLines, barLines);
  BuildoutLineRecord& line = AddConcreteLine();
  barLines = concreteLines;
  line.kind = kCommentLine;
  SetComment(line, text);
}

double LineVolume(Mm width, Mm height, Mm length, int places) { return Quantity(width * 0.001 * height * 0.001 * length * 0.001, places); }
double LineArea(Mm width, Mm length, int places) { return Quantity(width * 0.001 * length * 0.001, places); }
double BarTotal(double metresOfOne, int bars, int places) { return std::floor(metresOfOne * bars * places * 100 + kHalf) / 100; }

void SetConcrete(BuildoutLineRecord& line, Mm width, Mm height, Mm length, int places, int kind) {
  line.concreteWidth = width;
  line.concreteHeight = height;
  line.concreteLength = length;
  line.concretePlaces = places;
  line.concreteKind = kind;
  line.concreteVolume = std::copysign(LineVolume(width, height, length, places), places);
}

void SetFormwork(BuildoutLineRecord& line, Mm width, Mm length, int places, int kind) {
  line.formworkWidth = width;
  line.formworkLength = length;
  line.formworkPlaces = places;
  line.formworkKind = kind;
  line.formworkArea = std::copysign(LineArea(width, length, places), places);
}

void AddBuildoutBar(BuildoutSheet& sheet, const BuildoutBar& bar, const EstimationSpec& spec, WeldLimit of) {
  if (bar.bars <= 0 || bar.diameter == 0) return;
  BuildoutLineRecord& line = sheet.AddBarLine();
  line.barKind = bar.kind;
  line.barSize = DiameterToSizeIndex(bar.diameter);
  line.barLength = bar.length;
  line.anchorage = bar.anchorage1;
  line.extraLength = bar.anchorage2;
  line.lap = bar.lap;
  const double one = (bar.length + bar.anchorage1 + bar.anchorage2 + bar.lap) / 1000.0;
  line.lengthPerBar = one;
  line.totalLength = BarTotal(one, bar.bars, bar.places);
  line.welds = IsWelded(spec, of, 0, bar.diameter) ? Decimal(bar.weldsPerBar * bar.bars * bar.places, 10) : 0;
  line.bars = static_cast<std::uint16_t>(std::min(bar.bars, 32767));
  line.places = static_cast<std::int16_t>(std::clamp(bar.places, -32768, 32767));
}

void KeepMaterials(BuildoutSheet& sheet, bool concrete, bool formwork, bool bars) {
  for (BuildoutLineRecord& line : sheet.lines) {
    if (line.kind != kDetailLine) continue;
    if (!concrete && line.concreteVolume != 0) {
      line.concreteWidth = line.concreteHeight = line.concreteLength = line.concreteVolume = 0.0;
      line.concretePlaces = line.concreteKind = 0;
    }
    if (!formwork && line.formworkArea != 0) {
      line.formworkWidth = line.formworkLength = line.formworkArea = 0.0;
      line.formworkPlaces = line.formworkKind = 0;
    }
    if (!bars && line.totalLength != 0) {
      line.barKind = line.barSize = 0;
      line.barLength = line.anchorage = line.extraLength = line.lap = line.lengthPerBar = line.totalLength = line.welds = 0.0;
      line.bars = 0;
    }
    if (line.concreteVolume == 0 && line.formworkArea == 0 && line.totalLength == 0) line = {};
  }
}

}  // namespace takeoff
