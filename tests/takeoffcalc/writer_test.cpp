// The frame of a step and what the writer leaves for hand-filled rows
#include <signal.h>
#include <sys/resource.h>

#include <map>
#include <random>

#include "takeoffcalc/engine/step_frame.h"
#include "tests/takeoffcalc/project.h"

using namespace engine;

namespace {

constexpr int kColumnsPending = TakeoffOptions::KindPending + 3;

class HandFilled : public MemberModule {  // columns whose rows come from the test
 public:
  HandFilled(TakeoffEngineState& engine, std::function<void(TakeoffEngineState&)> fill) : e_(engine), fill_(std::move(fill)) {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits = {EngineStatus::Columns, kColumnsPending, 1, "柱"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return true; }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int storey) override { return e_.project->Block<ColumnPlacementRecord>(storey).range; }
  void BuildMembers(std::vector<MemberRow>& members) override {
    int place = 0;
    for (const ColumnPlacementRecord& column : e_.project->Block<ColumnPlacementRecord>(e_.storey).records)
      members.push_back({place++, 0, {column.section}, {101, 101}});
  }
  void TakeoffGroup(std::span<const MemberRow> group) override {
    groups.push_back(static_cast<int>(group.size()));
    BeginBlock(e_, 1, 1, "C1");
    e_.csv.SetSection("C1");
    fill_(e_);
    e_.out->EmitMemberResult(true);
  }
  std::vector<int> groups;

 private:
  TakeoffEngineState& e_;
  std::function<void(TakeoffEngineState&)> fill_;
  idx_uc index_;
};

class WriterTest : public testing::Test {
 protected:
  void Columns(int count, int storey = 2) {
    ColumnPlacementRecord column = {};
    column.section = 1;
    for (int i = 0; i < count; ++i) project.Place(kColumnFile, storey, column);
  }
  EngineStatus Run(std::function<void(TakeoffEngineState&)> fill) {
    TakeoffEngineState e;
    e.folder = project.folder;
    HandFilled module(e, std::move(fill));
    RunStep(e, module);
    groups = module.groups;
    return e.status;
  }
  int Option(int word) const { return project.Get<TakeoffOptions>("d-hir.dat").word[word]; }

  platform::Bench bench;
  TestProject project;
  std::vector<int> groups;
};

BarPart Bar(int code, int members, Mm length, Mm end1, Mm end2, int perMember, int name, int position, int welds, double metres) {
  BarPart bar = {};
  bar.code = code, bar.members = members, bar.length = length, bar.end1 = end1, bar.end2 = end2, bar.perMember = perMember;
  bar.nameCode = name, bar.positionCode = position, bar.welds = welds, bar.metres = metres;
  return bar;
}

void OneColumn(TakeoffEngineState& e) {  // 600 x 600, 3500 high
  e.rows.AddConcrete({.kind = 1, .count = 1, .a = 600, .b = 600, .c = 3500, .m3 = 0.6 * 0.6 * 3.5});
  e.rows.AddFormwork({.kind = 1, .count = 4, .a = 600, .b = 3500, .m2 = 4 * 0.6 * 3.5});
  e.rows.AddBar() = Bar(5, 1, 3500, 700, 220, 4, 6, 22, 8, 17.68);
  e.rows.AddBar() = Bar(5, 1, 3500, 700, 0, 4, 6, 21, 8, 16.80);
  e.rows.AddBar() = Bar(1, 1, 2200, 0, 0, 36, 7, 32, 0, 79.20);
  e.csv.AddSizes(600, 600, 3500);
}

}  // namespace

