// Small buildings are entered and revised in any way: then they are taken off like the same ones entered at once.
// --gtest_random_seed=N begins with another one; a failure tells its own.
#include <random>

#include "takeoffcalc/steps.h"
#include "tests/keys.h"
#include "tests/planedit/editor.h"

namespace {

using plan::Mm, plan::Point;

constexpr int kX = 6000, kY = 5000;  // of a bay
constexpr int kSections = 3;         // of each kind

struct Kind {
  char name;
  const char *item, *fields;  // of its panel, each with an Enter: s the section, o the offset
};
constexpr Kind kColumn{'C', "[F4]", "soo"}, kPad{'F', "[F7]", "s  "}, kStrip{'T', "[F8]", "so "}, kFoundationBeam{'A', "[F5]", "so "},
    kGirder{'G', "[F5]", "so "}, kSmallBeam{'B', "[F5]", "so "}, kSlab{'S', "[F6]", "s"}, kWall{'W', "[F9]", ""};
constexpr const Kind* kInOrder[] = {&kColumn, &kPad, &kStrip, &kFoundationBeam, &kGirder, &kSmallBeam, &kSlab, &kWall};

struct Entry {
  int storey;
  const Kind* kind;
  int section;  // 0 deletes
  Mm offset;    // from its points
  Point from, to;

  std::string Text() const {
    return Format("%dF %c%d %d,%d %d,%d by %d; ", storey, kind->name, section, from.x, from.y, to.x, to.y, offset);
  }
};
std::string TextOf(const std::vector<Entry>& entries) {
  std::string text;
  for (const Entry& entry : entries) text += entry.Text();
  return text;
}

struct Bay {
  int section = 0;
  Mm offset = 0;
  int since = 0;  // what was entered at one time is one line
  bool operator==(const Bay&) const = default;
};

struct Line {
  int storey;
  const Kind* kind;
  Point from, to;         // of the first bay
  std::vector<Bay> bays;  // along x
  int middle;             // the line whose member holds two of them apart; -1: there is one bay only

  bool Stands(std::size_t first, std::size_t last) const {
    return std::any_of(bays.data() + first, bays.data() + last, [](const Bay& bay) { return bay.section != 0; });
  }
  Entry EntryOf(std::size_t first, std::size_t last) const {
    const Mm low = kX * static_cast<Mm>(first), high = kX * (static_cast<Mm>(last) - 1);
    return {storey, kind, bays[first].section, bays[first].offset, {from.x + low, from.y}, {to.x + high, to.y}};
  }
};

class Building {  // of two bays, with its foundation
 public:
  explicit Building(unsigned seed) : random_(seed) {
    for (const int storey : {0, 1}) {
      const Kind& beam = storey == 1 ? kGirder : Below(2) == 0 ? kFoundationBeam : kStrip;
      for (const Mm y : {0, kY}) {
        for (const Mm x : {0, 2 * kX, kX}) Add(storey, kColumn, {x, y}, {x, y});
        const int middle = Last();
        Add(storey, beam, {0, y}, {kX, y}, middle);
        if (storey == 1) Add(storey, kWall, {0, y}, {kX, y}, middle);
      }
      for (const Mm x : {0, 2 * kX, kX}) Add(storey, beam, {x, 0}, {x, kY});
    }
    const int girder = Last();
    Add(1, kSmallBeam, {0, kY / 2}, {kX, kY / 2}, girder);
    Add(1, kSlab, {0, 0}, {kX, kY}, girder);
    for (const Mm x : {0, kX, 2 * kX}) {
      Add(1, kWall, {x, 0}, {x, kY});
      for (const Mm y : {0, kY}) Add(0, kPad, {x, y}, {x, y});
    }
  }

