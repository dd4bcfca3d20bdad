// Foundation beams, girders, cantilevers and small beams
#include <algorithm>
#include <cstddef>

#include "common/members/members.h"
#include "companions/section/form.h"

namespace {

using R = BeamSectionRecord;
using enum BeamArrangement;
constexpr Choice kArrangements[] = {{Uniform, "全断面"},
                                    {EndsAndCentre, "端部／中央"},
                                    {OuterCentreInner, "外端／中央／内端"},
                                    {TipAndRoot, "先端／元端"},
                                    {LeftCentreRight, "左端／中央／右端"}};
constexpr Choice kYesNo[] = {{0, "いいえ"}, {1, "はい"}};
constexpr int kCover = 40;

template <BeamArrangement Which>
bool Is(const SectionImage& section) {
  return section.As<R>().arrangement == Which;
}
int Columns(const SectionImage& section) {
  constexpr int kInUse[] = {1, 1, 2, 3, 2, 3};
  const BeamArrangement arrangement = section.As<R>().arrangement;
  return IsKnown(arrangement) ? kInUse[static_cast<int>(arrangement)] : 1;
}

constexpr Row Along(const char* label, Cell cell, bool needed = false) {  // a field for each place along the beam
  Row row = {label, {cell, cell, cell}};
  for (int p = 0; p < 3; ++p)
    for (int* word : {&row.cells[p].at, &row.cells[p].pitch, &row.cells[p].with})
      if (*word) *word += 4 * p;
  if (needed) row.needed = Always;
  return row;
}
constexpr std::size_t kOwn = offsetof(R, mainBars), kPostcast = offsetof(R, postcastMainBars);
enum Kind { kTop = 0, kBottom = 2 };  // each with a second diameter
constexpr Row MainBars(const char* label, std::size_t set, int layer, Kind kind) {
  const int first = (layer * 4 + kind) * 3;
  return Along(label, {.kind = Cell::Bars, .at = At(set, first), .with = At(set, first + 3), .hint = kMainBarsHint});
}
constexpr Row Stirrups(const char* label, int set) {
  return Along(label, {.kind = Cell::Hoops,
                       .at = At(offsetof(R, stirrups), 3 * set),
                       .pitch = At(offsetof(R, stirrupPitch), 3 * set),
                       .with = At(offsetof(R, stirrupPiece), 3 * set)});
}

constexpr Row kPlaces[] = {
    // one of them heads the fields
    // clang-format off
    {.label = "", .applies = Is<Uniform>,       .heads = {"全断面"}},
    {.label = "", .applies = Is<EndsAndCentre>, .heads = {"端部", "中央"}},
    {.label = "", .applies = Is<OuterCentreInner>, .heads = {"外端", "中央", "内端"}},
    {.label = "", .applies = Is<TipAndRoot>,    .heads = {"先端", "元端"}},
    {.label = "", .applies = Is<LeftCentreRight>,   .heads = {"左端", "中央", "右端"}},
    // clang-format on
};
const Row kRows[] = {
    // clang-format off
    {"断面の種類",   {{.kind = Cell::OneOf, .at = offsetof(R, arrangement), .choices = kArrangements}}},
    kPlaces[0], kPlaces[1], kPlaces[2], kPlaces[3], kPlaces[4],
    Along("幅",      {.kind = Cell::Millimetres, .at = offsetof(R, width)}, true),
    Along("せい",    {.kind = Cell::Millimetres, .at = offsetof(R, depth)}, true),
    MainBars("上端筋　１段", kOwn, 0, kTop),
    MainBars("　　　　２段", kOwn, 1, kTop),
    MainBars("　　　　３段", kOwn, 2, kTop),
    MainBars("下端筋　１段", kOwn, 0, kBottom),
    MainBars("　　　　２段", kOwn, 1, kBottom),
    MainBars("　　　　３段", kOwn, 2, kBottom),
    Stirrups("肋筋", 0),
    Along("　　１本の長さ", {.kind = Cell::PieceLength, .at = offsetof(R, stirrupPiece)}),
    Along("　　形状",       {.kind = Cell::HoopShape, .at = offsetof(R, stirrups), .most = 10}),
    Stirrups("副肋筋", 1),
    Along("　　１本の長さ", {.kind = Cell::PieceLength, .at = At(offsetof(R, stirrupPiece), 3)}),
    Along("腹筋",    {.kind = Cell::Bars, .at = offsetof(R, webBars)}),
    Along("幅止筋",  {.kind = Cell::Ties, .at = offsetof(R, ties), .pitch = offsetof(R, tiePitch), .plain = true}),
    {"集計区分",     {{.kind = Cell::TallyGroup, .at = offsetof(R, tallyGroup)}}},
    {"壁梁",         {{.kind = Cell::OneOf, .at = offsetof(R, precast), .choices = kYesNo, .ofAllStoreys = true}}},
    // clang-format on
};
const Row kDetails[] = {
    // clang-format off
    kPlaces[0], kPlaces[1], kPlaces[2], kPlaces[3], kPlaces[4],
    Along("副肋筋の形状", {.kind = Cell::HoopShape, .at = At(offsetof(R, stirrups), 3), .most = 10}),
    {"後打ち部"},
    MainBars("　上端筋　１段", kPostcast, 0, kTop),
    MainBars("　　　　　２段", kPostcast, 1, kTop),
    MainBars("　　　　　３段", kPostcast, 2, kTop),
    MainBars("　下端筋　１段", kPostcast, 0, kBottom),
    MainBars("　　　　　２段", kPostcast, 1, kBottom),
    MainBars("　　　　　３段", kPostcast, 2, kBottom),
    {"　集計区分", {{.kind = Cell::TallyGroup, .at = offsetof(R, postcastTallyGroup)}}},
    // clang-format on
};

template <class Word>
void Spread(Word (&words)[3], const int (&from)[3]) {  // to the places that have no field of their own
  const Word old[] = {words[0], words[1], words[2]};
  for (int p = 0; p < 3; ++p) words[p] = old[from[p]];
}

int StirrupLength(const SectionImage& section, int set, int p) {  // measured along the concrete
  const R& beam = section.As<R>();
  if (beam.stirrups[set][p].bars == 0) return 0;
  return set == 0 ? 2 * (beam.width[p] + beam.depth[p]) : int(beam.depth[p]);
}

void FollowEntry(SectionImage& now, const SectionImage& before) {
  R& beam = now.As<R>();
  Follow(beam.postcastTallyGroup, before.As<R>().tallyGroup, beam.tallyGroup);
  for (const std::size_t field : {offsetof(R, width), offsetof(R, depth), offsetof(R, webBars), offsetof(R, ties), offsetof(R, tiePitch)})
    for (int p = 1; p < 3; ++p) Follow(now.Word(At(field, p)), before.Word(At(field)), now.Word(At(field)));
  for (int set = 0; set < 2; ++set)
    for (int p = 0; p < 3; ++p) Follow(beam.stirrupPiece[set][p].length, StirrupLength(before, set, p), StirrupLength(now, set, p));

  constexpr int kFrom[][3] = {{0, 0, 0}, {0, 0, 0}, {0, 1, 0}, {0, 1, 2}, {0, 1, 1}, {0, 1, 2}};
  const auto& from = kFrom[IsKnown(beam.arrangement) ? static_cast<int>(BeamArrangement{beam.arrangement}) : 1];
  Spread(beam.width, from);
  Spread(beam.depth, from);
  for (auto* set : {&beam.mainBars, &beam.postcastMainBars})
    for (auto& layer : *set)
      for (auto& kind : layer) Spread(kind, from);
  for (int set = 0; set < 2; ++set) {
    Spread(beam.stirrups[set], from);
    Spread(beam.stirrupPiece[set], from);
    Spread(beam.stirrupPitch[set], from);
  }
  Spread(beam.webBars, from);
  Spread(beam.ties, from);
  Spread(beam.tiePitch, from);
}

Sketch DrawBeam(const SectionImage& section, int p) {
  constexpr int kLayer = 60;
  const R& beam = section.As<R>();
  const int width = beam.width[p], depth = beam.depth[p], inside = kCover + 25;
  Sketch sketch;
  if (width <= 0 || depth <= 0) return sketch;
  sketch.AddBox(0, 0, width, depth);
  if (beam.stirrups[0][p].bars) sketch.AddHoop(kCover, kCover, width - kCover, depth - kCover);
  for (int layer = 0; layer < 3; ++layer) {
    for (int kind = 0; kind < 4; kind += 2) {
      const CountedBars first = beam.mainBars[layer][kind][p].bars, second = beam.mainBars[layer][kind + 1][p].bars;
      const int in = inside + layer * kLayer;
      sketch.AddRow(first.Count() + second.Count(), std::max(first.Diameter(), second.Diameter()), inside, width - inside,
                    kind ? depth - in : in);
    }
  }
  const CountedBars web = beam.webBars[p].bars;
  const int rows = std::min(web.Count() / 2, 10);
  for (int i = 1; i <= rows; ++i) sketch.AddRow(2, web.Diameter(), inside, width - inside, depth * i / (rows + 1));
  sketch.measures = {{.from = 0, .to = width}, {.from = 0, .to = depth, .upright = true}};
  return sketch;
}

void BeginBeam(SectionImage& section, int tallyGroup) {
  R& beam = section.As<R>();
  beam.arrangement = Uniform;
  beam.tallyGroup = beam.postcastTallyGroup = tallyGroup;
}

std::vector<int> Taken(const SectionImage& section) {
  const takeoff::BeamSizes sizes = takeoff::SizesOf(section.As<R>());
  return {sizes.WidthInForce(), sizes.DepthInForce()};
}

Form FormWith(std::span<const Row> rows) { return {rows, kDetails, Taken, BeginBeam, FollowEntry, DrawBeam, Columns}; }

}  // namespace

const Form kBeamForm = FormWith(kRows);
const Form kFoundationBeamForm = FormWith(std::span(kRows).first(std::size(kRows) - 1));  // the last row: it is never a wall girder
