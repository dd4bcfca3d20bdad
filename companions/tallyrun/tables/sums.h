// What the take-off counted, summed by storey and category
#pragma once
#include <array>
#include <map>
#include <span>
#include <vector>

#include "common/records/key_plan.h"
#include "common/records/results.h"
#include "common/tally/grand_tally.h"

namespace tally {

constexpr int kGroups = 5, kStoreys = kMostStoreys + 1, kNamedCategories = 30;
constexpr int kOther = 31;  // category その他 comes last everywhere

enum class Order { ByMember, ByStorey, ByMemberInStorey };  // the last one: each storey as a table of its own, on new pages

struct Sums {
  // In the order of the tables
  static constexpr std::array kBarKinds = {+kLengths,
                                           +kEqualWelds,
                                           +kSpirals,
                                           +kWelds,
                                           +kUnequalWelds,
                                           +kMarkedLengths,
                                           kSecondLine + kLengths,
                                           kSecondLine + kEqualWelds,
                                           kSecondLine + kSpirals,
                                           kSecondLine + kWelds,
                                           kSecondLine + kUnequalWelds};
  struct Group {
    std::array<std::array<double, 8>, kBarKinds.size()> bars = {};
    std::array<std::array<double, 8>, 2> couplers = {}, anchorPlates = {};  // [line]
  };
  std::array<double, 8> concrete = {};
  std::array<double, 12> formwork = {};
  std::array<Group, kGroups> groups = {};

  // What there is, side by side: the first kind of concrete, of formwork and of bars, then the second ones ...
  // Concrete and formwork stand in the tables of the first group only; every other place would print them once per group.
  std::vector<TakeoffSubtotalRecord> Records(int group) const;
  std::vector<GroupGrandTallyRow> GrandRows(int group, int key) const;
  bool Empty() const;
  GrandQuantities ForAllGroups(std::span<const int> highStrengthBars) const;
};
bool IsSound(const TakeoffSubtotalRecord& record);
void Add(Sums& sums, const TakeoffSubtotalRecord& record);  // a sound one

struct Place {
  int storey = 0, category = 0;  // 0: all
  auto operator<=>(const Place&) const = default;
};
class SumsByPlace {
 public:
  Sums& In(Place cell) { return sums_[cell]; }
  void Complete();                                  // then those of whole storeys, of whole categories and of everything are known, too
  const Sums& Of(Place place) const;                // empty when there is nothing
  std::vector<Place> Storeys() const;               // that have any quantity, ascending
  std::vector<Place> Categories(int storey) const;  // of all storeys: 0

 private:
  std::map<Place, Sums> sums_;
};

}  // namespace tally
