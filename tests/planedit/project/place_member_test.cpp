// Members are set, set again and deleted as the placement state tells
#include "planedit/placement/place_member.h"

#include "common/buildout/buildout_line.h"
#include "common/core/number.h"
#include "common/geometry/plan_shape.h"
#include "planedit/dialogs/members/picked_member.h"
#include "planedit/placement/change_members.h"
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

      const PickedMember picked = ReadPickedMember(state, PickMode::Column);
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
  column.dummy = true;
  column.height = 500;
  column.cageType = 2;
  column.detail.page = 9;
  column.buildout.enteredLine[0] = 7;
  column.buildout.inUse[30] = '1';
  ReadPickedMember(state, PickMode::Column);
  state.placement.section = 2;
  state.placement.across = state.placement.horizontal = {0, 0};
  Set(Setting::Replace);
  EXPECT_EQ(now().columns.used, 1);
  EXPECT_EQ(
      std::tuple(+column.section, column.dummy * 256 + column.rotation, +column.height, +column.cageType, +column.buildout.enteredLine[0]),
      std::tuple(2, 256, 500, 2, 7));
  EXPECT_EQ(column.detail.page, 0) << "the detail list shows the column of before";

  Pick(MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {0, 3000}});
  Set(Setting::Place);
  Slab& slab = now().slabs[0];
  slab.openingKind = SlabOpeningKind::ByArea;
  slab.dummy = true;
  ReadPickedMember(state, PickMode::SlabByThreePoints);
  state.placement.section = 1;
  state.placement.formwork.slab = {2, 2, 2};
  Set(Setting::Replace);
  EXPECT_EQ(now().slabs.used, 1);
  EXPECT_EQ(std::tuple(SlabOpeningKind{slab.openingKind}, slab.shape, bool{slab.dummy}, +slab.bottomFormwork),
            std::tuple(SlabOpeningKind::ByArea, MemberShape::Triangle, true, 2));
}

TEST_F(PlaceMember, WhatCannotBePlacedIsTold) {
  struct Case {
    const char* what;
    MemberKind kind;
    int pickMode;
    std::vector<Point> points;
    std::string told;
  };
  const std::string room = Format("\n\n登録可能件数は %d 件です。", kRoom);
  const Case cases[] = {
      {"full block", MemberKind::Column, 11, {{9000, 0}}, "登録可能件数を、オーバーしました！" + room},
      {"full block of footings", MemberKind::IsolatedFooting, 41, {{9000, 0}}, "登録可能件数を、オーバーしました！" + room},
      {"an arc without rise", MemberKind::Beam, 26, {{0, 0}, {6000, 0}}, "入力データが異常です！"},
      {"an arc slab without rise", MemberKind::Slab, 36, {{0, 0}, {6000, 0}}, "入力データが異常です！"},
      {"corners on a line", MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {6000, 0}}, "入力データが異常です！"},
      {"a full block of slabs", MemberKind::Slab, 33, {{0, 0}, {3000, 0}, {0, 3000}}, "スラブ登録件数オーバーフロー！" + room},
      {"too short a line", MemberKind::Beam, 22, {{0, 0}, {40, 0}}, ""},
  };
  for (int slot = 0; slot < kRoom; ++slot) AddColumn(slot * 6000, 0);
  for (auto& footing : now().isolatedFootings.slots) footing.section = 1;
  for (auto& slab : now().slabs.slots) {
    slab.section = 1;
    Store(slab.reference, Point{60000, 0}, Point{66000, 6000});
    Store(slab.outline, Point{60000, 0}, Point{66000, 6000});
  }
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
  now().sections.columns[0].shape = ColumnShape::Circle;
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

