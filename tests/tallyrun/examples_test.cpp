// Small tallies, row by row
#include "tests/tallyrun/tallied_project.h"

namespace {

using Options = TakeoffOptions;

std::string Rows(const IntermediateTallyTable& table, int rows) {  // code, keys, record id, record
  std::string text;
  for (int r = 0; r < rows; ++r) {
    const auto row = table.At(r);
    text += Format("%d %d %d %d %d, ", row.code, row.firstKey, row.secondKey, row.recordId, row.record);
  }
  return text;
}
std::string Rows(const auto& table) {  // row: key, kind of bars
  std::string text;
  for (int r = 0; r < table.kRows; ++r)
    if (const auto row = table.At(r); row.key != 0) text += Format("%d: %d %d, ", r, row.key, row.barKind);
  return text;
}

}  // namespace

TEST(Tally, TwoRecords) {
  TalliedProject project;
  project.Heading(2, 3);
  project.Add(SubtotalOf({1, 10.0}, {1, 50.0}, 0, 1, {0, 100}));
  project.Add(SubtotalOf({}, {}, 0, 2, {0, 0, 0, 0, 12}));
  project.Tally();
  EXPECT_EQ(project.bench.Boxes(), "");
  EXPECT_EQ(project.messages, "1824 0, 1525 0, ");

  EXPECT_EQ(project.Text("D-MID.DAT").size(), 4 * sizeof(TakeoffSubtotalRecord));
  EXPECT_EQ(project.Text("D-MID.DAT").substr(312), project.Text("D-MID.DAT").substr(0, 312));
  EXPECT_EQ(project.Option(Options::NextSubtotal), 3);
  const auto member = LoadIntermediateIndex({}, project.folder, TallyBy::Member, 0);
  EXPECT_EQ(Rows(*member, 9),
            "11 0 0 0 0, 17 0 0 0 0, 12 3 2 10001 1, 12 3 2 10001 2, 16 3 0 0 0, 13 3 0 0 1, 13 3 0 0 2, 0 0 0 0 0, 0 0 0 0 0, ");
  EXPECT_EQ(member->TotalsAt(1).concrete, 10.0);
  EXPECT_EQ(member->TotalsAt(1).bars[1], 100.0);
  EXPECT_EQ(member->TotalsAt(2).barKind, 2);
  EXPECT_EQ(Rows(*LoadIntermediateIndex({}, project.folder, TallyBy::Storey, 0), 8),
            "11 0 0 0 0, 17 0 0 0 0, 12 2 3 10001 3, 12 2 3 10001 4, 16 2 0 0 0, 13 2 0 0 1, 13 2 0 0 2, 0 0 0 0 0, ");
  EXPECT_EQ(Rows(*LoadGroupGrandTally({}, project.folder, TallyBy::Member, 0)), "1: 3 1, 2: 3 2, 31: 150 0, 32: 153 1, 33: 153 2, ");
  EXPECT_EQ(Rows(*LoadGrandTally({}, project.folder, TallyBy::Storey)),
            "1: -65534 1, 2: -65534 2, 31: 150 0, 32: 153 1, 33: 153 2, 34: 153 0, 35: 153 0, 36: 153 0, ");
  constexpr struct {
    int word, value;
  } kCounters[] = {{Options::MemberTally, 9},       {Options::StoreyTally, 9},         {Options::MemberGroupGrand, 38},
                   {Options::StoreyGrand, 38},      {Options::StoreyConcreteGrand, 1}, {Options::MemberTally + 1, 1},
                   {Options::StoreyTally + 4, 1},   {Options::TallyVersion, 2},        {Options::StoreyGroupGrand + 1, 1},
                   {Options::BuildoutPageSlots, 1}, {Options::StoreyBuildoutGrand, 1}};
  for (const auto& [word, value] : kCounters) EXPECT_EQ(project.Option(word), value) << word;
  EXPECT_EQ(Rows(*LoadGroupGrandTally({}, project.folder, TallyBy::Member, 4)), "");
}