  std::vector<Entry> Entered() {
    std::vector<Entry> entries;
    for (Line& line : lines_) {
      const bool often = line.kind != &kSmallBeam && line.kind != &kWall;
      if (Below(often ? 6 : 2) != 0) entries.push_back(Set(line, 0, line.bays.size(), 1 + Below(kSections)));
    }
    return entries;
  }
  std::vector<Entry> Revised() {
    std::vector<Entry> entries;
    for (int changes = 1 + Below(8); changes > 0; --changes) {
      Line& line = lines_[static_cast<std::size_t>(Below(Last() + 1))];
      std::size_t first = 0, last = line.bays.size();
      if (last == 2 && lines_[static_cast<std::size_t>(line.middle)].Stands(0, 1) && Below(3) != 0) (Below(2) == 0 ? first : last) = 1;
      entries.push_back(Set(line, first, last, line.Stands(first, last) && Below(4) == 0 ? 0 : 1 + Below(kSections)));
    }
    return entries;
  }
  std::vector<Entry> AtOnce() const {  // in the order in which they came, kind by kind
    std::vector<std::pair<std::array<std::ptrdiff_t, 3>, Entry>> sorted;
    for (const Line& line : lines_) {
      for (std::size_t first = 0, last; first < line.bays.size(); first = last) {
        for (last = first + 1; last < line.bays.size() && line.bays[last] == line.bays[first]; ++last) continue;
        const std::ptrdiff_t kind = std::ranges::find(kInOrder, line.kind) - kInOrder;
        if (line.Stands(first, last)) sorted.push_back({{line.storey, kind, line.bays[first].since}, line.EntryOf(first, last)});
      }
    }
    std::ranges::sort(sorted, {}, &std::pair<std::array<std::ptrdiff_t, 3>, Entry>::first);
    std::vector<Entry> entries;
    for (const auto& [when, entry] : sorted) entries.push_back(entry);
    return entries;
  }
  int Below(int limit) { return static_cast<int>(random_() % static_cast<unsigned>(limit)); }

 private:
  int Last() const { return static_cast<int>(lines_.size()) - 1; }
  void Add(int storey, const Kind& kind, Point from, Point to, int middle = -1) {
    lines_.push_back({storey, &kind, from, to, std::vector<Bay>(middle < 0 ? 1 : 2), middle});
  }
  Entry Set(Line& line, std::size_t first, std::size_t last, int section) {
    const bool movable = section != 0 && (line.kind == &kColumn || line.kind == &kGirder);
    const Mm offset = movable && Below(4) == 0 ? 50 : 0;
    ++now_;
    for (std::size_t k = first; k < last; ++k) line.bays[k] = {section, offset, line.bays[k].section != 0 ? line.bays[k].since : now_};
    for (Line& other : lines_) {  // alike ones that nothing holds apart any more are one
      if (section != 0 || other.middle != &line - lines_.data()) continue;
      const Bay alike{other.bays[0].section, other.bays[0].offset, other.bays[1].since};
      if (alike == other.bays[1]) other.bays[1] = other.bays[0];
    }
    return line.EntryOf(first, last);
  }

  std::mt19937 random_;
  std::vector<Line> lines_;
  int now_ = 0;
};

class Revised : public PlanEditorTest {
 protected:
  void Register(int larger) {  // the sections of this number have grown
    for (int number = 1; number <= kSections; ++number) {
      const Mm more = number == larger ? 100 : 0, step = 50 * number + more;
      const auto put = [&](int kind, auto section, auto size) {
        section.name.set(Format("%c%d", "FTACGBSW"[kind], number));
        size(section);
        project.Register(kSectionFiles[kind], section, number);
      };
      const auto beam = [&](Mm width, Mm depth) {
        return [=](BeamSectionRecord& section) { section.width[0] = width + step, section.depth[0] = depth + step; };
      };
      put(0, PadSection(), [&](auto& pad) { pad.sizeX = 1800 + 2 * step, pad.baseHeight = 500 + step; });
      put(1, StripSection(), [&](auto& strip) { strip.stemWidth = 300 + step, strip.baseWidth = 1000 + step; });
      put(2, GirderSection(), beam(300, 800));
      put(3, ColumnSection(), [&](auto& column) { column.sizeX = column.sizeY = column.cutX[0] = column.cutY[0] = 500 + step; });
      put(4, GirderSection(), beam(300, 600));
      put(5, GirderSection(), beam(200, 400));
      put(6, SlabSectionRecord{}, [&](auto& slab) {
        slab.thickness = 120 + step / 2;
        slab.tallyGroup = 6;
        for (auto& row : slab.barCode[0]) row[0] = 1000 + 300 * (number % 2);
        for (auto& row : slab.barPitch[0]) row[0] = 200;
      });
      put(7, WallSection(), [&](auto& wall) { wall.thickness = 100 + step; });
    }
  }
  void SetHeight(Mm height) {
    project.Edit<KeyPlan>("kpl.dat", [&](KeyPlan& building) { building.height[0] = plan::ToUnits(height); });
  }

