// A project with the subtotals of a take-off, and the tally that tallyrun makes of them
#pragma once
#include <random>

#include "common/files/takeoff_mark.h"
#include "companions/tallyrun/window.h"
#include "tallyprint/data/report_pages.h"
#include "tallyprint/data/tables.h"
#include "tests/takeoffcalc/project.h"
#include "ui/messages.h"

struct Quantity {
  int kind = 0;
  double value = 0;
};
inline TakeoffSubtotalRecord SubtotalOf(Quantity concrete, Quantity formwork, int group = 0, int code = 0, std::vector<double> bars = {}) {
  TakeoffSubtotalRecord record{};
  record.concreteKind = concrete.kind;
  record.concreteVolume = concrete.value;
  record.formworkKind = formwork.kind;
  record.formworkArea = formwork.value;
  record.barGroup = static_cast<std::uint16_t>(group);
  record.rowCode = static_cast<std::uint16_t>(code);
  std::copy(bars.begin(), bars.end(), record.bars);
  return record;
}

class TalliedProject : public TestProject {
 public:
  explicit TalliedProject(int aboveGround = 1) : TestProject(aboveGround) {
    StartRun({});
    Edit<DriveSettings>("..\\drv.dat", [this](DriveSettings& drive) {
      drive.tallyprint = bench.Foreign("明細表（印刷）", [this](platform::Message message) { return Note(message); });
      drive.takeoffcalc = bench.Foreign("拾い出し処理", [this](platform::Message message) { return Note(message); });
    });
  }

  void Heading(int storey, int category) { lines_.push_back({100 + category, storey * 101}); }
  void NewPage() { lines_.resize((lines_.size() + 44) / 45 * 45); }
  void Add(const TakeoffSubtotalRecord& record) {
    records.push_back(record);
    lines_.push_back({300, static_cast<int>(records.size())});
  }

  void StoreTakeoff(int tallyOptions = 0) {
    EXPECT_TRUE(MarkTakeoff({}, folder));
    const auto maps = std::make_unique<std::array<DetailPageMap, 10>>();
    Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      for (std::size_t line = 0; line < lines_.size(); ++line) {
        const std::size_t file = line / 22500;
        (*maps)[file].lineCode[line % 22500] = lines_[line].first;
        (*maps)[file].record[line % 22500] = lines_[line].second;
        options.word[file + 1] = static_cast<int>(line % 22500) + 2;
        options.word[0] = static_cast<int>(file) + 1;
      }
      options.word[TakeoffOptions::NextSubtotal] = static_cast<int>(records.size()) + 1;
      options.word[TakeoffOptions::TallyOptions] = tallyOptions;
    });
    for (int file = 0; file < Option(0); ++file)
      platform::Replace(PathOf(folder, Format("d-h%02d.dat", file + 1)), BytesOf((*maps)[static_cast<std::size_t>(file)]));
    platform::Replace(PathOf(folder, "D-MID.DAT"), std::as_bytes(std::span(records)));
  }
  void Tally(int tallyOptions = 0) {
    StoreTakeoff(tallyOptions);
    RunTally();
  }
  void RunTally() {
    messages.clear();
    tally::TallyWindow window;
    window.Create();
    for (int tries = 0; tries < 60 && messages.empty(); ++tries) bench.Pass(100);
  }
  int Option(int word) const { return Get<TakeoffOptions>("d-hir.dat").word[word]; }
  Session Opened() const {
    Session session;
    EXPECT_TRUE(OpenSession({}, session));
    return session;
  }

  platform::Bench bench;
  std::vector<TakeoffSubtotalRecord> records;
  std::string messages;  // "1824 0": number and first word, one after the other

 private:
  int Note(platform::Message message) {
    messages += Format("%d %d, ", message.number, message.word);
    return 0;
  }
  std::vector<std::pair<int, int>> lines_;
};

inline void SetTwoHighStrengthBars(const TestProject& project) {  // in each rebar group
  project.Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
    for (int group = 0; group < 5; ++group) {
      spec.highStrengthCount[group] = 2;
      const char* const second[] = {"10", "13", "35", "38", "41", "51"};
      for (int i = 0; i < 6; ++i) {
        spec.tallyColumn[group][8 + i].set(second[i]);
        spec.tallyColumnWeight[group][8 + i] = 0.5 + i;
      }
    }
  });
}

inline void AddRandomSubtotals(TalliedProject& project, int storeys) {  // of all rebar groups and kinds of bars
  std::mt19937 random(7);
  const auto below = [&](int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); };
  const auto quantity = [&] { return (below(200000) - 40000) / 100.0; };  // deductions, too
  constexpr int kCodes[] = {1, 1, 1, 2, 3, 6, 7, 9, 11, 11, 12, 13, 16, 17};
  for (int storey = 1; storey <= storeys; ++storey) {
    for (int heading = 0; heading < 6; ++heading) {
      project.Heading(storey, below(heading == 5 ? 1 : 31));
      for (int i = below(6); i >= 0; --i) {
        TakeoffSubtotalRecord record = SubtotalOf({}, {}, below(5), kCodes[below(14)]);
        if (below(2)) record.concreteKind = below(8) + 1, record.concreteVolume = quantity();
        if (below(2)) record.formworkKind = below(12) + 1, record.formworkArea = quantity();
        for (int value = 0; value < 8; ++value)
          if (record.rowCode == 9 ? value == 7 : below(3) == 0)
            record.bars[value] = record.rowCode % 10 == 6 ? below(90) : record.rowCode % 5 == 2 ? below(90) / 2.0 : quantity();
        if (record.rowCode % 10 == 1) record.mechanicalJoints[below(8)] = below(9), record.anchorPlates[below(8)] = below(9);
        project.Add(record);
      }
    }
  }
}
