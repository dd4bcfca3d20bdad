// Build-outs of columns, beams, slabs and walls in every storey, with deductions, comments and all sizes of bars
#pragma once
#include "tests/tallyrun/tallied_project.h"

class RandomBuildouts {
 public:
  RandomBuildouts(TalliedProject& project, int storeys) : project_(project) {
    highStrengthBars_ = project.Get<EstimationSpec>("ksn.dat").highStrengthCount[0];
    for (const PlacementFile& members : kPlacementFiles) platform::File::New(PathOf(project.folder, members.memberIndex));
    for (int storey = 1; storey <= storeys; ++storey) {
      Add<ColumnPlacementRecord>(kColumnFile, storey);
      Add<BeamPlacementRecord>(kBeamFile, storey);
      Add<SlabPlacementRecord>(kSlabFile, storey);
      Add<WallPlacementRecord>(kWallFile, storey);
    }
    platform::Replace(PathOf(project.folder, "F-TRN.DAT"), std::as_bytes(std::span(lines_)));
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      using enum TakeoffOptions::Word;
      for (const int word : {KindChoice + 3, KindChoice + 4, KindChoice + 6, KindChoice + 7, +TakeConcrete, +TakeFormwork, +TakeBars})
        options.word[word] = 1;
      options.word[FirstStorey] = 1;
      options.word[LastStorey] = storeys;
    });
  }

 private:
  int Below(int end) { return static_cast<int>(random_() % static_cast<unsigned>(end)); }

  template <class R>
  void Add(const PlacementFile& members, int storey) {
    R member{};
    if constexpr (requires { member.sectionWord; })
      member.sectionWord = 1025;
    else
      member.section = 1;
    member.buildoutTallyGroup = Below(9);
    const int record = project_.Place(members, storey, member);
    BuildoutIndexRecord index{};
    index.sectionName.set(Format("M%d", record % 1000));
    const int lines = Below(6) + 1;
    for (int i = 0; i < lines; ++i) {
      lines_.push_back(Below(5) == 0 ? CommentLine() : Line());
      index.enteredLine[i] = static_cast<int>(lines_.size()), index.inUse[30 + i] = '1';
    }
    project_.Put(members.buildoutIndex, record, index);
    MemberIndexEntry place{};
    place.page = Below(3), place.sequence = Below(40);
    project_.Put(members.memberIndex, record, place);
  }

  static BuildoutLineRecord CommentLine() {
    BuildoutLineRecord line{};
    line.kind = 6;
    StoreText(reinterpret_cast<char*>(&line) + 8, 150, "開口補強 2-D13 を含む");
    return line;
  }
  BuildoutLineRecord Line() {
    BuildoutLineRecord line{};
    line.kind = 5;
    const int sign = Below(4) == 0 ? -1 : 1;
    if (Below(3) != 0) {
      line.concreteKind = Below(8) + 1, line.concretePlaces = sign;
      line.concreteWidth = Below(200) + 50, line.concreteHeight = Below(900) + 100, line.concreteLength = Below(6000) + 500;
      line.concreteVolume = sign * (Below(500) + 1) / 100.0;
    }
    if (Below(3) != 0) {
      line.formworkKind = Below(12) + 1, line.formworkPlaces = sign;
      line.formworkWidth = Below(900) + 100, line.formworkLength = Below(6000) + 500;
      line.formworkArea = sign * (Below(5000) + 1) / 100.0;
    }
    if (Below(3) != 0) {
      line.barKind = Below(4) + 1;
      line.barSize = Below(12 + highStrengthBars_) + 1;
      if (line.barSize > 12) line.barSize = line.barSize + 8;
      line.barLength = Below(6000) + 500, line.anchorage = Below(800), line.lap = Below(2) * 600;
      line.lengthPerBar = (line.barLength + line.anchorage + line.lap) * 0.001;
      line.bars = static_cast<std::uint16_t>(Below(20) + 1), line.places = static_cast<std::int16_t>(sign * (Below(4) + 1));
      line.totalLength = std::round(line.lengthPerBar * line.bars * line.places * 100) / 100;
      line.welds = Below(3) * 2.0;
    }
    if (sign < 0) line.flags = 0x100, line.name.set("-W1");
    return line;
  }

  TalliedProject& project_;
  std::mt19937 random_{11};
  int highStrengthBars_;
  std::vector<BuildoutLineRecord> lines_;
};