TEST(Tally, ReferenceBuilding) {
  TalliedProject project;
  const struct {
    int storey, category;
    TakeoffSubtotalRecord record;
  } kSubtotals[] = {{1, 1, SubtotalOf({1, 7.20}, {1, 16.80}, 0, 1, {0, 162.00})},
                    {2, 3, SubtotalOf({1, 5.04}, {1, 30.07}, 0, 1, {246.40, 0, 0, 0, 137.92})},
                    {2, 3, SubtotalOf({}, {}, 0, 2, {0, 0, 0, 0, 32})},
                    {2, 4, SubtotalOf({1, 6.92}, {1, 38.99}, 0, 1, {246.40, 0, 0, 0, 220.80})},
                    {2, 6, SubtotalOf({1, 4.70}, {1, 31.36}, 0, 1, {725.00})},
                    {2, 7, SubtotalOf({1, 2.62}, {1, 29.16}, 0, 1, {100.50, 112.00})}};
  int category = 0;
  for (const auto& subtotal : kSubtotals) {
    if (subtotal.category != category) {  // each kind of members begins a page
      project.NewPage();
      project.Heading(subtotal.storey, category = subtotal.category);
    }
    project.Add(subtotal.record);
  }
  project.NewPage();
  project.Tally();
  EXPECT_EQ(project.Option(1), 226);

  EXPECT_EQ(
      Rows(*LoadIntermediateIndex({}, project.folder, TallyBy::Member, 0), 24),
      "11 0 0 0 0, 17 0 0 0 0, 12 1 1 10001 1, 16 1 0 0 0, 13 1 0 0 1, 0 0 0 0 0, "
      "12 3 2 10002 2, 12 3 2 10002 3, 16 3 0 0 0, 13 3 0 0 2, 13 3 0 0 3, 0 0 0 0 0, 12 4 2 10003 4, 16 4 0 0 0, 13 4 0 0 4, 0 0 0 0 0, "
      "12 6 2 10004 5, 16 6 0 0 0, 13 6 0 0 5, 0 0 0 0 0, 12 7 2 10005 6, 16 7 0 0 0, 13 7 0 0 6, 0 0 0 0 0, ");
  EXPECT_EQ(Rows(*LoadIntermediateIndex({}, project.folder, TallyBy::Storey, 0), 15),
            "11 0 0 0 0, 17 0 0 0 0, 12 1 1 10001 7, 16 1 0 0 0, 13 1 0 0 1, 0 0 0 0 0, 12 2 3 10001 8, 12 2 3 10001 9, 12 2 4 10001 10, "
            "12 2 6 10001 11, 12 2 7 10001 12, 16 2 0 0 0, 13 2 0 0 2, 13 2 0 0 3, 0 0 0 0 0, ");
  const auto byMember = LoadGroupGrandTally({}, project.folder, TallyBy::Member, 0);
  EXPECT_EQ(Rows(*byMember), "1: 1 1, 2: 3 1, 3: 3 2, 4: 4 1, 5: 6 1, 6: 7 1, 31: 150 0, 32: 153 1, 33: 153 2, ");
  const auto byStorey = LoadGroupGrandTally({}, project.folder, TallyBy::Storey, 0);
  EXPECT_EQ(Rows(*byStorey), "1: 1 1, 2: 2 1, 3: 2 2, 31: 150 0, 32: 153 1, 33: 153 2, ");
  const auto grandByMember = LoadGrandTally({}, project.folder, TallyBy::Member);
  EXPECT_EQ(Rows(*grandByMember),
            "1: 1 1, 2: 3 1, 3: 3 2, 4: 4 1, 5: 6 1, 6: 7 1, 31: 150 0, 32: 153 1, 33: 153 2, 34: 153 0, 35: 153 0, 36: 153 0, ");

  const auto text = [](const auto& concrete, const auto& formwork, const auto& bars, const auto& welds) {
    return Format("%.2f %.2f %.2f %.2f %.2f %.2f %.2f", concrete[0], formwork[0], bars[0], bars[1], bars[2], bars[4], welds[4]);
  };
  const char* kTotals = "26.48 146.38 1318.30 274.00 0.00 358.72 32.00";
  EXPECT_EQ(text(byMember->At(32).concrete, byMember->At(32).formwork, byMember->At(32).bars, byMember->At(33).bars), kTotals);
  EXPECT_EQ(text(byStorey->At(32).concrete, byStorey->At(32).formwork, byStorey->At(32).bars, byStorey->At(33).bars), kTotals);
  const auto grandByStorey = LoadGrandTally({}, project.folder, TallyBy::Storey);
  for (const GrandTallyTable* table : {grandByMember.get(), grandByStorey.get()})
    EXPECT_EQ(text(table->At(32).concrete, table->At(32).formwork, table->At(32).bars[0], table->At(33).bars[0]), kTotals);

  constexpr struct {
    int word, value;
  } kCounters[] = {{Options::MemberTally, 25},        {Options::StoreyTally, 16},       {Options::MemberGroupGrand, 38},
                   {Options::StoreyGroupGrand, 38},   {Options::MemberGrand, 38},       {Options::StoreyGrand, 38},
                   {Options::MemberConcreteGrand, 5}, {Options::StoreyConcreteGrand, 2}};
  for (const auto& [word, value] : kCounters) EXPECT_EQ(project.Option(word), value) << word;
}
