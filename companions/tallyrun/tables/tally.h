// The whole tally: from what the take-off wrote to every table that is printed
#pragma once
#include "common/records/settings.h"
#include "companions/tallyrun/tables/buildouts.h"

namespace tally {

struct Subtotal {
  ListedRecord listed;
  TakeoffSubtotalRecord content;
};
struct Source {
  std::vector<Subtotal> subtotals;  // in the order of the detail list
  int damaged = 0;                  // left out
  int nextRecord = 1;               // of D-MID.DAT
  std::vector<BuildoutMember> buildouts;
  LineRules buildoutRules;
  std::array<int, kGroups> highStrengthBars = {};
  int buildoutPageRows = GroupGrandTallyTable::kPageRows;
};
// Follows a volume of the detail list: its headings tell storey and category of the subtotals below, also on later pages.
class DetailListReader {
 public:
  DetailListReader(Source& source, std::span<const TakeoffSubtotalRecord> records) : source_(source), records_(records) {}
  void Read(int volume, const DetailPageMap& map, int slots);

 private:
  Source& source_;
  std::span<const TakeoffSubtotalRecord> records_;
  Place cell_;
};

struct Tally {
  std::vector<TakeoffSubtotalRecord> ownRecords;  // follow those of the take-off in D-MID.DAT
  std::array<IntermediateTally, kGroups> member, storey;
  std::array<std::vector<GroupGrandTallyRow>, kGroups> memberGroupGrand, storeyGroupGrand;
  std::vector<GrandTallyRow> memberGrand, storeyGrand;
  int memberLines = 0, storeyLines = 0;  // as the tables of concrete and formwork are counted

  BuildoutList buildouts;
  IntermediateTally buildoutMember, buildoutStorey;
  std::vector<GroupGrandTallyRow> buildoutMemberGroupGrand, buildoutStoreyGroupGrand;
  std::vector<GrandTallyRow> buildoutMemberGrand, buildoutStoreyGrand;
  int buildoutMemberLines = 0, buildoutStoreyLines = 0;

  int damaged = 0;
  bool Fits() const;
};
Tally MakeTally(const Source& source, bool perStorey);

// The words from which the reports take their pages. An empty tally offers no report.
void SetCounters(TakeoffOptions& options, const Tally& tally);

}  // namespace tally