TEST_F(PlaceMember, AColumnKeepsChosenFormworkButNotTheLengthOfAnOldDiameter) {
  ColumnSectionRecord& round = now().sections.columns[0];
  round.shape = ColumnShape::Circle;
  round.sizeX = 800;
  Pick(MemberKind::Column, 11, {{0, 0}});
  Set(Setting::Place);
  Pick(MemberKind::Column, 11, {{6000, 0}});
  state.placement.section = 2;
  ColumnFaces& chosen = state.placement.formwork.column.emplace();
  for (auto& face : chosen) face.firstFormwork = face.secondFormwork = &face == &chosen[2] ? 4 : 2;
  Set(Setting::Place);
  for (const auto& [item, diameter, length] :
       {std::tuple(Item::SectionChange, 600, 1885), {Item::CopyStorey, 700, 2199}, {Item::MemberSet, 500, 1571}}) {
    round.sizeX = diameter;
    state.mode = item;
    state.below.sections = now().sections;
    Pick(MemberKind::Column, 11, {{0, 0}});
    ReadPickedMember(state, PickMode::Column);
    item == Item::MemberSet ? Set(Setting::Replace) : cad.RecalculateStorey();
    EXPECT_EQ(now().columns[0].face[0].firstLength, length);
    EXPECT_EQ(now().columns[1].face[2].firstFormwork, 4);
  }
}

TEST_F(PlaceMember, ASlabWhoseSectionLiesOnTheGroundNowLosesItsFormworkButNotWhatWasChosen) {
  for (const Segment side : {Segment{{0, 0}, {6000, 0}}, {{0, 5000}, {6000, 5000}}, {{0, 0}, {0, 5000}}, {{6000, 0}, {6000, 5000}}})
    Place(side);
  Pick(MemberKind::Slab, 32, {{0, 0}, {6000, 5000}});
  Set(Setting::Place);
  Slab& slab = now().slabs[0];
  now().sections.slabs[0].kindCode = 200;
  state.mode = Item::SectionChange;
  for (const auto& [chosen, left] : {std::pair(4, 4), {1, 0}}) {
    slab.bottomFormwork = chosen;
    cad.RecalculateStorey();
    EXPECT_EQ(std::pair(+slab.bottomFormwork, +slab.sideFormwork), std::pair(left, left == 0 ? 0 : 1));
  }
}

TEST_F(PlaceMember, OnlyWhatLiesInThePlaceOfADummyIsOneAgain) {
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  Place({{6000, 0}, {6000, 5000}});
  const auto setTwice = [&](MemberKind kind, int way, Point to, auto markFirst) {
    Pick(kind, way, {{0, 0}, to});
    Set(Setting::Place);
    markFirst();
    ReadPickedMember(state, state.pickMode);
    Set(Setting::Replace);
  };
  setTwice(MemberKind::Beam, 22, {12000, 0}, [&] { now().beams[1].dummy = true; });
  setTwice(MemberKind::Slab, 32, {12000, 5000}, [&] { now().slabs[0].shape = MemberShape::Rectangle, now().slabs[0].dummy = true; });
  EXPECT_EQ(std::tuple(+now().beams[1].dummy, +now().beams[2].dummy), std::tuple(1, 0));
  EXPECT_EQ(std::tuple(bool{now().slabs[0].dummy}, bool{now().slabs[1].dummy}), std::tuple(true, false));
}

TEST_F(PlaceMember, ReplacedFootingsProjectByTheirNewBase) {
  for (const Mm base : {1200, 2000}) {
    ContinuousFootingSectionRecord& section = now().sections.continuousFootings.emplace_back();
    section.name.set("J");
    section.baseWidth = base;
    section.stemWidth = section.stemHeight = section.baseThickness = 400;
  }
  for (const Mm x : {0, 6000}) {
    Pick(MemberKind::ContinuousFooting, 52, {{x, 0}, {x + 6000, 0}});
    Set(Setting::Place);
  }
  Pick(MemberKind::ContinuousFooting, 52, {{0, 0}, {12000, 0}});
  state.placement.footingPickStatus = PickStatus::Several;
  state.placement.section = 2;
  Set(Setting::Replace);
  EXPECT_EQ(RectangleOf(now().continuousFootings[0].baseOutline), Box({{-800, -1000}, {12800, 1000}}));
}

