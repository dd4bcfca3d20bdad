// Whatever was taken off, every table adds up to it
#include <cstring>

#include "tallyprint/data/results.h"
#include "tests/tallyrun/tallied_project.h"

namespace {

struct Case {
  const char* name;
  int highStrength, storeys, tallyOptions;
};
std::ostream& operator<<(std::ostream& out, const Case& one) { return out << one.name; }

struct Totals : GrandQuantities {
  double otherBars = 0;  // quantities of kind 9 stand in no grand tally
  void Add(int group, int barKind, const auto& bars, int highStrength) {
    const auto kind = std::ranges::find(kBarKinds, barKind % 10) - kBarKinds.begin();
    for (int value = 0; value < 8; ++value)
      if (kind < 5) this->bars[kind][group][GrandTallyColumn(barKind, value, highStrength)] += bars[value];
    if (barKind == 9) otherBars += bars[7];
  }
  void Add(const TakeoffSubtotalRecord& record, int highStrength) {
    if (record.concreteKind != 0) concrete[static_cast<std::size_t>(record.concreteKind) - 1] += record.concreteVolume;
    if (record.formworkKind != 0) formwork[static_cast<std::size_t>(record.formworkKind) - 1] += record.formworkArea;
    Add(record.barGroup, record.rowCode, record.bars, highStrength);
    for (int value = 0; value < 8 && record.rowCode != 0; ++value) {
      const int column = GrandTallyColumn(record.rowCode, value, highStrength);
      couplers[record.barGroup][column] += record.mechanicalJoints[value];
      anchorPlates[record.barGroup][column] += record.anchorPlates[value];
    }
  }
};

void ExpectSame(const Totals& expected, const Totals& found, const char* what) {
  const auto* one = reinterpret_cast<const double*>(&expected);
  const auto* other = reinterpret_cast<const double*>(&found);
  for (std::size_t i = 0; i < sizeof(Totals) / sizeof(double); ++i) ASSERT_NEAR(one[i], other[i], 1e-6) << what << ", quantity " << i;
}

class SumsTest : public testing::TestWithParam<Case> {
 protected:
  SumsTest() : project(GetParam().storeys - 1) {
    project.Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
      for (I32& count : spec.highStrengthCount) count = GetParam().highStrength;
    });
  }

  void AddRandomSubtotals() {
    ::AddRandomSubtotals(project, GetParam().storeys);
    for (const TakeoffSubtotalRecord& record : project.records) all.Add(record, GetParam().highStrength);
  }

  Totals InRecords(TallyBy by) {  // that stand in the intermediate tables
    Totals found;
    TallySubtotals subtotals({}, project.folder);
    for (int group = 0; group < 5; ++group) {
      const auto table = LoadIntermediateIndex({}, project.folder, by, group);
      for (int r = 0; r < table->kRows; ++r) {
        if (table->At(r).code != table->kMember) continue;
        TakeoffSubtotalRecord record = *subtotals.Find(table->At(r));
        EXPECT_TRUE(by == TallyBy::Member || record.barGroup == group);
        EXPECT_TRUE(group == 0 || record.concreteKind + record.formworkKind == 0);
        if (record.barGroup != group) record.rowCode = 0;  // another group's tab shows these bars
        found.Add(record, GetParam().highStrength);
      }
    }
    return found;
  }
  Totals InTotalLines(TallyBy by) {
    Totals found;
    for (int group = 0; group < 5; ++group) {
      const auto table = LoadIntermediateIndex({}, project.folder, by, group);
      for (int r = 0; r < table->kRows; ++r) {
        if (table->At(r).code != table->kTotal) continue;
        const auto totals = table->TotalsAt(table->At(r).record);
        if (totals.concreteKind != 0) found.concrete[static_cast<std::size_t>(totals.concreteKind) - 1] += totals.concrete;
        if (totals.formworkKind != 0) found.formwork[static_cast<std::size_t>(totals.formworkKind) - 1] += totals.formwork;
        found.Add(group, totals.barKind, totals.bars, GetParam().highStrength);
      }
    }
    std::memcpy(found.couplers, all.couplers, sizeof found.couplers * 2);  // no totals of these are listed
    return found;
  }
  Totals InGroupGrand(TallyBy by) {
    Totals found;
    for (int group = 0; group < 5; ++group) {
      const auto table = LoadGroupGrandTally({}, project.folder, by, group);
      for (int r = 0; r < table->kRows; ++r) {
        const GroupGrandTallyRow row = table->At(r);
        if (row.Code() != kGrandTotal) continue;
        for (std::size_t i = 0; i < 4; ++i) found.concrete[i + (row.concreteHalf ? 4 : 0)] += row.concrete[i];
        for (std::size_t i = 0; i < 6; ++i) found.formwork[i + (row.formworkHalf ? 6 : 0)] += row.formwork[i];
        found.Add(group, row.barKind, row.bars, GetParam().highStrength);
        for (int value = 0; value < 8; ++value) {
          const int column = GrandTallyColumn(row.barKind, value, GetParam().highStrength);
          found.couplers[group][column] += row.couplers[static_cast<std::size_t>(value)];
          found.anchorPlates[group][column] += row.anchorPlates[static_cast<std::size_t>(value)];
        }
      }
    }
    return found;
  }
  Totals InGrand(TallyBy by) {
    Totals found;
    const auto table = LoadGrandTally({}, project.folder, by);
    for (int r = 0; r < table->kRows; ++r) {
      const GrandTallyRow row = table->At(r);
      if (row.Code() != kGrandTotal) continue;
      const auto kind = std::ranges::find(Totals::kBarKinds, row.barKind) - Totals::kBarKinds.begin();
      for (std::size_t i = 0; i < 8; ++i) found.concrete[i] += row.concrete[i];
      for (std::size_t i = 0; i < 12; ++i) found.formwork[i] += row.formwork[i];
      for (std::size_t group = 0; group < 5; ++group) {
        for (std::size_t column = 0; column < 16; ++column) {
          if (kind < 5) found.bars[kind][group][column] += row.bars[group][column];
          found.couplers[group][column] += row.couplers[group][column];
          found.anchorPlates[group][column] += row.anchorPlates[group][column];
        }
      }
    }
    found.otherBars = all.otherBars;
    return found;
  }

  TalliedProject project;
  Totals all;
};

