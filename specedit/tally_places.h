// The eight tally columns of a group that follow its standard diameters: the bars of a high-strength product, then as many
// of the group's further diameters as fit
#pragma once
#include <string>
#include <vector>

#include "common/records/spec.h"

namespace specedit {

class TallyPlaces {
 public:
  static constexpr int kPlaces = EstimationSpec::kHighStrengthBars;

  TallyPlaces(const EstimationSpec& spec, int group);  // as they are stored there
  void StoreIn(EstimationSpec& spec) const;

  void ChooseProduct(int choice, const LibraryProductRecord& product);  // 0 and an empty one: none
  void Reset();                                                         // all bars of the product are back
  void Drop(int place);                                                 // one of them makes room for the next diameter

  int Choice() const { return choice_; }
  std::string_view Product() const { return product_.name.view(); }  // by its name: the library may be in another order than it was
  std::string_view Mark() const { return product_.mark.view(); }
  std::string Label(int place) const;  // "U13", "D35"; empty
  bool IsProductBar(int place) const { return place < productBars_; }
  bool IsFull() const { return !places_.back().name.empty(); }
  bool CrowdsOut() const;   // a diameter of the group has no place
  bool WouldCrowd() const;  // the product has more bars than fit beside all further diameters

 private:
  struct Bar {
    std::string name;
    double weight = 0;
    int lossRate = 0;  // of a product bar
  };
  Bar Stored(int place) const;
  Bar Further(int entry) const;
  int EntryOf(std::string_view name) const;  // among the further diameters; -1: none

  const EstimationSpec& spec_;
  int group_, choice_, productBars_;
  LibraryProductRecord product_{};
  std::vector<Bar> places_;
};

int HighStrengthBarsOf(const EstimationSpec& spec, int group);
void WeighTallyColumns(EstimationSpec& spec, int group);  // by the weights of the diameters; no loss is left where no bar is

}  // namespace specedit
