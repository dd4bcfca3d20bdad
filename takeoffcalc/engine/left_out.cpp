#include "takeoffcalc/engine/left_out.h"

#include <map>
#include <set>
#include <type_traits>

#include "common/bars/slab_section.h"
#include "common/core/number.h"
#include "common/members/members.h"
#include "common/rules/lengths.h"

namespace engine {

namespace {

using Options = TakeoffOptions;

// ---- the members that are to be taken off

constexpr const char* kNames[] = {  // behind Options::KindChoice
    "独立基礎", "連続基礎", "", "柱", "梁", "", "床板", "壁"};

template <class Section>
const Section* Find(const ProjectSnapshot& project, int number, int storey) {
  if constexpr (std::is_same_v<Section, BeamSectionRecord>)
    return project.BeamSection(number, storey);
  else
    return project.Section<Section>(number, storey);
}

template <class Member, class Section>
void ForEachOf(int kind, const ProjectSnapshot& project, const Options& chosen, const auto& act) {
  if (chosen.word[Options::KindChoice + kind] == 0) return;
  for (int storey = chosen.word[Options::FirstStorey]; storey <= chosen.word[Options::LastStorey]; ++storey)
    for (const Member& member : project.Block<Member>(storey).records)
      if (const int number = takeoff::SectionOf(member)) act(kind, storey, Find<Section>(project, number, storey));
}

void ForEachMember(const ProjectSnapshot& project, const Options& chosen, const auto& act) {  // act(kind, storey, section or nullptr)
  ForEachOf<IsolatedFootingPlacementRecord, IsolatedFootingSectionRecord>(Options::kPads, project, chosen, act);
  ForEachOf<ContinuousFootingPlacementRecord, ContinuousFootingSectionRecord>(Options::kStrips, project, chosen, act);
  ForEachOf<ColumnPlacementRecord, ColumnSectionRecord>(Options::kColumns, project, chosen, act);
  ForEachOf<BeamPlacementRecord, BeamSectionRecord>(Options::kBeams, project, chosen, act);
  ForEachOf<SlabPlacementRecord, SlabSectionRecord>(Options::kSlabs, project, chosen, act);
  ForEachOf<WallPlacementRecord, WallSectionRecord>(Options::kWalls, project, chosen, act);
}

// ---- the bars of a section

struct Bar {
  int diameter, group;  // groups 5 to 9: high-strength bars
  auto operator<=>(const Bar&) const = default;
};

class Bars {
 public:
  template <class Word>
  Bars& Add(const Word& word) {  // also a whole table
    if constexpr (std::is_array_v<Word>)
      for (const auto& each : word) Add(each);
    else if constexpr (requires { word.group; })
      Note(word.bars.Diameter(), word.group);
    else if constexpr (requires { word.First(); })
      Note(word.First()), Note(word.Second());
    else if constexpr (requires { word.Diameter(); })
      Note(word.Diameter());
    else if constexpr (requires { word.value; })
      Note(BarCount::Of(word.value).diameter);
    else
      Note(word);
    return *this;
  }
  auto begin() const { return all_.begin(); }
  auto end() const { return all_.end(); }

