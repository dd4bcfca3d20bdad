#include "fitsect/placed_openings.h"

#include <cstdlib>

#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "common/records/wall_words.h"
#include "fitsect/rows.h"

namespace fitsect {

LeftBehind OpeningsLeftBehind(Folder folder, const FittingTable& before, const FittingTable& now) {
  LeftBehind left;
  const auto compare = [&](int at, bool inUse) {
    const bool was = before.shape[at] > Shape::None, is = now.shape[at] > Shape::None;
    left.noFitting |= was != is && (was || inUse);
    left.oldSizes |= was && is && (+before.width[at] != +now.width[at] || +before.height[at] != +now.height[at] ||
                                   +before.sill[at] != +now.sill[at]);
  };
  KeyPlan plan{};
  platform::File::ReadOnly(PathOf(folder, "kpl.dat")).Read(0, BytesOf(plan));
  platform::File file = platform::File::ReadOnly(PathOf(folder, kWallFile.name));
  if (!file)  // the plan editor is at work: its walls may use them all
    for (int at = 0; at < kRows; ++at) compare(at, false);
  for (int storey = 0; file && storey <= Storeys(plan); ++storey) {
    for (const auto& wall : ReadStorey<WallPlacementRecord>(file, ReadStoreyRange(file, storey, Storeys(plan) + 1, kWallFile.recordSize))) {
      for (int n = 0; n < OpeningsOf(wall); ++n) {
        const WallOpening opening = OpeningAt(wall, n);
        const int row = opening.width > 0 ? std::abs(opening.fitting) : 0;
        if (row >= 1 && row <= kRows) compare(row - 1, true);
      }
    }
  }
  return left;
}

}  // namespace fitsect
