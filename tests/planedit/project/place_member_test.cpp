// Members are set, set again and deleted as the placement state tells
#include "planedit/placement/place_member.h"

#include "planedit/dialogs/members/picked_member.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class PlaceMember : public Storey {
 protected:
  PlaceMember() {
    now().sections.columns.push_back(ColumnSection(400, 800));
    now().sections.isolatedFootings.resize(1);
    now().sections.isolatedFootings[0].name.set("F1");
    now().sections.isolatedFootings[0].sizeX = 2000;
    now().sections.isolatedFootings[0].sizeY = 1500;
  }
  void Pick(MemberKind kind, int pickMode, std::initializer_list<Point> points) {
    state.currentKind = kind;
    state.pickMode = plan::PickMode{pickMode};
    state.picked = {};
    for (const Point point : points) state.picked.at[static_cast<std::size_t>(state.picked.count++)] = point;
    state.placement = {};
    state.placement.section = 1;
    state.placement.across.offset = state.placement.horizontal.offset = 0;
  }
  void Set(Setting setting) { SetMember(state, host, cad, setting); }
};

TEST_F(PlaceMember, AColumnIsReadBackAsItWasPlaced) {
  for (const int code : {-1, 0, 1}) {
    for (const int digit : {0, 1}) {
      SCOPED_TRACE(testing::Message() << code << ", turned " << digit);
      Pick(MemberKind::Column, 11, {{6000, 3000}});
      state.placement.section = 2;
      state.placement.digit = digit;
      state.placement.across = {code, 75};
      state.placement.horizontal = {code, 100};
      Set(Setting::Place);
      const Box body = BoxOf(now().columns[0]);
      EXPECT_EQ(Point(body.Width(), body.Depth()), digit == 0 ? Point(400, 800) : Point(800, 400));

      const PickedMember picked = ReadPickedMember(state, cad, PickMode::Column);
      const auto distance = [](Alignment alignment) { return alignment.code == 0 ? alignment.offset : alignment.code * alignment.offset; };
      EXPECT_EQ(std::tuple(picked.number, picked.digit), std::tuple(2, digit));
      EXPECT_EQ(std::tuple(state.placement.across.code, distance(state.placement.across)), std::tuple(code, 75));
      EXPECT_EQ(std::tuple(state.placement.horizontal.code, distance(state.placement.horizontal)), std::tuple(code, 100));
      Set(Setting::Delete);
      EXPECT_EQ(now().columns.used, 0);
    }
  }
}

TEST_F(PlaceMember, AReplacedMemberKeepsWhatIsItsOwn) {
  Pick(MemberKind::Column, 11, {{0, 0}});
  Set(Setting::Place);
  Column& column = now().columns[0];
  column.dummyAndRotation = 256;
  column.height = 500;
  column.cageType = 2;
  column.buildout.enteredLine[0] = 7;
  column.buildout.inUse[30] = '1';
  ReadPickedMember(state, cad, PickMode::Column);
  state.placement.section = 2;
  state.placement.across = state.placement.horizontal = {0, 0};
  Set(Setting::Replace);
  EXPECT_EQ(now().columns.used, 1);
  EXPECT_EQ(std::tuple(+column.section, +column.dummyAndRotation, +column.height, +column.cageType, +column.buildout.enteredLine[0]),
            std::tuple(2, 256, 500, 2, 7));

  Pick(MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {0, 3000}});
  Set(Setting::Place);
  Slab& slab = now().slabs[0];
  slab.buildoutKind = 3;
  slab.shapeAndDummy = slab.shapeAndDummy | 1;
  ReadPickedMember(state, cad, PickMode::SlabByThreePoints);
  state.placement.section = 1;
  state.placement.slabFormwork = {2, 2, 2};
  Set(Setting::Replace);
  EXPECT_EQ(now().slabs.used, 1);
  EXPECT_EQ(std::tuple(+slab.buildoutKind, +slab.shapeAndDummy, +slab.bottomFormwork), std::tuple(3, 4 * 256 + 1, 2));
}

TEST_F(PlaceMember, WhatCannotBePlacedIsTold) {
  struct Case {
    const char* what;
    MemberKind kind;
    int pickMode;
    std::vector<Point> points;
    std::string told;
  };
  const Case cases[] = {
      {"full block", MemberKind::Column, 11, {{9000, 0}}, "登録可能件数を、オーバーしました！"},
      {"full block of footings", MemberKind::IsolatedFooting, 41, {{9000, 0}}, "登録可能件数を、オーバーしました！"},
      {"an arc without rise", MemberKind::Beam, 26, {{0, 0}, {6000, 0}}, "入力データが異常です！"},
      {"an arc slab without rise", MemberKind::Slab, 36, {{0, 0}, {6000, 0}}, "入力データが異常です！"},
      {"corners on a line", MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {6000, 0}}, "入力データが異常です！"},
      {"a full block of slabs", MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {0, 3000}}, "スラブ登録件数オーバーフロー！"},
      {"too short a line", MemberKind::Beam, 22, {{0, 0}, {40, 0}}, ""},
  };
  for (int slot = 0; slot < kRoom; ++slot) AddColumn(slot * 6000, 0);
  for (auto& footing : now().isolatedFootings.slots) footing.section = 1;
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    Pick(test.kind, test.pickMode, {});
    std::ranges::copy(test.points, state.picked.at.begin());
    const std::string_view what = test.what;
    now().slabs.used = what.ends_with("slabs") ? kRoom : 0;
    host.messages.clear();
    host.beeps = 0;
    Set(Setting::Place);
    EXPECT_EQ(host.messages, test.told);
    EXPECT_EQ(host.beeps, 1);
  }
}

TEST_F(PlaceMember, FormworkFollowsTheSection) {
  now().sections.slabs[0].kindCode = 110;  // foundation slab
  now().sections.columns[0].shape = 5;
  Pick(MemberKind::Column, 11, {{0, 0}});
  Set(Setting::Place);
  EXPECT_EQ(now().columns[0].face[0].firstFormwork, 2);
  EXPECT_EQ(now().columns[0].face[0].firstLength, 1885);  // round a circle of 600
  Pick(MemberKind::Beam, 22, {{1000, 0}, {6000, 0}});
  state.placement.family = kFoundationBeam;
  Set(Setting::Place);
  const Beam& beam = now().beams[0];
  EXPECT_EQ(std::tuple(+beam.side1Formwork, +beam.soffit1Formwork, +beam.soffit1Width, +beam.side2Formwork), std::tuple(1, 0, 0, 1));
  Pick(MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {0, 3000}});
  Set(Setting::Place);
  const Slab& slab = now().slabs[0];
  EXPECT_EQ(std::tuple(+slab.bottomFormwork, +slab.sideFormwork, +slab.topFormwork), std::tuple(0, 1, 0));
}

}  // namespace
}  // namespace plan