TEST_F(WriterTest, OneColumnGivesItsPageRecordsAndCounters) {
  Columns(1);
  project.StartRun({kColumnsPending, kColumnsPending + 1});
  EXPECT_EQ(Run(OneColumn), EngineStatus::Columns);

  EXPECT_EQ(project.Lines(), "101 202, 0 0, 500 1, 0 0, 200 2, 200 3, 200 4, 600 0, 300 1, 300 2, ");
  EXPECT_EQ(project.Text("conc_a.csv"), "2,1F,1,柱,  1,C1,0.600*0.600*3.500,,,,\r\n");
  const int expected[][2] = {{0, 1}, {1, 46}, {11, 5}, {12, 3}, {13, 1}, {62, 3}, {kColumnsPending, 0}, {kColumnsPending + 1, 1}};
  for (const auto& [word, value] : expected) EXPECT_EQ(Option(word), value) << word;
  const auto index = project.Get<MemberIndexEntry>("idx_uc.dat", project.Get<StoreyBlockHeader>("u-c.dat").last + 1);
  EXPECT_EQ(index.page, 1);
  EXPECT_EQ(index.sequence, 1);

  const auto positions = project.Get<TakeoffPositionRecord>("D-TRN.DAT");
  EXPECT_EQ(positions.symbol.view(), "C1    ");
  EXPECT_EQ(positions.gridCode[0].x, 101);
  EXPECT_EQ(positions.sequence[0], 1);
  EXPECT_EQ(positions.entries, 1);
  EXPECT_EQ(positions.places, 1);

  const auto row = project.Get<TakeoffDetailRecord>("D-TRN.DAT", 2);
  EXPECT_EQ(row.symbol.view(), "C1    ");
  EXPECT_EQ(row.concreteLength, 3500);
  EXPECT_EQ(row.concreteVolume, 1.26);
  EXPECT_EQ(row.formworkCount, 4);
  EXPECT_EQ(row.formworkArea, 8.40);
  EXPECT_EQ(row.barCode, 5);
  EXPECT_EQ(row.extraLength, 220);
  EXPECT_EQ(row.equalWelds, 8);
  EXPECT_EQ(row.barMetres, 17.68);
  EXPECT_EQ(project.Get<TakeoffDetailRecord>("D-TRN.DAT", 4).barsPerMember, 36);

  const auto lengths = project.Get<TakeoffSubtotalRecord>("D-MID.DAT"), welds = project.Get<TakeoffSubtotalRecord>("D-MID.DAT", 2);
  EXPECT_EQ(lengths.concreteVolume, 1.26);
  EXPECT_EQ(lengths.formworkArea, 8.40);
  EXPECT_EQ(lengths.rowCode, 1);
  EXPECT_EQ(lengths.bars[0], 79.20);
  EXPECT_EQ(lengths.bars[4], 17.68 + 16.80);
  EXPECT_EQ(welds.concreteKind, 0);
  EXPECT_EQ(welds.rowCode, 2);
  EXPECT_EQ(welds.bars[4], 8);

  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[kColumnsPending] = 1; });
  Run(OneColumn);
  EXPECT_EQ(project.Lines(1, 46), "101 202, 0 0, 500 5, 0 0, 200 6, 200 7, 200 8, 600 0, 300 3, 300 4, ");
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WriterTest, EqualMembersStandTogetherUpToFifty) {
  Columns(51);
  Columns(1, 1);
  project.StartRun({kColumnsPending});
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::LastStorey] = 9; });  // of 2
  Run(OneColumn);
  EXPECT_EQ(groups, (std::vector{1, 50, 1}));
  EXPECT_EQ(project.Get<TakeoffPositionRecord>("D-TRN.DAT", 5).sequence[4], 5);
  EXPECT_EQ(project.Get<TakeoffPositionRecord>("D-TRN.DAT", 6).sequence[0], 6);

  project.StartRun({});
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[kColumnsPending] = 2; });
  Run(OneColumn);
  EXPECT_EQ(groups, std::vector(52, 1));
  const auto map = project.Get<DetailPageMap>("d-h01.dat");
  for (int page = 0; page < (Option(1) - 1) / 45; ++page) {  // no column is torn apart; each page has its heading and subtotals
    SCOPED_TRACE(page);
    const I32* const lines = map.lineCode + page * 45;
    EXPECT_EQ(lines[0], 101);
    EXPECT_EQ(std::count(lines, lines + 45, 200), 3 * std::count(lines, lines + 45, 500));
    EXPECT_EQ(std::count(lines, lines + 45, 600), std::count(lines, lines + 45, 101));
  }

  const ProjectSnapshot snapshot({}, project.folder);
  EXPECT_EQ(snapshot.Block<ColumnPlacementRecord>(2).records.size(), 51u);
  for (const int outside : {-1, 0, 3}) EXPECT_TRUE(snapshot.Block<ColumnPlacementRecord>(outside).records.empty());
}

TEST_F(WriterTest, LongGroupsLoseNoRow) {
  Columns(1);
  project.StartRun({kColumnsPending}, true);
  Run([](TakeoffEngineState& e) {
    for (int i = 0; i < 400; ++i) e.rows.AddConcrete({.kind = 1, .count = 1, .m3 = 1});
    for (int i = 0; i < 160; ++i) e.rows.AddFormulaLine(Column::Formwork, "1.00");
  });
  EXPECT_EQ(Option(TakeoffOptions::NextDetail), 402);
  EXPECT_EQ(Option(TakeoffOptions::NextFormula), 161);
  double concrete = 0;
  for (int record = 1; record < Option(TakeoffOptions::NextSubtotal); ++record)
    concrete += project.Get<TakeoffSubtotalRecord>("D-MID.DAT", record).concreteVolume;
  EXPECT_EQ(concrete, 400);
}

