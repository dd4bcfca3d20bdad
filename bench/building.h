// A building as large as the files allow: a grid of frames with floors and walls, the same on every storey
#pragma once
#include <stdlib.h>

#include <string>
#include <vector>

#include "common/core/number.h"
#include "common/files/new_project.h"
#include "common/records/member_files.h"
#include "takeoffcalc/engine/result_files.h"

class BenchBuilding {
 public:
  explicit BenchBuilding(int storeys) {  // with the foundation storey
    char name[] = "/tmp/takeoff_bench_XXXXXX";
    folder = mkdtemp(name);
    CreateProject({}, {folder, folder + "/library", "ベンチ", 0, std::max(storeys - 1, 1), 0, 1});
    MakeSections();
    const KeyPlan plan = Change<KeyPlan>("kpl.dat", [](KeyPlan&) {});
    blocks_ = Storeys(plan) + 1;
    PutAll(kColumnFile, Columns(), storeys);
    PutAll(kBeamFile, Girders(), storeys);
    PutAll(kSlabFile, Slabs(), storeys);
    PutAll(kWallFile, Walls(), storeys);
  }
  ~BenchBuilding() { (void)!system(("rm -r " + folder).c_str()); }

  void StartRun(int pendingWord) const {
    Change<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      for (int word = 0; word <= 13; ++word) options.word[word] = 1;
      options.word[pendingWord] = 1;
    });
    engine::ClearResults({}, folder, true);
  }
  TakeoffOptions Options() const {
    return Change<TakeoffOptions>("d-hir.dat", [](TakeoffOptions&) {});
  }
  template <class R, class Changed>
  R Change(const char* file, Changed changed) const {
    R record = {};
    platform::File opened = platform::File::Existing(PathOf(folder, file));
    opened.Read(0, std::as_writable_bytes(std::span(&record, 1)));
    changed(record);
    opened.Write(0, std::as_bytes(std::span(&record, 1)));
    return record;
  }

  std::string folder;

 private:
  static constexpr int kAcross = 15, kAlong = 20, kSpan = 1200;  // columns each way; a span in units of 5 mm
  static void Copy(std::initializer_list<int> values, I32* words) { std::copy(values.begin(), values.end(), words); }

  static std::vector<ColumnPlacementRecord> Columns() {
    std::vector<ColumnPlacementRecord> columns;
    for (int i = 0; i < kAcross * kAlong; ++i) {
      const int x = i % kAcross * kSpan, y = i / kAcross * kSpan;
      ColumnPlacementRecord column = {};
      column.section = 1 + i % 10;
      Copy({x - 60, y - 60, x + 60, y + 60}, column.outline);
      column.referenceX = x;
      column.referenceY = y;
      for (auto& face : column.face) face.firstFormwork = face.secondFormwork = 1;
      columns.push_back(column);
    }
    return columns;
  }
  static std::vector<BeamPlacementRecord> Girders() {
    std::vector<BeamPlacementRecord> girders;
    for (int i = 0; i < 400; ++i) {
      const bool alongX = i < 280;
      const int k = alongX ? i : i - 280, across = alongX ? kAcross - 1 : kAcross;
      const int x = k % across * kSpan, y = k / across * kSpan, x2 = alongX ? x + kSpan : x, y2 = alongX ? y : y + kSpan;
      BeamPlacementRecord girder = {};
      girder.sectionWord = 5 * 256 + 1 + i % 10;
      Copy({x, y, x2, y2}, girder.axis);
      if (alongX) Copy({x + 60, y - 40, x2 - 60, y + 40}, girder.outline);
      if (!alongX) Copy({x - 40, y + 60, x + 40, y2 - 60}, girder.outline);
      girder.axisLength = kSpan;
      girder.shapeAndAlignment = 0x201;
      girder.side1Formwork = girder.soffit1Formwork = girder.side2Formwork = girder.soffit2Formwork = 1;
      girder.jointCode = 99;
      girders.push_back(girder);
    }
    return girders;
  }
  static std::vector<SlabPlacementRecord> Slabs() {
    std::vector<SlabPlacementRecord> slabs;
    for (int i = 0; i < 300; ++i) {
      const int x = i % (kAcross - 1) * kSpan, y = i / (kAcross - 1) % (kAlong - 1) * kSpan;
      SlabPlacementRecord slab = {};
      slab.section = 1;
      Copy({x + 40, y + 40, x + kSpan - 40, y + kSpan - 40}, slab.outline);
      Copy({x, y, x + kSpan, y + kSpan}, slab.reference);
      slab.shapeAndDummy = 0x300;
      slab.bottomFormwork = slab.sideFormwork = 1;
      slabs.push_back(slab);
    }
    return slabs;
  }
  static std::vector<WallPlacementRecord> Walls() {
    std::vector<WallPlacementRecord> walls;
    for (int i = 0; i < 205; ++i) {
      const int x = i % (kAcross - 1) * kSpan, y = i / (kAcross - 1) * kSpan;
      WallPlacementRecord wall = {};
      wall.section = 1;
      Copy({x + 60, y - 18, x + kSpan - 60, y + 18}, wall.outline);
      Copy({x, y, x + kSpan, y}, wall.axis);
      wall.length = 1080;
      wall.height = 540;
      wall.topLevel = -160;
      wall.shapeAndDummy = 0x200;
      wall.formwork = 0x11000;
      wall.edgeJointsAndForm = 0x1249;
      walls.push_back(wall);
    }
    return walls;
  }

  template <class R>
  void PutAll(const PlacementFile& file, const std::vector<R>& members, int storeys) const {
    platform::File opened = platform::File::Existing(PathOf(folder, file.name));
    for (int storey = 0; storey < storeys; ++storey) {
      StoreyBlockHeader header = {};
      const long long at = static_cast<long long>(storey) * file.recordSize;
      opened.Read(at, std::as_writable_bytes(std::span(&header, 1)));
      const int count = std::min<int>(static_cast<int>(members.size()), header.last - header.first + 1);
      header.lastInUse = header.first + count - 1;
      opened.Write(at, std::as_bytes(std::span(&header, 1)));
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
        opened.Write((SectionRecord(storey, size, number) - 1LL) * file.recordSize, std::as_bytes(std::span(&section, 1)));
      }
    }
  }
  static BarWord Bars(int count, int diameter) {
    BarWord word = {};
    word.bars = static_cast<std::uint16_t>(count * 100 + diameter);
    return word;
  }
  void MakeSections() const {
    ColumnSectionRecord column = {};
    column.name.set("C");
    column.sizeX = column.sizeY = 600;
    column.mainBars[0][0] = column.mainBars[0][1] = Bars(12, 25);
    column.hoops[0] = column.hoops[4] = Bars(1, 13);
    column.hoopPiece[0].length = column.hoopPiece[4].length = 2200;
    column.hoopPitch[0] = column.hoopPitch[4] = 100;
    column.tallyGroup = 3;
    Register(3, 10, column);
    BeamSectionRecord girder = {};
    girder.name.set("G");
    girder.arrangement = 1;
    girder.width[0] = 400;
    girder.depth[0] = 800;
    girder.mainBars[0][0][0] = girder.mainBars[0][2][0] = Bars(4, 25);
    girder.stirrups[0][0] = Bars(1, 10);
    girder.stirrupPiece[0][0].length = 2200;
    girder.stirrupPitch[0][0] = 200;
    girder.tallyGroup = girder.postcastTallyGroup = 4;
    Register(4, 10, girder);
    SlabSectionRecord slab = {};
    slab.name.set("S");
    slab.thickness = 150;
    slab.tallyGroup = 6;
    Register(6, 1, slab);
    WallSectionRecord wall = {};
    wall.name.set("W");
    wall.thickness = 180;
    wall.typeCode = 1;
    wall.tallyGroup = 7;
    Register(7, 1, wall);
  }
  int blocks_ = 0;
};
