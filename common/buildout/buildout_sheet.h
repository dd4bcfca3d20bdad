// The lines of one member's build-out: concrete cast beyond its section, its formwork and its bars. A line's concrete and
// formwork, and its bars, are counted on their own: the first bars stand beside the first concrete.
#pragma once
#include <array>
#include <string_view>

#include "common/bars/bars.h"
#include "common/buildout/buildout_line.h"
#include "common/records/spec.h"

namespace takeoff {

struct BuildoutSheet {
  std::array<BuildoutLineRecord, kBlockLines> lines{};
  int concreteLines = 0, barLines = 0;
  BuildoutLineRecord& AddConcreteLine();
  BuildoutLineRecord& AddBarLine();
  void AddComment(std::string_view text);  // below both

 private:
  BuildoutLineRecord beyond_{};  // a sheet that is full loses what comes
};

// Quantities without a sign. What is taken off is cut to hundredths, everything else rounded.
double LineVolume(Mm width, Mm height, Mm length, int places);
double LineArea(Mm width, Mm length, int places);
double BarTotal(double metresOfOne, int bars, int places);  // with the sign of the places
void SetConcrete(BuildoutLineRecord& line, Mm width, Mm height, Mm length, int places, int kind);
void SetFormwork(BuildoutLineRecord& line, Mm width, Mm length, int places, int kind);

struct BuildoutBar {
  int kind = 0;  // SupplementaryBarKind or SlabBarKind
  int diameter = 0;
  Mm length = 0, anchorage1 = 0, anchorage2 = 0, lap = 0;
  int bars = 0;
  double weldsPerBar = 0;
  int places = 1;  // negative: taken off
};
void AddBuildoutBar(BuildoutSheet& sheet, const BuildoutBar& bar, const EstimationSpec& spec, WeldLimit of);  // none without bars

void KeepMaterials(BuildoutSheet& sheet, bool concrete, bool formwork, bool bars);  // lines without any become blank

}  // namespace takeoff