 private:
  void Note(int diameter, int group = 0) {
    constexpr int kMesh = 99;
    if (diameter != 0 && diameter != kMesh) all_.insert({diameter, group});
  }
  std::set<Bar> all_;
};

Bars BarsOf(const ColumnSectionRecord& column) { return Bars().Add(column.mainBars).Add(column.hoops); }
Bars BarsOf(const BeamSectionRecord& beam) {
  return Bars().Add(beam.mainBars).Add(beam.postcastMainBars).Add(beam.stirrups).Add(beam.webBars).Add(beam.ties);
}
Bars BarsOf(const IsolatedFootingSectionRecord& pad) { return Bars().Add(pad.bars).Add(pad.perimeterBars).Add(pad.verticalBarDiameter); }
Bars BarsOf(const ContinuousFootingSectionRecord& strip) {
  Bars bars;
  bars.Add(strip.transverseBars).Add(strip.haunchBars).Add(strip.barsAlong).Add(strip.secondBarsAlong);
  bars.Add(strip.diagonalDiameter).Add(strip.perimeterDiameter).Add(strip.verticalDiameter);
  return bars.Add(strip.stemMainBars).Add(strip.stemStirrups).Add(strip.stemFifthBars).Add(strip.stemTies);
}
Bars BarsOf(const WallSectionRecord& wall) {
  Bars bars;
  bars.Add(wall.verticalBars).Add(wall.horizontalBars).Add(wall.otherVerticalBars).Add(wall.otherHorizontalBars);
  bars.Add(wall.lintelHorizontalBars).Add(wall.lintelVerticalBars).Add(wall.cutBars).Add(wall.tieDiameter);
  return bars.Add(wall.openingVerticalBars).Add(wall.openingHorizontalBars).Add(wall.openingDiagonalBars);
}
Bars BarsOf(const SlabSectionRecord& slab) {
  using enum takeoff::SlabPart;
  Bars bars;
  for (const std::size_t set : {0, 1})
    for (const std::size_t along : {0, 1})
      for (const std::size_t layer : {0, 1})
        for (const takeoff::SlabPart part : {AtSupports, Centre, Edges}) {
          const takeoff::PitchedBars mesh = takeoff::BarsOf(slab, set, along, layer, part);
          bars.Add(mesh.first).Add(mesh.second);
        }
  if (slab.kindCode.Kind() == kCantileverSlab) {
    const CantileverSectionRecord cantilever = AsCantilever(slab);
    const CantileverSectionRecord::Bars& strip = cantilever.bars[0];
    bars.Add(strip.stripStirrups).Add(strip.stripBars).Add(strip.stripTies);
    for (const CantileverSectionRecord::Sizes& sizes : cantilever.sizes) bars.Add(sizes.tipBars);
  }
  return bars.Add(slab.supportEdgeBars).Add(slab.gridBarDiameter);
}

bool IsKnown(const Bar& bar, const EstimationSpec& spec) {
  constexpr int kGroups = EstimationSpec::kGroups;
  if (bar.group >= kGroups) return FindHighStrengthDiameterIndex(bar.diameter, bar.group - kGroups, spec) != 0;
  const bool wire = bar.diameter < Number(spec.diameter[bar.group][0].view());  // such ties are no bars that anybody tallies
  return wire || FindDiameterIndex(bar.diameter, bar.group, spec) != 0;
}

std::string NameOf(const Bar& bar, const EstimationSpec& spec) {
  constexpr int kGroups = EstimationSpec::kGroups;
  std::string name(bar.group < kGroups ? spec.mainBarSymbol[bar.group].view() : spec.hoopSymbol[bar.group % kGroups].view());
  if (name.empty()) name = "高強度せん断補強筋 ";  // their product was taken away, with its symbol
  return name + std::to_string(bar.diameter);
}

}  // namespace

std::string MembersWithoutSection(const ProjectSnapshot& project, const Options& chosen) {
  std::map<int, std::set<int>> storeys;
  ForEachMember(project, chosen, [&](int kind, int storey, const auto* section) {
    if (!section) storeys[kind].insert(storey);
  });
  std::string lines;
  for (const auto& [kind, lacking] : storeys) {
    lines += kNames[kind] + std::string(" :");
    for (const int storey : lacking) lines.append(" ").append(StoreyName(project.Plan(), storey));
    lines += "\n";
  }
  return lines;
}

std::string UnknownBars(const ProjectSnapshot& project, const Options& chosen) {
  constexpr std::size_t kMostLines = 15;
  if (chosen.word[Options::TakeBars] == 0) return {};
  std::set<const void*> seen;
  std::set<std::string> unknown;
  ForEachMember(project, chosen, [&](int, int, const auto* section) {
    if (!section || !seen.insert(section).second) return;
    for (const Bar& bar : BarsOf(*section))
      if (!IsKnown(bar, project.Spec()))
        unknown.insert(std::string(section->name.view()) + ": " + NameOf(bar, project.Spec()) + " は、積算仕様にない鉄筋です。\n");
  });
  std::string lines;
  std::size_t told = 0;
  for (const std::string& line : unknown)
    if (told++ < kMostLines) lines += line;
  return told <= kMostLines ? lines : lines + Format("他 %zu 件\n", told - kMostLines);
}

}  // namespace engine
