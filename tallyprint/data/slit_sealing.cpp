#include "tallyprint/data/slit_sealing.h"

#include <algorithm>

namespace {

constexpr int kKinds = 40;

bool Occurs(const std::vector<SlitSealingRecord>& storeys, int kind) {
  return std::ranges::any_of(
      storeys, [=](const SlitSealingRecord& storey) { return storey.verticalSlit[kind] != 0 || storey.horizontalSlit[kind] != 0; });
}

void MoveKind(SlitSealingRecord& storey, int from, int to) {
  storey.wallKindCode[to] = static_cast<int>(storey.wallKindCode[from]);
  storey.verticalSlit[to] = static_cast<double>(storey.verticalSlit[from]);
  storey.horizontalSlit[to] = static_cast<double>(storey.horizontalSlit[from]);
}

int SqueezeKinds(std::vector<SlitSealingRecord>& storeys) {  // those that occur somewhere move together
  int kinds = 0;
  for (int kind = 0; kind < kKinds && storeys[0].wallKindCode[kind] != 0; ++kind) {
    if (!Occurs(storeys, kind)) continue;
    for (SlitSealingRecord& storey : storeys) MoveKind(storey, kind, kinds);
    ++kinds;
  }
  for (SlitSealingRecord& storey : storeys) {
    std::fill(storey.wallKindCode + kinds, std::end(storey.wallKindCode), I32{});
    std::fill(storey.verticalSlit + kinds, std::end(storey.verticalSlit), F64{});
    std::fill(storey.horizontalSlit + kinds, std::end(storey.horizontalSlit), F64{});
  }
  return kinds;
}

}  // namespace

SlitSealingTable ReadSlitSealingRows(const Session& session) {
  SlitSealingTable table;
  platform::File file = OpenPatiently(PathOf(session.Folder(), "d-etc.dat"));
  if (!file) return table;
  table.storeys.resize(static_cast<std::size_t>(Storeys(session.plan)) + 1);
  file.Read(0, std::as_writable_bytes(std::span(table.storeys)));
  table.kinds = SqueezeKinds(table.storeys);

  const int first = session.options.word[TakeoffOptions::FirstStorey] - 1;
  const int last = std::min<int>(session.options.word[TakeoffOptions::LastStorey], static_cast<int>(table.storeys.size())) - 1;
  const auto hasOther = [](const SlitSealingRecord& storey) {
    return storey.fittingHeightSealing != 0 || storey.fittingWidthSealing != 0 || storey.weldedMesh != 0;
  };
  bool any = table.kinds > 0;
  for (int storey = std::max(first, 0); storey <= last; ++storey) any = any || hasOther(table.storeys[static_cast<std::size_t>(storey)]);
  if (!any || last < first) return table;
  constexpr int kStoreysOnPage = 26, kFirstKinds = 8, kFurtherKinds = 10;
  table.storeyPages = (last - first) / kStoreysOnPage + 1;
  table.sections = 1 + (std::max(table.kinds - kFirstKinds, 0) + kFurtherKinds - 1) / kFurtherKinds;
  return table;
}
