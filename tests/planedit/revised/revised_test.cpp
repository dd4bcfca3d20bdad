// Small buildings are entered in any order, and revised in any way: then they are taken off like the same ones entered at once.
// --gtest_random_seed=N begins with another one; a failure tells its own, and the steps that it needs.
#include <random>

#include "platform/charset.h"
#include "takeoffcalc/steps.h"
#include "tests/keys.h"
#include "tests/planedit/editor.h"

namespace {

using plan::Mm, plan::Point;

constexpr int kX = 6000, kY = 5000;  // of a bay; there are two along x
constexpr int kFacade = 300;         // outside of the outer lines
constexpr int kSections = 3;         // of each kind

struct House {
  bool bearing = false;  // its walls carry it
  bool flush = false;    // the outer faces of what stands on the outer lines are the facade
  bool lowered = false;  // some of its slabs
  bool copied = false;   // one floor takes the place of the other one
};

struct Kind {
  char name;
  const char *item, *fields;  // of its panel, each with an Enter: s the section, y and x the distances, o that of a line, l the level
};
constexpr Kind kColumn{'C', "[F2][F4]", "syx"}, kPad{'F', "[F2][F7]", "s  "}, kStrip{'T', "[F2][F8]", "so"},
    kBeam{'G', "[F2][F5]", "so"},  // in the ground, too
    kSmallBeam{'B', "[F2][F5]", "so"}, kSlab{'S', "[F2][F6]", "s"}, kWall{'W', "[F2][F9]", "o"}, kLevel{'L', "[F7][F6]", "l"};

struct Bay {
  int section = 0;
  Mm offset = 0, level = 0;
  bool operator==(const Bay&) const = default;
};

struct Line {
  int storey;
  const Kind* kind;
  Point from, to;         // of the first bay
  std::vector<Bay> bays;  // along x
  std::size_t middle;     // the line whose member holds two of them apart
};

struct Step {
  enum { Set, Lower, Copy, Resize } what = Set;
  std::size_t line = 0, first = 0, last = 0;  // bays of a line; its whole storey is copied
  int section = 0;                            // 0 deletes; those of this number grow
  Mm by = 0;                                  // beside the line, or down; the height of all storeys
};

class Building {  // of two bays, with its foundation
 public:
  Building(const House& house, const Kind& inGround) {
    for (int storey = 0; storey < (house.copied ? 3 : 2); ++storey)
      house.bearing ? AddWalls(storey) : AddFrame(storey, storey > 0 ? kBeam : inGround);
  }

  std::vector<Line> lines;  // in the order in which they are entered at once

  std::vector<Step> Entered(const std::vector<Step>& wanted) {  // those that can be
    std::vector<Step> steps;
    for (Step step : wanted) {
      const Line& line = lines[step.line];
      const bool part = step.what == Step::Set && step.last - step.first < line.bays.size();
      const bool overWall = line.kind == &kSlab && lines[line.middle].kind == &kWall;
      const bool stayTwo = line.kind == &kWall || line.kind == &kStrip || overWall;  // when they are alike
      const bool alike = part && stayTwo && line.bays[1 - step.first] == Bay{step.section, step.by, 0};
      if (line.bays.size() == 1 || lines[line.middle].bays[0].section == 0 || alike) step.first = 0, step.last = line.bays.size();
      if (step.what == Step::Copy) CopyFrom(line.storey);
      if (step.what == Step::Copy || step.what == Step::Resize || Change(step)) steps.push_back(step);
    }
    return steps;
  }
  std::vector<Step> AtOnce() const {
    std::vector<Step> steps;
    for (std::size_t line = 0; line < lines.size(); ++line) {
      const std::vector<Bay>& bays = lines[line].bays;
      for (std::size_t first = 0, last; first < bays.size(); first = last) {
        last = bays.front() == bays.back() ? bays.size() : first + 1;
        const auto& [section, offset, level] = bays[first];
        if (section != 0) steps.push_back({Step::Set, line, first, last, section, offset});
        if (level != 0) steps.push_back({Step::Lower, line, first, last, section, level});
      }
    }
    return steps;
  }
  std::pair<Point, Point> EndsOf(const Step& step) const {
    const auto& [storey, kind, from, to, bays, middle] = lines[step.line];
    return {{from.x + kX * static_cast<Mm>(step.first), from.y}, {to.x + kX * (static_cast<Mm>(step.last) - 1), to.y}};
  }
  std::string TextOf(const std::vector<Step>& steps) const {
    std::string text;
    for (const Step& step : steps) {
      const auto [from, to] = EndsOf(step);
      text += Format("%dF ", lines[step.line].storey);
      if (step.what == Step::Copy) text += "copied; ";
      if (step.what == Step::Resize) text += Format("number %d grows, storeys of %d; ", step.section, step.by);
      if (step.what == Step::Lower) text += Format("%d,%d %d,%d lowered by %d; ", from.x, from.y, to.x, to.y, -step.by);
      if (step.what != Step::Set) continue;
      text += Format("%c%d %d,%d %d,%d by %d; ", lines[step.line].kind->name, step.section, from.x, from.y, to.x, to.y, step.by);
    }
    return text;
  }

