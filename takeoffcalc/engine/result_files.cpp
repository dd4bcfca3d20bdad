#include "takeoffcalc/engine/result_files.h"

#include <vector>

#include "common/core/number.h"
#include "common/files/takeoff_mark.h"
#include "common/records/member_files.h"
#include "common/records/tally.h"

namespace engine {

bool ClearResults(Owner owner, Folder folder, bool concrete) {
  constexpr std::size_t kGrandTally = sizeof(GrandTallyTable), kStoreys = kMostStoreys + 1;
  static const std::vector<std::byte> zeros(kGrandTally);  // for the largest file, and for the next take-off
  const auto clear = [&](const char* name, std::size_t size, const char* shown) {
    platform::File file = platform::File::New(PathOf(folder, name));
    if (file && file.Write(0, std::span(zeros).first(size))) return true;
    platform::Box(owner, Format("%s CLEAR ERROR !", shown), "ERROR !");
    return false;
  };
  if (!MarkTakeoff(owner, folder)) return false;
  if (!clear("d-cmt.dat", sizeof(TakeoffFormulaRecord), "D-CMT.DAT") || !clear("d-mid.dat", sizeof(TakeoffSubtotalRecord), "D-MID.DAT") ||
      !clear("d-trn.dat", sizeof(TakeoffDetailRecord), "D-TRN.DAT"))
    return false;
  for (int file = 2; file <= 10; ++file) platform::Remove(PathOf(folder, Format("d-h%02d.dat", file)));
  for (const PlacementFile& members : kPlacementFiles) platform::Remove(PathOf(folder, members.memberIndex));
  if (!clear("d-h01.dat", sizeof(DetailPageMap), "D-H01.DAT") || !clear("d-gk1.dat", kGrandTally, "D-GK1.DAT") ||
      !clear("d-gk2.dat", kGrandTally, "D-GK2.DAT") || !clear("d-etc.dat", kStoreys * sizeof(SlitSealingRecord), "D-ETC.DAT"))
    return false;
  if (concrete) return clear("conc_a.csv", 0, "conc_a.csv");
  platform::Remove(PathOf(folder, "conc_a.csv"));
  return true;
}

}  // namespace engine
