// A building as large as the files allow: a grid of frames with floors and walls, the same on every storey
#pragma once
#include <vector>

#include "../tests/takeoffcalc/frame_members.h"
#include "common/core/number.h"
#include "common/files/new_project.h"
#include "common/records/member_files.h"
#include "folder.h"
#include "takeoffcalc/engine/result_files.h"

class BenchBuilding : public BenchFolder {
 public:
  explicit BenchBuilding(int storeys, int layersOfFootings = 0) {  // with the foundation storey
    CreateProject({}, {folder, folder + "/library", "ベンチ", 0, std::max(storeys - 1, 1), 0, std::max(layersOfFootings, 1)});
    MakeSections();
    PutAll(kColumnFile, Columns(), storeys);
    PutAll(kBeamFile, Girders(), storeys);
    PutAll(kSlabFile, Slabs(), storeys);
    PutAll(kWallFile, Walls(), storeys);
    PutAll(kIsolatedFootingFile, Pads(), layersOfFootings);
    PutAll(kContinuousFootingFile, Strips(), layersOfFootings);
  }

  void StartRun(const std::vector<int>& pendingWords) const {
    Change<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      for (int word = 0; word <= 13; ++word) options.word[word] = 1;
      for (const int word : pendingWords) options.word[word] = 1;
    });
    engine::ClearResults({}, folder, true);
  }
  template <class R, class Changed>
  R Change(const char* file, Changed changed) const {
    R record = {};
    platform::File opened = platform::File::Existing(PathOf(folder, file));
    opened.Read(0, BytesOf(record));
    changed(record);
    opened.Write(0, BytesOf(record));
    return record;
  }

 private:
  static constexpr int kAcross = 15, kAlong = 20, kSpan = 1200;  // columns each way; a span in units of 5 mm

  static std::vector<ColumnPlacementRecord> Columns() {
    std::vector<ColumnPlacementRecord> columns;
    for (int i = 0; i < kAcross * kAlong; ++i) columns.push_back(ColumnAt(i % kAcross * kSpan, i / kAcross * kSpan, 1 + i % 10));
    return columns;
  }
  static std::vector<BeamPlacementRecord> Girders() {
    std::vector<BeamPlacementRecord> girders;
    for (int i = 0; i < 400; ++i) {
      const bool alongX = i < 280;
      const int k = alongX ? i : i - 280, across = alongX ? kAcross - 1 : kAcross, x = k % across * kSpan, y = k / across * kSpan;
      girders.push_back(GirderBetween(x, y, alongX ? x + kSpan : x, alongX ? y : y + kSpan));
      girders.back().sectionWord = 5 * 256 + 1 + i % 10;
    }
    return girders;
  }
  static std::vector<SlabPlacementRecord> Slabs() {
    std::vector<SlabPlacementRecord> slabs;
    for (int i = 0; i < 300; ++i) {
      const int x = i % (kAcross - 1) * kSpan, y = i / (kAcross - 1) % (kAlong - 1) * kSpan;
      slabs.push_back(SlabBetween(x, y, x + kSpan, y + kSpan));
    }
    return slabs;
  }
  static std::vector<WallPlacementRecord> Walls() {
    std::vector<WallPlacementRecord> walls;
    for (int i = 0; i < 205; ++i) {
      const int x = i % (kAcross - 1) * kSpan;
      walls.push_back(WallUnder(x, i / (kAcross - 1) * kSpan, x + kSpan));
      constexpr std::uint16_t kDoor[] = {0, 900, 2000, 1000};
      for (int value = 0; value < 4; ++value) walls.back().opening[value][0][0] = kDoor[value];
    }
    return walls;
  }

  static std::vector<IsolatedFootingPlacementRecord> Pads() {  // below each column, and between them
    std::vector<IsolatedFootingPlacementRecord> pads;
    for (int i = 0; i < 500; ++i) {
      const int k = i % (kAcross * kAlong), between = i < kAcross * kAlong ? 0 : kSpan / 2;
      pads.push_back(PadAt(k % kAcross * kSpan + between, k / kAcross * kSpan, 1 + i % 10));
    }
    return pads;
  }
  static std::vector<ContinuousFootingPlacementRecord> Strips() {  // from column to column both ways
    std::vector<ContinuousFootingPlacementRecord> strips;
    for (int i = 0; i < 500; ++i) {
      const bool alongX = i < 250;
      const int k = alongX ? i : i - 250, across = alongX ? kAcross - 1 : kAcross, x = k % across * kSpan, y = k / across * kSpan;
      strips.push_back(StripBetween(x, y, alongX ? x + kSpan : x, alongX ? y : y + kSpan));
      strips.back().section = 1 + i % 10;
    }
    return strips;
  }

  template <class R>
  void PutAll(const PlacementFile& file, const std::vector<R>& members, int storeys) const {
    platform::File opened = platform::File::Existing(PathOf(folder, file.name));
    for (int storey = 0; storey < storeys; ++storey) {
      StoreyBlockHeader header = {};
      const long long at = static_cast<long long>(storey) * file.recordSize;
      opened.Read(at, BytesOf(header));
      const int count = std::min<int>(static_cast<int>(members.size()), header.last - header.first + 1);
      header.lastInUse = header.first + count - 1;
      opened.Write(at, BytesOf(header));
      opened.Write((header.first - 1LL) * file.recordSize, std::as_bytes(std::span(members).first(static_cast<std::size_t>(count))));
    }
  }

  template <class R>
  void Register(int family, int count, R section) const {
    const SectionFile& file = kSectionFiles[family];
    const KeyPlan plan = Change<KeyPlan>("kpl.dat", [&](KeyPlan& changed) { changed.nextSection[family] = count + 1; });
    const int blocks = file.perStorey ? Storeys(plan) + 1 : 1, size = SectionBlockSize(Storeys(plan) + 1);
    platform::File opened = platform::File::Existing(PathOf(folder, file.name));
    for (int storey = 0; storey < blocks; ++storey) {
      for (int number = 1; number <= count; ++number) {
        section.name.set(Format("%s%d", std::string(section.name.view().substr(0, 1)).c_str(), number));
        opened.Write((SectionRecord(storey, size, number) - 1LL) * file.recordSize, BytesOf(section));
      }
    }
  }
  void MakeSections() const {
    IsolatedFootingSectionRecord pad = PadSection();
    pad.slopeHeight = 300;
    Register(0, 10, pad);
    Register(1, 10, StripSection());
    ColumnSectionRecord column = ColumnSection();
    column.hoops[4] = column.hoops[0];  // in the joint, too
    column.hoopPiece[4] = column.hoopPiece[0];
    column.hoopPitch[4] = column.hoopPitch[0];
    Register(3, 10, column);
    Register(4, 10, GirderSection());
    SlabSectionRecord slab = {};
    slab.name.set("S");
    slab.thickness = 150;
    for (int row = 0; row < 4; ++row) slab.barCode[0][row][0] = 1000, slab.barPitch[0][row][0] = 200;
    slab.tallyGroup = 6;
    Register(6, 1, slab);
    Register(7, 1, WallSection());
  }
};
