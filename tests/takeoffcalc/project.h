// A new project in a folder of its own, and what a take-off leaves in it
#pragma once
#include <cstring>
#include <memory>
#include <string>
#include <vector>

#include "common/buildout/buildout_line.h"
#include "common/core/number.h"
#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "platform/bench/bench.h"
#include "takeoffcalc/engine/result_files.h"
#include "takeoffcalc/engine/state.h"
#include "tests/common/project_folder.h"

class TestProject {
 public:
  explicit TestProject(int aboveGround = 1, int foundationLayers = 1) {
    place_.Create(aboveGround, foundationLayers);
    const std::unique_ptr<char, void (*)(void*)> here(getcwd(nullptr, 0), free);
    folder = std::string(here.get()) + "/project";
  }

  template <class R>
  R Get(const char* file, int record = 1) const {
    R found = {};
    platform::File opened = platform::File::Existing(PathOf(folder, file));
    EXPECT_TRUE(opened) << file;
    if (opened) opened.Read((record - 1LL) * static_cast<long long>(sizeof(R)), std::as_writable_bytes(std::span(&found, 1)));
    return found;
  }
  template <class R>
  void Put(const char* file, int record, const R& value) const {
    platform::File opened = platform::File::Existing(PathOf(folder, file));
    EXPECT_TRUE(opened && opened.Write((record - 1LL) * static_cast<long long>(sizeof(R)), std::as_bytes(std::span(&value, 1)))) << file;
  }
  template <class R, class Change>
  void Edit(const char* file, Change change) const {  // a file of one record
    R record = Get<R>(file);
    change(record);
    Put(file, 1, record);
  }
  template <class R>
  int Place(const PlacementFile& members, int storey, const R& member) const {  // behind the others; its record
    auto header = Get<std::array<unsigned char, sizeof(R)>>(members.name, storey);
    auto& block = reinterpret_cast<StoreyBlockHeader&>(header);
    block.lastInUse = block.lastInUse + 1;
    Put(members.name, storey, header);
    Put(members.name, block.lastInUse, member);
    return block.lastInUse;
  }
  void Clear(const PlacementFile& members, int storey) const {
    StoreyBlockHeader header = {};
    platform::File file = platform::File::Existing(PathOf(folder, members.name));
    const long long at = (storey - 1LL) * members.recordSize;
    file.Read(at, std::as_writable_bytes(std::span(&header, 1)));
    header.lastInUse = header.first - 1;
    file.Write(at, std::as_bytes(std::span(&header, 1)));
  }
  std::string Text(const char* file) const {
    platform::File opened = platform::File::Existing(PathOf(folder, file));
    std::string text(opened ? static_cast<std::size_t>(opened.Size()) : 0, '\0');
    if (opened) opened.Read(0, std::as_writable_bytes(std::span(text)));
    return text;
  }

  // As F9: chosen kinds (words from KindPending) are 1, results are empty.
  void StartRun(std::initializer_list<int> pendingWords, bool formulas = false) const {
    Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      for (int word = 0; word <= 13; ++word) options.word[word] = 1;
      for (int word : pendingWords) options.word[word] = 1;
      options.word[TakeoffOptions::FormulaList] = formulas;
    });
    EXPECT_TRUE(engine::ClearResults({}, folder, true));
  }
  // All that was taken off: m3, m2, mechanical joints and anchor plates, then metres and welds by diameter
  std::vector<double> Totals() const {
    std::vector<double> totals(4 + 2 * 8);
    const int next = Get<TakeoffOptions>("d-hir.dat").word[TakeoffOptions::NextSubtotal];
    for (int record = 1; record < next; ++record) {
      const auto sum = Get<TakeoffSubtotalRecord>("D-MID.DAT", record);
      totals[0] += sum.concreteVolume;
      totals[1] += sum.formworkArea;
      for (std::size_t i = 0; i < 8 && (sum.rowCode == 1 || sum.rowCode == 2); ++i) totals[4 + (sum.rowCode - 1) * 8 + i] += sum.bars[i];
      for (std::size_t i = 0; i < 8; ++i) {
        totals[2] += sum.mechanicalJoints[i];
        totals[3] += sum.anchorPlates[i];
      }
    }
    return totals;
  }
  // All that the build-outs add and the openings of slabs take off: m3, m2, then metres by the size of the bars
  std::vector<double> BuildoutTotals() const {
    std::vector<double> totals(2 + 13);
    const std::string lines = Text("F-TRN.DAT");
    for (std::size_t at = 0; at < lines.size(); at += sizeof(BuildoutLineRecord)) {
      BuildoutLineRecord line;
      std::memcpy(&line, lines.data() + at, sizeof line);
      if (line.kind != takeoff::kDetailLine) continue;
      totals[0] += line.concreteVolume;
      totals[1] += line.formworkArea;
      totals.at(2 + static_cast<std::size_t>(line.barSize)) += line.totalLength;
    }
    return totals;
  }
  template <class Run>
  void ExpectStoreysAddUp(Run run) const {  // one taken off alone gives its part of the whole, which is there in the end
    const auto totals = [&](int first, int last) {
      Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
        options.word[TakeoffOptions::FirstStorey] = first;
        options.word[TakeoffOptions::LastStorey] = last;
      });
      run();
      return Totals();
    };
    const std::vector<double> lowest = totals(1, 1), upper = totals(2, 3), whole = totals(1, 3);
    for (std::size_t i = 0; i < whole.size(); ++i) EXPECT_NEAR(whole[i], lowest[i] + upper[i], 1e-6) << i;
    EXPECT_GT(lowest[0], 10);
  }
  // "code record" of the lines in a page map, from a slot on; blank lines at the end are left out
  std::string Lines(int file = 1, int from = 1) const {
    const auto map = Get<DetailPageMap>(Format("d-h%02d.dat", file).c_str());
    int last = 22500;
    while (last > 0 && map.lineCode[last - 1] == 0) --last;
    std::string lines;
    for (int slot = from; slot <= last; ++slot)
      lines += Format("%d %d, ", static_cast<int>(map.lineCode[slot - 1]), static_cast<int>(map.record[slot - 1]));
    return lines;
  }

  std::string folder;

 private:
  ProjectFolder place_;
};