int PagesTo(int code, const auto& table) {  // of the last row with this code
  int pages = 0;
  for (int r = 0; r < table.kRows; ++r)
    if (table.At(r).Code() == code) pages = r / table.kPageRows + 1;
  return pages;
}

}  // namespace

TEST_P(SumsTest, EveryTableAddsUpAndIsCountedInPages) {
  AddRandomSubtotals();
  project.Tally(GetParam().tallyOptions);
  ASSERT_EQ(project.bench.Boxes(), "");
  const Session session = project.Opened();
  const bool apart = session.ConcreteApart();
  for (const TallyBy by : {TallyBy::Member, TallyBy::Storey}) {
    const char* what = by == TallyBy::Member ? "by member" : "by storey";
    ExpectSame(all, InRecords(by), what);
    ExpectSame(all, InTotalLines(by), what);
    ExpectSame(all, InGroupGrand(by), what);
    ExpectSame(all, InGrand(by), what);

    const auto reports = CountReportPages(session.options, 2);
    const int grand = by == TallyBy::Member ? kMemberGrand : kStoreyGrand;
    EXPECT_EQ(reports[static_cast<std::size_t>(grand)].count,
              apart ? 0 : PagesTo(kGrandTotal, *LoadGroupGrandTally({}, project.folder, by, 2)));
    EXPECT_EQ(reports[static_cast<std::size_t>(grand) + 1].count,
              apart ? PagesTo(kGrandTotal, *LoadGrandTally({}, project.folder, by)) : 0);
  }
  constexpr int kGroups[] = {0, 1, 2, 3, 4};
  Session merging = session;
  merging.options.word[TakeoffOptions::TallyOptions] = 0;
  const auto merged = LoadStoreyBars({}, merging, kGroups), written = LoadGrandTally({}, project.folder, TallyBy::Storey);
  EXPECT_EQ(std::memcmp(merged.get(), written.get(), sizeof(GrandTallyTable)), 0);
}

INSTANTIATE_TEST_SUITE_P(Buildings, SumsTest,
                         testing::Values(Case{"plain", 0, 4, 0}, Case{"4 high-strength bars, storey by storey", 4, 9, 1},
                                         Case{"6 high-strength bars, bars apart", 6, 20, 2},
                                         Case{"8 high-strength bars, 51 storeys", 8, 51, 0}, Case{"both options", 4, 51, 3}));
