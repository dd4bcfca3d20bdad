#include "companions/tallyxls/check_list.h"

#include <gtest/gtest.h>

#include <bit>
#include <memory>
#include <vector>

namespace {

TakeoffDetailRecord Row(const char* symbol, double concrete, double formwork, int mark = 0) {
  TakeoffDetailRecord record{};
  record.symbol.set(symbol);
  record.mark = mark;
  record.concreteVolume = concrete;
  record.formworkArea = formwork;
  return record;
}
TakeoffDetailRecord Positions(const char* symbol, int places) {
  TakeoffPositionRecord record{};
  record.symbol.set(symbol);
  record.places = places;
  return std::bit_cast<TakeoffDetailRecord>(record);
}

TEST(CheckList, SumsTheRowsOfAMemberInItsStorey) {
  KeyPlan plan{};
  plan.aboveGround = 1;
  plan.storeyName[0].set("基礎階");
  plan.storeyName[1].set("1F");
  plan.tallyName[2].set("柱");
  const std::vector<TakeoffDetailRecord> details = {
      Positions("C1    ", 4),       Positions("      ", 0), Row("C1    ", 5.04, 33.6), Row("      ", 0, 0.5),
      Row(" G1   ", 0, -2.56, '-'), Positions("C1    ", 2), Row("C1    ", 1, 2),       Row("F\"1", 7.2, 16.8),
  };
  const auto map = std::make_unique<DetailPageMap>();
  const std::vector<std::pair<int, int>> slots = {{103, 202}, {0, 0},   {500, 1}, {500, 2}, {200, 3},   {200, 4}, {200, 5},
                                                  {500, 6},   {200, 7}, {600, 0}, {300, 1}, {100, 101}, {200, 8}, {200, 99}};
  for (std::size_t i = 0; i < slots.size(); ++i) {
    map->lineCode[i] = slots[i].first;
    map->record[i] = slots[i].second;
  }
  CheckList list;
  list.Read(*map, static_cast<int>(slots.size()), details);
  EXPECT_EQ(list.Table(plan),
            "階,集計区分,符号,か所,コンクリート(m3),型枠(m2)\r\n"
            "\"基礎階\",\"その他\",\"F\"\"1\",0,7.20,16.80\r\n"
            "\"1F\",\"柱\",\"C1\",6,6.04,33.54\r\n");
}

}  // namespace
