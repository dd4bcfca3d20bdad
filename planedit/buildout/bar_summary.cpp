#include "planedit/buildout/bar_summary.h"

#include "common/buildout/beam_buildout_bars.h"
#include "common/buildout/buildout_bars.h"
#include "common/core/number.h"
#include "common/rules/splices.h"

namespace plan {
namespace {

using namespace takeoff;

void NameZones(const BeamBuildout& beam, const EstimationSpec& spec, BarSummary& summary) {
  const auto byWhatItMeets = [&](std::size_t end) { return beam.end[end].goesOn ? "内端" : "外端"; };
  summary.marks = {"L/4", "L/4"};
  switch (beam.sizes.arrangement) {
    case BeamArrangement::EndsAndCentre: summary.zones = {"端部", "中央部", "端部"}; return;
    case BeamArrangement::OuterCentreInner: summary.zones = {byWhatItMeets(0), "中央部", byWhatItMeets(1)}; return;
    case BeamArrangement::LeftCentreRight: summary.zones = {"左端", "中央部", "右端"}; return;
    case BeamArrangement::TipAndRoot:
      summary.zones = {"先端", "", "元端"};
      summary.marks = {Format("L/%d", int{spec.cantilever.rootLength}), ""};
      return;
    case BeamArrangement::Uniform: summary.zones = {"", "全面共通", ""}; [[fallthrough]];
    default: summary.marks = {};
  }
}

std::string MainBarsText(const BeamBuildout& beam, const EstimationSpec& spec) {
  if (beam.mainBar == 0) return "";
  const int diameter = MainBarsOf(beam, spec).diameter;
  const double splices = CountGeneralSplices(spec, diameter, beam.length);
  const std::string text = Format("主筋: D%d  定着: %d  ", diameter, BuildoutAnchorageLength(spec, diameter, beam.strength));
  if (IsWelded(spec, WeldLimit::Beams, 0, diameter)) return text + (splices != 0 ? Format("圧接: %5.1f", splices) : "圧接: 無し");
  const Mm lap = TotalLap(splices, BuildoutLapLength(spec, diameter, beam.strength), LapRounding::Cut);
  return text + (splices != 0 ? Format("継手: %d", lap) : "継手: 無し");
}

}  // namespace

BarSummary SummaryOf(const BeamBuildout& beam, const EstimationSpec& spec) {
  BarSummary summary;
  summary.length = beam.Length() == beam.length ? Format("L=%d mm", beam.length) : Format("L=%d(/%d) mm", beam.Length(), beam.length);
  NameZones(beam, spec, summary);
  summary.mainBars = MainBarsText(beam, spec);
  if (beam.webBar != 0) summary.webBars = Format("腹筋: %d-D%d", beam.webBars, beam.webBar);
  if (beam.ties.count != 0) summary.ties = Format("巾止め筋: %d-D%d @%d", beam.ties.count, beam.ties.diameter, beam.ties.pitch);

  const StirrupZones zones = BeamStirrupZones(beam, spec);
  for (std::size_t i = 0; i < zones.size(); ++i) {
    const auto& [bars, length, count] = zones[i];
    if (bars.pitch == 0) continue;  // the section has no such zone
    summary.stirrups[i] = {length != 0 ? Format("D%d @%d", bars.diameter, bars.pitch) : "D   @", Format("%4d mm", length),
                           Format("%d 本", length != 0 ? count : 0),
                           Format("L2=%d mm", BuildoutAnchorageLength(spec, bars.diameter, beam.strength))};
  }
  return summary;
}

}  // namespace plan