 private:
  std::size_t Add(int storey, const Kind& kind, Point from, Point to, std::size_t bays = 1, std::size_t middle = 0) {
    lines.push_back({storey, &kind, from, to, std::vector<Bay>(bays), middle});
    return lines.size() - 1;
  }
  void AddFrame(int storey, const Kind& beam) {
    std::size_t column[2], across = 0;
    for (const int row : {0, 1}) {
      for (const Mm x : {0, 2 * kX, kX}) {
        if (storey == 0) Add(storey, kPad, {x, kY * row}, {x, kY * row});
        column[row] = Add(storey, kColumn, {x, kY * row}, {x, kY * row});
      }
    }
    for (const Mm x : {0, 2 * kX, kX}) across = Add(storey, beam, {x, 0}, {x, kY});
    for (const int row : {0, 1}) Add(storey, beam, {0, kY * row}, {kX, kY * row}, 2, column[row]);
    if (storey == 0) return;
    Add(storey, kSmallBeam, {0, kY / 2}, {kX, kY / 2}, 2, across);
    for (const int row : {0, 1}) Add(storey, kWall, {0, kY * row}, {kX, kY * row}, 2, column[row]);
    for (const Mm x : {0, kX, 2 * kX}) Add(storey, kWall, {x, 0}, {x, kY});
    Add(storey, kSlab, {0, 0}, {kX, kY}, 2, across);
  }
  void AddWalls(int storey) {  // a ring, one across, and one that crosses this
    const Kind& kind = storey > 0 ? kWall : kStrip;
    std::size_t across = 0;
    for (const Mm x : {0, 2 * kX, kX}) across = Add(storey, kind, {x, 0}, {x, kY});
    for (const Mm y : {0, kY}) Add(storey, kind, {0, y}, {kX, y}, 2, across);
    if (storey == 0) return;
    Add(storey, kWall, {0, 2000}, {kX, 2000}, 2, across);
    Add(storey, kSlab, {0, 0}, {kX, kY}, 2, across);
  }

  bool Change(const Step& step) {  // false: there is nothing to change
    bool any = false;
    for (std::size_t k = step.first; k < step.last; ++k) {
      Bay& bay = lines[step.line].bays[k];
      const bool stands = step.what == Step::Set && step.section != 0;
      if (!stands && (bay.section == 0 || bay.level != 0)) continue;  // what has been lowered is out of reach
      bay = stands ? Bay{step.section, step.by, bay.level} : step.what == Step::Lower ? Bay{bay.section, 0, step.by} : Bay{};
      any = true;
    }
    return any;
  }
  void CopyFrom(int storey) {  // to the other one
    const auto floor = static_cast<std::size_t>(std::ranges::count(lines, 2, &Line::storey));
    for (std::size_t i = lines.size() - floor; i < lines.size(); ++i) {
      std::vector<Bay>&above = lines[i].bays, &below = lines[i - floor].bays;
      storey == 1 ? above = below : below = above;
    }
  }
};

class Revised : public PlanEditorTest {
 protected:
  void Compare(const House& house) {
    house_ = house;
    constexpr unsigned kBuildings = 8;
    const auto first = static_cast<unsigned>(std::max(1, GTEST_FLAG_GET(random_seed)));
    for (unsigned seed = first; seed < first + kBuildings; ++seed) {
      std::mt19937 random(seed);
      const Building empty(house, random() % 2 == 0 ? kStrip : kBeam);
      std::vector<Step> steps = RandomSteps(empty.lines, random);
      std::string found = Difference(empty, steps);
      if (found.empty()) {
        EXPECT_GT(project.Totals()[0], 1);
        continue;
      }
      for (std::size_t i = steps.size(); i-- > 0;) {  // without those that it does not need
        std::vector<Step> fewer = steps;
        fewer.erase(fewer.begin() + static_cast<std::ptrdiff_t>(i));
        if (const std::string still = Difference(empty, fewer); !still.empty()) found = still, steps = fewer;
      }
      FAIL() << "--gtest_random_seed=" << seed << platform::ToUtf8(found);
    }
  }