namespace {

using Sums = std::map<std::array<int, 3>, double>;  // by bar group, or 9; what it is; its column or kind

void AddRandomRows(TakeoffEngineState& e, std::mt19937& random, int highStrength) {  // also deductions
  const auto below = [&](int n) { return static_cast<int>(random() % static_cast<unsigned>(n)); };
  const int further = std::min(8 - highStrength, 4);  // diameters that find a column beside the high-strength ones
  for (int i = 0; i < 12; ++i) {
    const int sign = below(4) == 0 ? -1 : 1, size = below(8 + further + highStrength) + 1;
    e.rows.AddConcrete({.kind = 1 + below(8), .count = sign, .m3 = sign * 0.01 * (1 + below(999))});
    e.rows.AddFormwork({.kind = 1 + below(12), .count = sign, .m2 = sign * 0.01 * (1 + below(9999))});
    BarPart& bar = e.rows.AddBar();
    bar = Bar(below(5) * 65536 + below(3) * 100 + (size > 8 + further ? size - further + 12 : size), sign, 1000, 0, 0, 1, 6, 21,
              sign * 2 * below(9), sign * 0.01 * (1 + below(99999)));
    if (bar.code % 65536 < 100) bar.joints = sign * below(9);  // spirals have none
  }
}

}  // namespace

TEST_F(WriterTest, SubtotalsAddUpToTheRows) {
  Columns(60);
  std::mt19937 random(1);
  for (const int highStrength : {0, 1, 4, 5, 6, 8}) {
    SCOPED_TRACE(highStrength);
    project.Edit<EstimationSpec>("ksn.dat", [&](EstimationSpec& spec) {
      for (int group = 0; group < 5; ++group) {
        spec.highStrengthCount[group] = highStrength;
        for (int i = 0; i < 12; ++i) {
          const int column = i < 8 ? i : i + highStrength;
          if (column < 16) spec.tallyColumn[group][column] = spec.diameter[group][i];
        }
      }
    });
    project.StartRun({});
    project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[kColumnsPending] = 2; });
    EXPECT_EQ(Run([&](TakeoffEngineState& e) { AddRandomRows(e, random, highStrength); }), EngineStatus::Columns);
    EXPECT_EQ(bench.Boxes(), "");

    enum { kConcrete, kFormwork, kLengths, kWelds, kSpirals, kJoints };
    Sums rows, subtotals;
    for (int record = 1; record < Option(TakeoffOptions::NextDetail); ++record) {
      const auto row = project.Get<TakeoffDetailRecord>("D-TRN.DAT", record);
      if (row.lineType != 1) continue;
      rows[{9, kConcrete, row.concreteKind}] += row.concreteVolume;
      rows[{9, kFormwork, row.formworkKind}] += row.formworkArea;
      const int group = row.barCode >> 16, size = row.barCode % 65536 % 100, spiral = row.barCode % 65536 / 100 == 1;
      const int column = size <= 8 ? size - 1 : size > 20 ? size - 13 : size - 1 + highStrength;
      rows[{group, spiral ? kSpirals : kLengths, column}] += row.barMetres;
      rows[{group, kWelds, column}] += 0.5 * static_cast<std::int16_t>(row.equalWelds);
      rows[{group, kJoints, column}] += row.mechanicalJoints;
    }
    for (int record = 1; record < Option(TakeoffOptions::NextSubtotal); ++record) {
      const auto sum = project.Get<TakeoffSubtotalRecord>("D-MID.DAT", record);
      if (sum.concreteKind != 0) subtotals[{9, kConcrete, sum.concreteKind}] += sum.concreteVolume;
      if (sum.formworkKind != 0) subtotals[{9, kFormwork, sum.formworkKind}] += sum.formworkArea;
      for (int i = 0; i < 8 && sum.rowCode != 0; ++i) {
        const int column = i + sum.rowCode / 10 * 8;
        subtotals[{sum.barGroup, kLengths + sum.rowCode % 10 - 1, column}] += sum.bars[i];
        subtotals[{sum.barGroup, kJoints, column}] += sum.mechanicalJoints[i];
      }
    }
    for (const auto& [what, quantity] : rows) EXPECT_NEAR(subtotals[what], quantity, 1e-6) << what[0] << ' ' << what[1] << ' ' << what[2];
    for (const auto& [what, quantity] : subtotals) EXPECT_TRUE(quantity == 0 || rows.contains(what)) << what[0] << ' ' << what[1];
  }
}

