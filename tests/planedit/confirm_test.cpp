// A member that is read into the member set and confirmed without a change stays as it is, to the last word
#include <functional>

#include "planedit/dialogs/members/member_panel.h"
#include "planedit/placement/place_member.h"
#include "tests/planedit/dialogs/desk.h"

namespace plan {
namespace {

class Confirm : public Desk {
 protected:
  Confirm() {
    now().sections.columns.push_back(ColumnSection(400, 800));
    now().sections.isolatedFootings.resize(1);
    now().sections.isolatedFootings[0].sizeX = 2000;
    now().sections.isolatedFootings[0].sizeY = 1500;
    ContinuousFootingSectionRecord footing{};
    footing.baseThickness = 300;
    footing.baseWidth = 1200;
    now().sections.continuousFootings = {footing, footing, footing};
    for (int section = 1; section < 3; ++section) {
      now().sections.continuousFootings[static_cast<std::size_t>(section)].stemHeight = 700;
      now().sections.continuousFootings[static_cast<std::size_t>(section)].stemWidth = 400;
    }
    now().sections.continuousFootings[2].baseThickness = 0;
    state.currentFootingDepth = -1500;
    window->message = [this](ui::Message message) {
      if (message.number == UM_CHILD_RESULT) SetMember(state, host, cad, static_cast<Setting>(message.value));
      return Hear(message);
    };
  }
  void Pick(MemberKind kind, int pickMode, const std::vector<Point>& points) {
    state.currentKind = kind;
    state.pickMode = plan::PickMode{pickMode};
    state.picked = {static_cast<int>(points.size()), {}};
    std::ranges::copy(points, state.picked.at.begin());
  }
  template <class Row, class Record>
  void ExpectUnchanged(MemberTable<Row>& members, Record) {
    ASSERT_EQ(members.used, 1);
    const Record before = members[0];
    Open<Cad_7>(*this);
    for (int key = 0; key < 6 && told.empty(); ++key) Keys("\n");
    EXPECT_EQ(Told(), "201=2 ");
    EXPECT_EQ(members.used, 1);
    Record after = members[0];
    for (std::size_t word = 0; word < sizeof(Record) / 4; ++word)
      EXPECT_EQ(reinterpret_cast<const I32*>(&after)[word], reinterpret_cast<const I32*>(&before)[word]) << "word " << word;
    members.slots.assign(kRoom, {});
    members.used = 0;
  }
};

TEST_F(Confirm, Columns) {
  for (const int code : {-1, 0, 1}) {
    for (const int pickMode : {11, 12}) {
      SCOPED_TRACE(testing::Message() << "way " << pickMode << ", alignment " << code);
      Pick(MemberKind::Column, pickMode, {{6000, 3000}, {7000, 3000}});
      state.placement = {.section = 2, .digit = 3, .across = {code, 75}, .horizontal = {-code, 100}, .corrections = {}, .formwork = {}};
      state.placement.inclinedH2 = 3000;
      SetMember(state, host, cad, Setting::Place);
      Column& column = now().columns[0];
      column.face[1].secondFormwork = 3;
      column.face[1].firstLength = 200;
      column.studColumn = pickMode == 11;
      column.buildoutThickness[2] = 80;
      column.buildoutAnchorFlags = 2;
      column.buildoutTallyGroup = 4;
      column.concreteKind.value = 5;
      column.cageType = 1;
      column.dummy = true, column.rotation = 3;
      ExpectUnchanged(now().columns, ColumnPlacementRecord{});
    }
  }
}

TEST_F(Confirm, IsolatedFootings) {
  for (const int code : {-1, 0, 1}) {
    Pick(MemberKind::IsolatedFooting, 41, {{6000, 3000}});
    state.placement = {};
    state.placement.section = state.placement.digit = 1;
    state.placement.across = {code, 300};
    SetMember(state, host, cad, Setting::Place);
    now().isolatedFootings[0].concreteKind = 2;
    ExpectUnchanged(now().isolatedFootings, IsolatedFootingPlacementRecord{});
  }
}

TEST_F(Confirm, LinesInAllDirections) {
  AddColumn(0, 0);
  for (const Point end : {Point{6000, 0}, Point{0, 6000}, Point{6000, 3000}, Point{6000, -3000}}) {
    for (const int code : {-1, 0, 1}) {
      const auto place = [&](MemberKind kind, int pickMode, int section, int rise) {
        SCOPED_TRACE(testing::Message() << "to " << end.x << ", " << end.y << ", way " << pickMode << ", section " << section
                                        << ", alignment " << code);
        Pick(kind, pickMode, {end, {0, 0}});
        state.placement = {};
        state.placement.section = section;
        state.placement.arc[1] = rise;
        (end.y == 0 ? state.placement.horizontal : state.placement.across) = {code, 50};
        SetMember(state, host, cad, Setting::Place);
        if (kind == MemberKind::ContinuousFooting) return ExpectUnchanged(now().continuousFootings, ContinuousFootingPlacementRecord{});
        Beam& beam = now().beams[0];
        beam.dummy = true, beam.turned = 2;
        beam.soffit1Formwork = 3;
        beam.adjustWidth = -40;
        beam.endFormwork = 4;
        beam.endFormworkAtBoth = 1;
        beam.extensionRate = 11000;
        beam.extensionDirection = 1;
        beam.concreteKind = 5;
        beam.spliceCounts = 0x21;
        beam.topBarLengthAtStart = 1500;
        beam.buildoutThickness[0] = 100;
        beam.slabThickness[1] = 180;
        ExpectUnchanged(now().beams, BeamPlacementRecord{});
      };
      place(MemberKind::Beam, 22, 1, 0);
      place(MemberKind::Beam, 26, 1, 1000);
      for (const int section : {1, 2, 3}) place(MemberKind::ContinuousFooting, 52, section, 0);
    }
  }
}

TEST_F(Confirm, Slabs) {
  const struct {
    int pickMode;
    std::vector<Point> corners;
  } cases[] = {{32, {{0, 0}, {6000, 5000}}},
               {33, {{0, 0}, {6000, 0}, {0, 5000}}},
               {34, {{0, 0}, {6000, 0}, {7000, 5000}, {0, 5000}}},
               {36, {{0, 0}, {6000, 0}}}};
  for (const auto& [pickMode, corners] : cases) {
    SCOPED_TRACE(pickMode);
    for (const Segment side : {Segment{{0, 0}, {6000, 0}}, {{0, 5000}, {6000, 5000}}, {{0, 0}, {0, 5000}}, {{6000, 0}, {6000, 5000}}})
      Place(side);
    Pick(MemberKind::Slab, pickMode, corners);
    state.placement = {};
    state.placement.section = 1;
    state.placement.arc[1] = 1000;
    SetMember(state, host, cad, Setting::Place);
    Slab& slab = now().slabs[0];
    slab.longSideDirection = pickMode == 32 ? 2 : 0;
    slab.sideFormwork = 3;
    slab.concreteKind = 1;
    slab.openingKind = SlabOpeningKind::Circle;
    ExpectUnchanged(now().slabs, SlabPlacementRecord{});
  }
}

TEST_F(Confirm, ASlabThatIsSetAgainOnTheGroundLosesItsFormworkButNotWhatWasChosen) {
  auto& sections = now().sections.slabs;
  sections.resize(3, sections[0]);
  sections[1].kindCode = 200;  // on the ground
  for (const Segment side : {Segment{{0, 0}, {6000, 0}}, {{0, 5000}, {6000, 5000}}, {{0, 0}, {0, 5000}}, {{6000, 0}, {6000, 5000}}})
    Place(side);
  const struct { int section, chosen, bottom; } cases[] = {{2, 1, 0}, {3, 1, 1}, {3, 4, 4}};
  for (const auto& [section, chosen, bottom] : cases) {
    SCOPED_TRACE(testing::Message() << "section " << section << ", formwork " << chosen);
    now().slabs.used = 0;
    Pick(MemberKind::Slab, 32, {{0, 0}, {6000, 5000}});
    state.placement = {};
    state.placement.section = 1;
    SetMember(state, host, cad, Setting::Place);
    now().slabs[0].bottomFormwork = chosen;
    Open<Cad_7>(*this);
    Keys(std::to_string(section) + "\n");
    for (int key = 0; key < 6 && told.empty(); ++key) Keys("\n");
    EXPECT_EQ(Told(), "201=2 ");
    EXPECT_EQ(std::pair(+now().slabs[0].section, +now().slabs[0].bottomFormwork), std::pair(section, bottom));
  }
}

}  // namespace
}  // namespace plan