  void Enter(const std::vector<Entry>& entries) {
    Start();
    for (const Entry& entry : entries) {
      if (const int up = entry.storey - editor->State().currentStorey) TypeKeys(bench, up > 0 ? "[F1]↑\n" : "[F1]↓\n");
      const auto mark = [&](Point at) {
        editor->State().marker = at;
        TypeKeys(bench, "\n");
      };
      TypeKeys(bench, "[F2]");
      TypeKeys(bench, entry.kind->item);
      mark(entry.from);
      if (entry.from != entry.to) mark(entry.to);
      if (entry.kind == &kWall) SetWalls(entry.section);
      const int listed = entry.section + (entry.kind == &kSmallBeam && entry.section != 0 ? kSections : 0);  // behind the girders
      for (const char field : std::string_view(entry.kind->fields).substr(0, entry.section == 0 ? 1 : 9))
        TypeKeys(bench, (field == 's' ? Format("%d", listed) : field == 'o' ? Format("%d", entry.offset) : "") + "\n");
      for (int rest = 0; rest < 5 && editor->State().mode != plan::Item::Menu; ++rest) bench.Pass(100), TypeKeys(bench, "[Esc]");
      ASSERT_EQ(editor->State().mode, plan::Item::Menu) << entry.Text();
    }
    End();
  }
  void SetWalls(int section) {
    TypeKeys(bench, "\n");
    const plan::LineSection& line = editor->State().section;
    for (std::size_t panel = 0; panel < line.panels.size(); ++panel) {
      const bool stands = line.breaks[line.panels[panel].end].code == plan::LineSection::WallAlong;
      TypeKeys(bench, Format("%d\n", static_cast<int>(panel) + 1));
      TypeKeys(bench, section != 0 ? Format("%d\n[F10]", section) : stands ? "0\n" : "[Shift+Tab]");
    }
    TypeKeys(bench, "[F10]");
  }
  void ChangeSections() {  // on all storeys
    Start();
    plan::Project& opened = editor->Opened();
    for (const int storey : {0, 1, 2}) ASSERT_TRUE(opened.files.ReadStorey(opened.state, storey) && opened.RefitMembers() && opened.Save());
    End();
  }
  std::string Members() const {
    std::string all;
    for (const PlacementFile& file : kPlacementFiles) all += project.Text(file.name);
    return all;
  }
  std::vector<double> TakenOff() const {
    constexpr int kPending = TakeoffOptions::KindPending;
    project.StartRun({kPending, kPending + 1, kPending + 2, kPending + 3, kPending + 4, kPending + 5, kPending + 6, kPending + 7});
    for (const TakeoffStep& step : TakeoffSteps()) {
      engine::TakeoffEngineState e;
      e.folder = project.folder;
      step.takeOff(e);
    }
    return project.Totals();
  }
  void Clear() const {
    for (const PlacementFile& file : kPlacementFiles)
      for (const int storey : {1, 2, 3})
        if (storey <= file.Blocks(project.Get<KeyPlan>("kpl.dat"))) project.Clear(file, storey);
  }
};

TEST_F(Revised, IsTakenOffLikeTheSameBuildingEnteredAtOnce) {
  constexpr unsigned kBuildings = 8;
  const auto first = static_cast<unsigned>(GTEST_FLAG_GET(random_seed));
  for (unsigned seed = first; seed < first + kBuildings; ++seed) {
    Building building(seed);
    const std::vector<Entry> entered = building.Entered(), revised = building.Revised(), atOnce = building.AtOnce();
    SCOPED_TRACE(testing::Message() << "--gtest_random_seed=" << seed << "\nentered " << TextOf(entered) << "\nrevised " << TextOf(revised)
                                    << "\nat once " << TextOf(atOnce));
    Register(0);
    SetHeight(3000);
    Enter(entered);
    Enter(revised);
    Register(building.Below(kSections + 1));
    SetHeight(3000 + 500 * building.Below(2));
    ChangeSections();
    const std::string members = Members();
    const std::vector<double> last = TakenOff();
    ChangeSections();
    EXPECT_TRUE(Members() == members) << "a second time it changes nothing";

    Clear();
    Enter(atOnce);
    const std::vector<double> totals = TakenOff();
    Clear();
    for (std::size_t i = 0; i < last.size(); ++i) EXPECT_NEAR(last[i], totals[i], 0.005) << "total " << i;
    EXPECT_GT(totals[0], 1);
    EXPECT_EQ(bench.Boxes(), "");
    bench.Beeps();
  }
}

}  // namespace
