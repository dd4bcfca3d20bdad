#include "takeoffcalc/wall/slits.h"

#include <cmath>

#include "common/records/packed_words.h"
#include "takeoffcalc/engine/progress.h"
#include "takeoffcalc/wall/opening_group.h"

namespace walls {
namespace {

constexpr std::size_t kKinds = 40;
constexpr const char* kFile = "d-etc.dat";

void Tell(const TakeoffEngineState& e, const char* text) { platform::Box(BoxOwner(e), text, "ERROR !"); }

int KindCode(const WallPlacementRecord& wall, Mm thickness) { return thickness * 10 + WallSlits::Of(wall.slit).widthClass; }

struct OpeningsAt {  // the edges of a wall: there is no slit beside them
  Mm start = 0, end = 0, bottom = 0;
};
OpeningsAt OpeningsAtEdges(const TakeoffEngineState& e, const Wall& wall) {
  OpeningsAt at;
  for (const Opening& opening : OpeningsOf(e, *wall.place->record)) {
    const OpeningParts parts = PartsOf(e, wall, opening, {});
    if (parts.shape == OpeningShape::Circle) continue;
    if (opening.sill == 0) at.bottom += parts.main.width;
    if (opening.position <= 0) at.start += parts.HeightAtStart();
    if (opening.position + opening.width >= wall.length) at.end += parts.HeightAtEnd();
  }
  return at;
}

void Add(F64& total, double length) { total = total + length; }

}  // namespace

bool ChangeSlitRecord(const TakeoffEngineState& e, int storey, const std::function<void(SlitSealingRecord&)>& change) {
  platform::File file = OpenPatiently(PathOf(e.folder, kFile));
  if (!file) {
    Tell(e, "D-ETC.DAT OPEN ERROR !");
    return false;
  }
  SlitSealingRecord record = {};
  const std::span<SlitSealingRecord, 1> whole(&record, 1);
  const long long at = (storey - 1LL) * static_cast<long long>(sizeof record);
  if (file.Read(at, std::as_writable_bytes(whole)) == sizeof record) {
    change(record);
    if (file.Write(at, std::as_bytes(whole))) return true;
  }
  Tell(e, "D-ETC.DAT SEEK ERROR !");
  return false;
}

int MeshPieces(const TakeoffEngineState& e) {
  std::int64_t pieces = 0;
  for (const BarPart& row : e.rows.bars) {
    if (row.nameCode == kMesh && e.run.detailList) pieces += std::int64_t{row.members} * row.perMember;
  }
  return WithinReach(pieces);
}

void SlitTotals::Prepare() {
  std::vector<int> kinds;
  for (int storey = e_.run.startStorey; storey <= e_.run.endStorey; ++storey) {
    for (const WallPlacementRecord& wall : e_.project->Block<WallPlacementRecord>(storey).records) {
      const auto* section = e_.project->Section<WallSectionRecord>(wall.section);
      if (!section || !WallSlits::Of(wall.slit).Any()) continue;
      const int kind = KindCode(wall, WithinReach(section->thickness));
      if (std::ranges::find(kinds, kind) == kinds.end()) kinds.push_back(kind);
    }
  }
  if (kinds.size() > kKinds) {
    kinds[kKinds - 1] = kinds.back();
    kinds.resize(kKinds);
    platform::Box(BoxOwner(e_), "壁厚の種類が40種類をオーバーしました。\n\nオーバーした壁厚さは、まとめて出力されます。", "注　意！",
                  platform::Icon::Information);
  }
  std::ranges::sort(kinds, std::greater());
  std::ranges::copy(kinds, prepared_.wallKindCode);

  const std::vector<SlitSealingRecord> records(static_cast<std::size_t>(std::max(e_.run.endStorey, 0)), prepared_);
  platform::File file = OpenPatiently(PathOf(e_.folder, kFile));
  stored_ = file && file.Write(0, std::as_bytes(std::span(records)));
  if (!stored_) Tell(e_, "D-ETC.DAT INITALIZE ERROR !");
}

void SlitTotals::Store() {
  if (stored_) stored_ = ChangeSlitRecord(e_, e_.storey, [&](SlitSealingRecord& record) { record = storey_; });
}

SlitTotals::Lengths SlitTotals::AddSlits(const Wall& wall) {
  const WallPlacementRecord& record = *wall.place->record;
  const WallSlits slits = WallSlits::Of(record.slit);
  if (wall.thickness == 0 || !slits.Any()) return {};
  const OpeningsAt openings = OpeningsAtEdges(e_, wall);
  const auto slit = [](bool there, Mm edge, Mm open) { return there ? std::max(edge - open, 0) : 0; };
  const Mm level = RoundToTens(slit(slits.bottom, wall.length, openings.bottom));
  const Mm upright = RoundToTens(slit(slits.start, wall.height, openings.start) + slit(slits.end, wall.height, openings.end));

  const auto& kinds = storey_.wallKindCode;
  const auto kind = std::find(std::begin(kinds), std::end(kinds), KindCode(record, wall.thickness));
  const std::size_t slot = std::min(static_cast<std::size_t>(kind - kinds), kKinds - 1);  // the last one gathers all others
  const Lengths corrected{upright + record.slitAdjustVertical, level + record.slitAdjustHorizontal};
  Add(storey_.verticalSlit[slot], corrected.upright);
  Add(storey_.horizontalSlit[slot], corrected.level);
  Add(storey_.verticalSlitSealing, 1.0 * upright * record.sealing);
  Add(storey_.horizontalSlitSealing, 1.0 * level * record.sealing);
  return corrected;
}

void SlitTotals::AddSealing(const Wall& wall) {
  const FittingTable& fittings = e_.project->Fittings();
  for (const Opening& opening : OpeningsOf(e_, *wall.place->record)) {
    const int row = FittingOf(e_, opening) - 1;
    if (row < 0) continue;
    const SealedPlaces places = fittings.sealing[row];
    const double width = fittings.width[row];
    const bool round = fittings.shape[row] == OpeningShape::Circle;
    Add(storey_.fittingWidthSealing, RoundToTens(places.AlongWidth() * (round ? std::trunc(width * kPi) : width)));
    if (!round) Add(storey_.fittingHeightSealing, RoundToTens(1.0 * places.AlongHeight() * fittings.height[row]));
  }
}

void AddSlitBars(TakeoffEngineState& e, const Wall& wall, SlitTotals::Lengths slits) {
  const int level = e.spec.wall.slitBars[WallRules::kBelowWall], upright = e.spec.wall.slitBars[WallRules::kBesideWall];
  const WallSlits sides = WallSlits::Of(wall.place->record->slit);
  if (!e.run.materials.bars || !sides.Any() || level == 0 || upright == 0) return;
  const auto add = [&](int word, Mm length) {
    const TieBarSpec bars = TieBarSpec::Of(word);
    AddRow(e, wall, {kSlitBar, kUprightPiece, bars.diameter, CountAtPitch(length, bars.pitch, kHoops), bars.length, 0, 0, 0}, 1);
  };
  if (level == upright) return add(level, slits.level + slits.upright);
  if (sides.bottom) add(level, slits.level);
  if (sides.start || sides.end) add(upright, slits.upright);
}

}  // namespace walls