TEST_F(WriterTest, FullFilesEndTheRunWithOneMessage) {
  Columns(3);
  const struct { int word, next; } cases[] = {{TakeoffOptions::NextDetail, 119999}, {TakeoffOptions::NextSubtotal, 14001}, {10, 22480}};
  for (const auto& [word, next] : cases) {
    SCOPED_TRACE(word);
    project.StartRun({});
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      options.word[kColumnsPending] = 2;
      options.word[word] = next;
      if (word == 10) options.word[TakeoffOptions::PageMapFile] = 10;
    });
    if (word == 10) platform::Replace(PathOf(project.folder, "d-h10.dat"), std::vector<std::byte>(180000));
    EXPECT_EQ(Run(OneColumn), EngineStatus::Stop);
    const std::string boxes = bench.Boxes();
    EXPECT_TRUE(boxes.starts_with("ERROR !: 『Qarvo』で拾うことの出来る件数をオーバーしました。"));
    EXPECT_EQ(boxes.find("ERROR !", 1), std::string::npos);
    EXPECT_EQ(Option(TakeoffOptions::Overflow), 1);
    EXPECT_EQ(Option(TakeoffOptions::OverflowPlace), 204);
    EXPECT_EQ(Option(kColumnsPending), 0);
  }
  project.StartRun({kColumnsPending});
  EXPECT_EQ(Run(OneColumn), EngineStatus::Columns);
  EXPECT_EQ(Option(TakeoffOptions::Overflow), 0);
}

TEST_F(WriterTest, AFullPageMapGoesOnInTheNextFile) {
  Columns(3);
  project.StartRun({});
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) {
    options.word[kColumnsPending] = 2;
    options.word[1] = 22500 - 45 + 1;  // one page left: room for two columns
  });
  EXPECT_EQ(Run([](TakeoffEngineState& e) {
              OneColumn(e);
              for (int i = 0; i < 10; ++i) e.rows.AddFormwork({.kind = 2, .count = 1, .m2 = 1});
            }),
            EngineStatus::Columns);
  EXPECT_EQ(Option(0), 2);
  EXPECT_EQ(Option(1), 22501);
  EXPECT_EQ(Option(2), 46);
  EXPECT_TRUE(project.Lines(2).starts_with("101 202, 0 0, 500 "));
  double formwork = 0;
  for (int record = 1; record < Option(TakeoffOptions::NextSubtotal); ++record)
    formwork += project.Get<TakeoffSubtotalRecord>("D-MID.DAT", record).formworkArea;
  EXPECT_DOUBLE_EQ(formwork, 3 * 18.40);
  EXPECT_EQ(project.Get<MemberIndexEntry>("idx_uc.dat", project.Get<StoreyBlockHeader>("u-c.dat").last + 3).page, 501);
}

TEST_F(WriterTest, AStepThatCannotBeStoredLeavesNothing) {
  Columns(2);
  project.StartRun({kColumnsPending, kColumnsPending + 1});
  Run(OneColumn);
  const std::string before = project.Text("d-hir.dat"), formulas = project.Text("conc_a.csv");
  const auto again = [&] { project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[kColumnsPending] = 1; }); };
  again();

  signal(SIGXFSZ, SIG_IGN);
  rlimit old;
  getrlimit(RLIMIT_FSIZE, &old);
  const EngineStatus full = Run([&](TakeoffEngineState& e) {
    OneColumn(e);
    const rlimit disk = {1000, old.rlim_max};
    setrlimit(RLIMIT_FSIZE, &disk);
  });
  setrlimit(RLIMIT_FSIZE, &old);
  EXPECT_EQ(full, EngineStatus::Stop);
  const auto toldOnce = [&](std::string_view file) {
    const std::string boxes = bench.Boxes();
    return std::count(boxes.begin(), boxes.end(), '\n') == 1 && boxes.find(file) != std::string::npos;
  };
  EXPECT_TRUE(toldOnce("D-TRN.DAT"));
  EXPECT_EQ(Option(1), 46);
  EXPECT_EQ(project.Text("conc_a.csv"), formulas);

  {
    const platform::File elsewhere = platform::File::Existing(PathOf(project.folder, "D-MID.DAT"));
    EXPECT_EQ(Run(OneColumn), EngineStatus::Stop);
  }
  EXPECT_TRUE(toldOnce("D-MID.DAT"));
  EXPECT_EQ(project.Text("d-hir.dat").substr(0, 400), before.substr(0, 400));

  EXPECT_EQ(Run(OneColumn), EngineStatus::Columns);  // all files are closed
  EXPECT_EQ(Option(1), 91);
}
