#include "common/buildout/slab_buildout.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class Buildout : public Storey {
 protected:
  Buildout() {
    EXPECT_TRUE(platform::MakeFolder("project"));
    EXPECT_TRUE(platform::Replace("project\\f-trn.tmp", {}));
    lines = BuildoutFiles(0, "", "project\\f-trn.tmp");
    for (Column& column : now().columns.slots) std::ranges::fill(column.buildout.inUse, '0');
  }
  void AddWithLine(Mm x, int place = 0) {
    Column& column = AddColumn(x, 0);
    column.detail.page = x;
    BuildoutLineRecord line{};
    line.kind = 2;
    line.formworkPlaces = x;
    const int number = lines.LineCount() + 1;
    EXPECT_TRUE(lines.WriteLine(number, line));
    (place < 30 ? column.buildout.computedLine[place] : column.buildout.enteredLine[place - 30]) = number;
    column.buildout.inUse[place] = '1';
  }
  int Line(int number) { return lines.ReadLine(number).value_or(BuildoutLineRecord{}).formworkPlaces; }

  ProjectFolder folder_;
  platform::Bench bench_;
};

TEST_F(Buildout, StaysWithItsMemberWhenOthersAreCleared) {
  for (const Mm x : {1000, 3000, 5000}) AddWithLine(x);
  cad.Clear(kColumns, Box{{2900, -100}, {3100, 100}});
  ASSERT_EQ(now().columns.used, 2);
  const Column& moved = now().columns[1];
  EXPECT_EQ(moved.detail.page, 5000);
  EXPECT_EQ(Line(moved.buildout.computedLine[0]), 5000);
  EXPECT_EQ(Line(2), 0);                                    // blank,
  EXPECT_EQ(now().columns[2].buildout.computedLine[0], 2);  // and used again by the next column
}

TEST_F(Buildout, AFullBlockHarmsNoMemberInUse) {
  now().columns.slots.resize(2);
  AddWithLine(1000);
  AddWithLine(5000);
  cad.DeleteMember(MemberKind::Column, 0);
  EXPECT_EQ(Line(now().columns[0].buildout.computedLine[0]), 5000);
  EXPECT_EQ(now().columns[1].buildout.computedLine[0], 1);
}

TEST_F(Buildout, IsCopiedIntoOldAndNewPlaces) {
  AddWithLine(1000);
  AddWithLine(5000);
  now().columns[0].buildoutThickness[1] = 70;
  BuildoutIndexRecord& source = now().columns[0].buildout;
  source.enteredLine[1] = 2;
  source.inUse[31] = '1';
  cad.CopyMemberBuildout(MemberKind::Column, 0, 1);
  const Column& target = now().columns[1];
  EXPECT_EQ(target.buildout.computedLine[0], 2);
  EXPECT_EQ(Line(2), 1000);
  EXPECT_EQ(target.buildout.enteredLine[1], 3);
  EXPECT_EQ(target.buildoutThickness[1], 70);
  EXPECT_EQ(target.buildoutFlags.section, 1);
}

TEST_F(Buildout, OpeningsAreCopiedAsTheSlabHasRoomForThem) {
  PlaceSlabs({0, 0}, {7600, 4000});
  PlaceSlabs({0, 5000}, {2600, 9000});
  Slab &large = now().slabs[0], &small = now().slabs[1];
  const auto copy = [&](int from, int to) { cad.CopyMemberBuildout(MemberKind::Slab, from, to); };
  large.openingKind = SlabOpeningKind::RoundVoid;
  large.openingSize[0] = large.openingSize[1] = 100;
  large.voidPitch = 300, large.voidEdgeDistance = 250;
  large.voidDirectionAndCount = 13, large.voidLength = 7600;
  copy(0, 1);
  EXPECT_EQ((std::array<int, 2>{small.voidDirectionAndCount, small.voidLength}), (std::array{13, 2600}));
  small.voidLength = 2000;
  copy(1, 0);
  EXPECT_EQ(large.voidLength, 2000);  // as it was entered

  large.openingKind = SlabOpeningKind::Rectangle;
  large.openingSize[0] = 5000, large.openingSize[1] = 3000;
  large.voidDirectionAndCount = 1;
  copy(0, 1);
  EXPECT_EQ(host.messages, "開口部の面積が大きすぎます！");
  EXPECT_EQ(small.openingKind, SlabOpeningKind::RoundVoid);
}

TEST_F(Buildout, AWrongLineNumberIsToldAndTheMemberGoes) {
  AddWithLine(1000, 30);
  now().columns[0].buildout.enteredLine[2] = 90001;
  cad.DeleteMember(MemberKind::Column, 0);
  EXPECT_EQ(host.messages, "ふかしインデックスの値が異常です！(16)");
  EXPECT_EQ(now().columns.used, 0);
  EXPECT_EQ(Line(1), 0);
  EXPECT_EQ(now().columns[0].buildout.enteredLine[0], 1);  // waits for the next member
  EXPECT_EQ(now().columns[0].buildout.enteredLine[2], 0);
}

TEST_F(Buildout, BeamsAreSortedWithAllThatBelongsToThem) {
  for (const Mm x : {0, 6000}) AddColumn(x, 0);
  Place({{0, 3000}, {6000, 3000}}, kSmallBeam);
  Place({{0, 6000}, {6000, 6000}});  // on no column
  Place({{0, 0}, {6000, 0}});        // on two
  Place({{0, 9000}, {6000, 9000}}, kFoundationBeam);
  for (int slot = 0; slot < 4; ++slot) now().beams[slot].buildout.computedLine[5] = now().beams[slot].detail.page = slot + 1;
  now().beams[0].detail.page = 1;
  cad.Clear(kBeams, Box{{-1, -1}, {1, 1}});  // none there: only the order changes
  std::vector<int> order;
  for (const Beam& beam : now().beams.Used()) {
    EXPECT_EQ(int{beam.buildout.computedLine[5]}, int{beam.detail.page});
    order.push_back(beam.detail.page);
  }
  EXPECT_EQ(order, (std::vector{4, 3, 2, 1}));
}

}  // namespace
}  // namespace plan