 private:
  std::vector<Step> RandomSteps(const std::vector<Line>& lines, std::mt19937& random) const {
    const auto below = [&](std::size_t limit) { return static_cast<int>(random() % limit); };
    const auto set = [&](std::size_t line) {
      const Kind* kind = lines[line].kind;
      const bool beside = (kind == &kColumn || kind == &kBeam) && lines[line].storey > 0 && !house_.flush && below(4) == 0;
      const int part = below(3);
      return Step{Step::Set, line, part == 2 ? 1U : 0U, part == 1 ? 1U : 2U, 1 + below(kSections), beside ? 50 : 0};
    };
    std::vector<Step> steps;
    for (std::size_t line = 0; line < lines.size(); ++line) {
      const bool often = lines[line].kind != &kSmallBeam && (lines[line].kind != &kWall || house_.bearing);
      if (lines[line].storey < 2 && below(often ? 6 : 2) != 0) steps.push_back(set(line));
    }
    std::ranges::shuffle(steps, random);
    for (int changes = 1 + below(8); changes > 0; --changes) {
      Step step = set(house_.lowered && below(2) == 0 ? lines.size() - 1 : static_cast<std::size_t>(below(lines.size())));
      const Line& line = lines[step.line];
      if (below(4) == 0) {
        step = {.what = Step::Resize, .section = below(kSections + 1), .by = 3000 + 500 * below(2)};
      } else if (house_.copied && line.storey > 0 && below(3) == 0) {
        step.what = Step::Copy;
      } else if (house_.lowered && line.kind == &kSlab && below(2) == 0) {
        step.what = Step::Lower, step.by = below(2) == 0 ? -50 : -250;
      } else if (below(4) == 0) {
        step.section = 0;
      }
      steps.push_back(step);
    }
    return steps;
  }

  std::string Difference(Building building, const std::vector<Step>& wanted) {
    Register(0, 3000);
    const std::vector<Step> steps = building.Entered(wanted), atOnce = building.AtOnce();
    const std::vector<double> revised = TakenOff(building, steps), fresh = TakenOff(building, atOnce);
    std::string found = std::exchange(faults_, "");
    for (std::size_t i = 0; i < fresh.size(); ++i)
      if (std::abs(revised[i] - fresh[i]) > 0.005)
        found += Format("\ntotal %d: %.3f, at once %.3f", static_cast<int>(i), revised[i], fresh[i]);
    return found.empty() ? "" : found + "\nrevised: " + building.TextOf(steps) + "\nat once: " + building.TextOf(atOnce);
  }
  std::vector<double> TakenOff(const Building& building, const std::vector<Step>& steps) {
    for (const PlacementFile& file : kPlacementFiles)
      for (int storey = 1; storey <= std::min(3, file.Blocks(project.Get<KeyPlan>("kpl.dat"))); ++storey) project.Clear(file, storey);
    Start();
    for (const Step& step : steps) {
      while (const int up = building.lines[step.line].storey - editor->State().currentStorey)
        TypeKeys(bench, up > 0 ? "[F1]↑\n" : "[F1]↓\n");
      Enter(building, step);
      for (int rest = 0; rest < 5 && editor->State().mode != plan::Item::Menu; ++rest) bench.Pass(100), TypeKeys(bench, "[Esc]");
      if (editor->State().mode != plan::Item::Menu) faults_ += "\nthe editor waits";
    }
    End();
    faults_ += bench.Boxes();
    bench.Beeps();
    constexpr int kPending = TakeoffOptions::KindPending;
    project.StartRun({kPending, kPending + 1, kPending + 2, kPending + 3, kPending + 4, kPending + 5, kPending + 6, kPending + 7});
    for (const TakeoffStep& step : TakeoffSteps()) {
      engine::TakeoffEngineState e;
      e.folder = project.folder;
      step.takeOff(e);
    }
    return project.Totals();
  }

