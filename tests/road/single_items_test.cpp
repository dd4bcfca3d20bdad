// Stairs, single walls and single items are not entered in the suite: their files come from outside, here from the test
#include "common/records/single_items.h"

#include "tests/road/road.h"

namespace {

enum TallyGroup { kWalls = 7, kStairs, kMiscellaneous };
constexpr int kFirstFloor = 2;  // the foundation is storey 1

StairRecord Stair() {  // one straight flight on an inclined slab
  StairRecord stair{};
  stair.symbol.set("K1");
  stair.construction = 10;
  stair.tallyGroups = kStairs * 100 + kStairs;
  stair.firstStorey = stair.lastStorey = kFirstFloor;
  stair.flightCode[0] = 1001;
  StairRecord::Flight& flight = stair.flight[0];
  flight.steps = 10, flight.thickness = 150, flight.width = 1200, flight.rise = 180, flight.tread = 250;
  stair.formwork[0] = 0x11111;
  return stair;
}

SingleWallRecord Wall() {  // 5000 x 3000 of W1, free all round
  SingleWallRecord wall{};
  wall.symbol.set("W10");
  wall.section = wall.places = wall.edgeJointsAndForm = 1;
  wall.tallyGroup = kWalls;
  wall.firstStorey = wall.lastStorey = kFirstFloor;
  wall.length = 1000, wall.height = 600;
  wall.formwork = 0x11110;
  return wall;
}

SingleMiscIndexRecord Item() {  // of one line, in three places
  SingleMiscIndexRecord item{};
  item.name.set("M1");
  item.places = 3;
  item.tallyGroup = kMiscellaneous;
  item.firstStorey = item.lastStorey = kFirstFloor - 1;  // here they count from 0
  item.line[0][0] = 1, item.inUse[0][0] = '1';
  return item;
}

BuildoutLineRecord ItemLine() {  // 0.3 x 0.4 x 2 m with 2 x 2 D16 of 2.1 m
  BuildoutLineRecord line{};
  line.concreteWidth = 0.3, line.concreteHeight = 0.4, line.concreteLength = 2, line.concreteVolume = 0.24;
  line.concretePlaces = line.concreteKind = 1;
  line.barSize = 3, line.barLength = 2.1, line.bars = 2, line.places = 2, line.totalLength = 8.4;
  return line;
}

TEST_F(Road, ItemsFromOutsideAreTakenOff) {
  BeginProject();
  RegisterWall();
  const auto put = [&](const char* file, auto record) { ASSERT_TRUE(platform::Replace(PathOf(folder, file), BytesOf(record))); };
  put("q-k.dat", Stair());
  put("q-w.dat", Wall());
  put("zindx.dat", Item());
  put("z-trn.dat", ItemLine());
  ASSERT_TRUE(UpdateRecord<KeyPlan>({}, PathOf(folder, "kpl.dat"),
                                    [](KeyPlan& plan) { plan.nextStair = plan.nextSingleWall = plan.nextMiscItem = 2; }));

  TakeOff("[F2]+[F10]");  // all kinds of members
  PrintReports();
  // clang-format off
  ExpectPrinted({
      {"SYUKEI_DBUZ1_LST", " 壁 2.70 31.08 80.00 89.96"},  // 2 x 15 + 2 x 0.54 m2; 16 x 5.0 m; 26 x (3.0 + a lap of 35 x 13) m
      {"SYUKEI_DBUZ1_LST", " 階段 0.82 9.93"},             // 1.2 x 3.081 x 0.223 m3; soffit 3.70, risers 2.16, treads 2.70, sides 1.37
      {"SYUKEI_DBUZ1_LST", " 雑 0.72 25.20"},
  });
  // clang-format on
}

}  // namespace