TEST_F(PlaceMember, GirdersSetAgainInOneLineKeepWhatIsTheirOwn) {
  now().sections.girders.push_back(BeamSection(500, 800));
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  const auto pick = [&] { Pick(MemberKind::Beam, 22, {{0, 0}, {12000, 0}}); };
  pick();
  Set(Setting::Place);
  Beam &first = now().beams[0], &second = now().beams[1];
  second.buildoutThickness[0] = 100;
  second.buildoutFlags.flags = takeoff::kLinesFixed;
  second.buildout.enteredLine[0] = 7;
  second.level = -100 / 5;  // a part of the line that was lowered is set again where it is
  for (const int section : {2, 1}) {
    pick();
    ReadPickedMember(state, state.pickMode);
    state.placement.section = section;
    state.placement.haunchStart = state.placement.haunchEnd = -1;
    state.placement.corrections = {};
    Set(Setting::Replace);
    ASSERT_EQ(now().beams.used, 2);
    EXPECT_EQ(Of(second.outline), (section == 2 ? Words4{1260, -50, 2340, 50} : Words4{1260, -40, 2340, 40}));
    EXPECT_EQ(std::tuple(+first.buildoutThickness[0], +second.buildoutThickness[0]), std::tuple(0, 100));
    EXPECT_EQ(std::tuple(+second.buildoutFlags.flags, +second.buildout.enteredLine[0], +second.level),
              std::tuple(+takeoff::kLinesFixed, 7, -20));
  }
  pick();
  ReadPickedMember(state, state.pickMode);
  state.placement.beam.buildoutThickness[0] = 50;  // changed in the panel: it holds for both
  Set(Setting::Replace);
  EXPECT_EQ(std::tuple(+first.buildoutThickness[0], +second.buildoutThickness[0]), std::tuple(50, 50));
}

TEST_F(PlaceMember, WhatWasSetAgainStandsWhereItStood) {
  Pick(MemberKind::IsolatedFooting, 41, {{0, 0}});
  state.currentFootingDepth = -2500;
  Set(Setting::Place);
  state.currentFootingDepth = -1500;
  ReadPickedMember(state, state.pickMode);
  Set(Setting::Replace);
  EXPECT_EQ(ToMm(now().isolatedFootings[0].level), -2500);

  Pick(MemberKind::Column, 12, {{0, 0}, {1000, 0}});
  state.placement.inclinedH1 = 500;
  Set(Setting::Place);
  Pick(MemberKind::Column, 11, {{0, 0}});  // by its foot alone
  EXPECT_TRUE(ReadPickedMember(state, state.pickMode).exists);
  Set(Setting::Replace);
  const Column& column = now().columns[0];
  EXPECT_EQ(std::tuple(now().columns.used, +column.inclined, ToMm(column.topX), ToMm(column.straightHeight)), std::tuple(1, 1, 1000, 500));

  Pick(MemberKind::Column, 11, {{6000, 0}});
  state.placement.across.offset = 12;  // no multiple of 5
  Set(Setting::Place);
  EXPECT_EQ(BoxOf(now().columns[1]).Width(), 600);
  Pick(MemberKind::Column, 11, {{9003, 0}});
  state.placement.across.offset = 0;
  Set(Setting::Place);
  EXPECT_EQ(BoxOf(now().columns[2]).Centre().x, ToMm(now().columns[2].referenceX));
}

TEST_F(PlaceMember, WhatEndsAtALoweredGirderIsFreeWhereverThatWasPicked) {
  Place({{0, 0}, {12000, 0}});
  Place({{9000, 0}, {9000, 5000}});
  const Beam& stem = now().beams[1];
  EXPECT_EQ(RectangleOf(stem.outline).low.y, 200);
  SetLevels(state, cad, kBeams, {{900, -100}, {1100, 100}}, -1000);
  EXPECT_EQ(RectangleOf(stem.outline).low.y, 0);
}

}  // namespace
}  // namespace plan