  void Enter(const Building& building, const Step& step) {
    if (step.what == Step::Copy) return Copy();
    if (step.what == Step::Resize) return ChangeSections(step);
    const Kind& kind = step.what == Step::Lower ? kLevel : *building.lines[step.line].kind;
    const auto [from, to] = building.EndsOf(step);
    const auto beside = [&](Mm at, Mm last, const char* before, const char* beyond) {
      return !house_.flush || (at != 0 && at != last) ? Format("%d", step.by) : Format("%d%s", kFacade, at == 0 ? before : beyond);
    };
    const std::string x = beside(from.x, 2 * kX, "←", "→"), y = beside(from.y, kY, "↓", "↑");
    TypeKeys(bench, kind.item);
    editor->State().marker = from, TypeKeys(bench, "\n");
    if (from != to) editor->State().marker = to, TypeKeys(bench, "\n");
    for (const char field : std::string_view(kind.fields).substr(0, step.section == 0 ? 1 : 9)) {
      const int listed = step.section + (&kind == &kSmallBeam && step.section != 0 ? kSections : 0);  // behind the girders
      if (field == 's' || field == 'l') TypeKeys(bench, Format("%d", field == 's' ? listed : step.by));
      if (field == 'x' || (field == 'o' && from.x == to.x)) TypeKeys(bench, x);
      if (field == 'y' || (field == 'o' && from.x != to.x)) TypeKeys(bench, y);
      TypeKeys(bench, "\n");
    }
    if (&kind == &kWall) SetWalls(step.section);
  }
  void SetWalls(int section) {
    const plan::LineSection& line = editor->State().section;
    for (std::size_t panel = 0; panel < line.panels.size(); ++panel) {
      const bool stands = line.breaks[line.panels[panel].end].code == plan::LineSection::WallAlong;
      TypeKeys(bench, Format("%d\n", static_cast<int>(panel) + 1));
      TypeKeys(bench, section != 0 ? Format("%d\n[F10]", section) : stands ? "0\n" : "[Shift+Tab]");
    }
    TypeKeys(bench, "[F10]");
  }
  void Copy() {  // all kinds, to the highest other storey, whatever stands there
    bench.Say(true);
    TypeKeys(bench, "[F4][Space]↓[Space]↓[Space]↓[Space]↓[Space]↓[Space]↓[Space][F10]");
    bench.Pass(100);
    bench.Boxes();
  }
  void ChangeSections(const Step& change) {  // on all storeys
    End();
    Register(change.section, change.by);
    std::string before, after;
    for (std::string* members : {&before, &after}) {
      Start();
      plan::Project& opened = editor->Opened();
      for (const int storey : {0, 1, 2})
        ASSERT_TRUE(opened.files.ReadStorey(opened.state, storey) && opened.RefitMembers() &&
                    opened.files.WriteStorey(opened.state, opened.lines));
      End();
      for (const PlacementFile& file : kPlacementFiles) *members += project.Text(file.name);
    }
    if (before != after) faults_ += "\na second change of sections changes members";
    Start();
  }
  void Register(int larger, Mm height) {  // the sections of this number have grown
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
      put(7, WallSection(), [&](auto& wall) { wall.thickness = 100 + step, wall.bearing = house_.bearing; });
    }
    project.Edit<KeyPlan>("kpl.dat", [&](KeyPlan& building) {
      building.aboveGround = building.penthouses = 1;  // so that bearing walls are anchored elsewhere in each storey
      building.height[0] = building.height[1] = plan::ToUnits(height);
    });
  }

  House house_;
  std::string faults_;
};

TEST_F(Revised, FramesAreTakenOffLikeThoseEnteredAtOnce) { Compare({}); }
TEST_F(Revised, FlushFramesAreTakenOffLikeThoseEnteredAtOnce) { Compare({.flush = true}); }
TEST_F(Revised, CopiedFramesAreTakenOffLikeThoseEnteredAtOnce) { Compare({.copied = true}); }
TEST_F(Revised, LoweredSlabsAreTakenOffLikeThoseEnteredAtOnce) { Compare({.lowered = true}); }
TEST_F(Revised, BearingWallsAreTakenOffLikeThoseEnteredAtOnce) { Compare({.bearing = true}); }
TEST_F(Revised, CopiedBearingWallsAreTakenOffLikeThoseEnteredAtOnce) { Compare({.bearing = true, .copied = true}); }

}  // namespace
