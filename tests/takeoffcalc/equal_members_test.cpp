// Equal members are taken off once, so whatever concrete or bars read of a member must set it apart from others
#include <bit>
#include <map>

#include "takeoffcalc/beam/beam_step.h"
#include "takeoffcalc/columns/column_step.h"
#include "takeoffcalc/foundation/foundation_step.h"
#include "takeoffcalc/slab/slab_step.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

struct Site {  // the member in question is the first of its kind
  std::vector<IsolatedFootingPlacementRecord> pads = {};
  std::vector<ContinuousFootingPlacementRecord> strips = {};
  std::vector<ColumnPlacementRecord> columns = {}, columnsAbove = {}, columnsBelow = {};
  std::vector<BeamPlacementRecord> beams = {}, beamsBelow = {};
  std::vector<SlabPlacementRecord> slabs = {};
};
struct Case {
  const char* what;
  void (*change)(Site&);                 // of the other one
  void (*around)(Site&) = [](Site&) {};  // both
};

// Sections by their numbers; what is not told is equal
enum Beams { kPlain = 1, kSecond, kThird, kWide, kDeep, kDeeper, kLeftCentreRight };
enum Strips { kWiderBase = 2, kWidestBase, kWiderStem, kBaseOnly };
constexpr int kDeepPad = 2;  // as the foundation beams

class EqualMembersTest : public testing::Test {
 protected:
  EqualMembersTest() {
    for (const int number : {kPlain, kSecond, kThird, kWide, kDeep, kDeeper, kLeftCentreRight}) {
      BeamSectionRecord beam = GirderSection();
      beam.mainBars[0][0][0] = Bars(3 + number, 22);
      beam.webBars[0] = Bars(2, 10);
      if (number == kWide) beam.width[0] = 600;
      if (number == kDeep) beam.depth[0] = 1000;
      if (number == kDeeper) beam.depth[0] = 1100;
      if (number == kLeftCentreRight)
        beam.arrangement = BeamArrangement::LeftCentreRight, std::fill_n(beam.width, 3, 400), std::fill_n(beam.depth, 3, 800);
      project.Register(kGirderSections, beam, number);
      project.Register(kSectionFiles[2], beam, number);
    }
    for (const int number : {1, 2, 3, 4, 5}) {
      ContinuousFootingSectionRecord strip = StripSection();
      if (number == kWiderBase) strip.baseWidth = 1300;
      if (number == kWidestBase) strip.baseWidth = 1400;
      if (number == kWiderStem) strip.stemWidth = 500;
      if (number == kBaseOnly) strip.stemWidth = strip.stemHeight = 0;
      project.Register(kSectionFiles[1], strip, number);
      IsolatedFootingSectionRecord pad = PadSection();
      if (number == kDeepPad) pad.baseHeight = 800;
      project.Register(kSectionFiles[0], pad, number);
      project.Register(kColumnSections, ColumnSection(), number);
      SlabSectionRecord slab = {};
      slab.name.set("S1");
      slab.thickness = 150;
      for (const int layer : {0, 1, 2, 3}) slab.barCode[0][layer][0] = 1000, slab.barPitch[0][layer][0] = 200;
      project.Register(kSectionFiles[6], slab, number);
    }
  }

  struct Step {
    int number;  // from TakeoffOptions::KindPending
    void (*takeOff)(engine::TakeoffEngineState&);
  };

  // Two members differ in one thing: the other one has an entry of its own, behind the plain one
  template <class R>
  void ExpectApart(std::vector<R> Site::*kind, const Step& step, int storey, const Site& plain, const std::vector<Case>& cases) {
    int placed = 0, dy = 0;
    std::vector<int> places;
    for (const Case& c : cases) {
      Site one = plain;
      c.around(one);
      Site other = one;
      c.change(other);
      for (const Site& site : {one, one, other}) {
        places.push_back(placed);
        placed += static_cast<int>((site.*kind).size());
        Place(site, storey, {"", false, false, 0, dy += 4800});
      }
    }
    auto members = Run(step, storey, kTogether);
    std::ranges::sort(members, {}, &engine::MemberRow::place);
    const auto alike = [&](int place) { return members.at(static_cast<std::size_t>(place)).alike; };
    for (std::size_t i = 0; i < cases.size(); ++i) {
      const auto one = alike(places[3 * i]), elsewhere = alike(places[3 * i + 1]), other = alike(places[3 * i + 2]);
      EXPECT_EQ(one, elsewhere) << cases[i].what;
      EXPECT_LT(one, other) << cases[i].what;
    }
  }

  // Members differ in any half word of their records: those of a group have the same concrete and bars when each is taken off alone
  template <class R>
  void ExpectGroupsOfEquals(std::vector<R> Site::*kind, const Step& step, int storey, const Site& plain) {
    constexpr std::size_t kHalves = sizeof(R) / 2;
    int dy = 0;
    for (const std::uint16_t value : {2, 100}) {
      for (std::size_t half = 0; half < kHalves; ++half) {
        Site site = plain;
        reinterpret_cast<U16*>(&(site.*kind)[0])[half] = value;
        Place(site, storey, {"", false, false, 0, dy += 4800});
      }
    }
    Run(step, storey, kOneByOne);
    const std::map<int, Entry> each = Entries();
    const auto members = Run(step, storey, kTogether);
    for (const auto& [first, entry] : Entries()) {
      for (int member = first; member < first + entry.members; ++member) {
        const auto place = static_cast<std::size_t>(members.at(static_cast<std::size_t>(member) - 1).place);
        EXPECT_EQ(each.at(member).quantities, each.at(first).quantities) << "byte " << 2 * (place % kHalves);
      }
    }
  }

  FrameProject project{3};

 private:
  enum Choice { kTogether = 1, kOneByOne };
  std::vector<engine::MemberRow> Run(const Step& step, int storey, Choice choice) const {
    const int pending = TakeoffOptions::KindPending + step.number;
    project.StartRun({pending});
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      options.word[TakeoffOptions::FirstStorey] = options.word[TakeoffOptions::LastStorey] = storey;
      options.word[pending] = choice;
    });
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    step.takeOff(e);
    return e.members;
  }

  struct Entry {
    int members;
    std::vector<double> quantities;  // of concrete and bars
  };
  std::map<int, Entry> Entries() const {  // by the number of their first member
    std::map<int, Entry> entries;
    Entry* entry = nullptr;
    const int next = project.Get<TakeoffOptions>("d-hir.dat").word[TakeoffOptions::NextDetail];
    for (int record = 1; record < next; ++record) {
      const auto row = project.Get<TakeoffDetailRecord>("D-TRN.DAT", record);
      const auto places = std::bit_cast<TakeoffPositionRecord>(row);
      if (row.lineType == 1) {
        std::vector<double>& found = entry->quantities;
        if (row.concreteKind != 0) found.push_back(row.concreteVolume);
        if (row.barCode != 0) found.insert(found.end(), {row.barMetres, 1.0 * row.equalWelds, 1.0 * row.mechanicalJoints});
      } else if (places.places != 0) {
        entry = &entries[places.sequence[0]];
        entry->members = places.places;
      }
    }
    return entries;
  }

  void Place(const Site& site, int storey, const Movement& move) const {
    const auto all = [&](const PlacementFile& file, int at, const auto& members) {
      for (const auto& member : members) project.Place(file, at, move(member));
    };
    all(kIsolatedFootingFile, storey, site.pads);
    all(kContinuousFootingFile, storey, site.strips);
    all(kColumnFile, storey, site.columns);
    all(kColumnFile, storey + 1, site.columnsAbove);
    all(kColumnFile, storey - 1, site.columnsBelow);
    all(kBeamFile, storey, site.beams);
    all(kBeamFile, storey - 1, site.beamsBelow);
    all(kSlabFile, storey, site.slabs);
  }
  platform::Bench bench_;
};

BeamPlacementRecord Beam(int x1, int y1, int x2, int y2, int section = kPlain, int family = kGirder) {
  BeamPlacementRecord beam = GirderBetween(x1, y1, x2, y2);
  beam.sectionWord = SectionNumber{family, section}.Word();
  return beam;
}
BeamPlacementRecord Across(int x, int section, int family = kGirder) { return Beam(x, -600, x, 600, section, family); }

template <int before, int behind>
void GoOn(Site& site) {  // girders on both sides, of these sections
  site.columns.insert(site.columns.end(), {ColumnAt(-1200, 0), ColumnAt(2400, 0)});
  site.beams.insert(site.beams.end(), {Beam(-1200, 0, 0, 0, before), Beam(1200, 0, 2400, 0, behind)});
}

// ---- around a column
void UnderGirders(Site& site) { site.beams = {Beam(0, 0, 1200, 0), Beam(0, 0, 0, 1200, kDeep)}; }
void UnderColumn(Site& site) { UnderGirders(site), site.columnsAbove = {ColumnAt(0, 0)}; }
void OnColumn(Site& site) { site.columnsBelow = {ColumnAt(0, 0)}; }
void WithCage(Site& site) { site.columns[0].cageType = 1; }

// ---- around a continuous footing
void BetweenColumns(Site& site) { site.columns = {ColumnAt(0, 0), ColumnAt(1200, 0)}; }
void BetweenPads(Site& site) { site.pads = {PadAt(0, 0), PadAt(1200, 0)}, site.pads[1].outline[2] = 1500; }
void BetweenStrips(Site& site) {
  site.strips.insert(site.strips.end(), {StripBetween(0, -600, 0, 600), StripBetween(1200, -600, 1200, 600)});
}
void InRow(Site& site) { site.strips.insert(site.strips.end(), {StripBetween(-1200, 0, 0, 0), StripBetween(1200, 0, 2400, 0)}); }

// ---- slabs
void BetweenGirders(Site& site) {
  site.beams = {Beam(0, 0, 1200, 0), Beam(0, 1000, 1200, 1000), Beam(0, 0, 0, 1000), Beam(1200, 0, 1200, 1000)};
}
template <MemberShape shape, int... corners>
void OfShape(Site& site) {
  const int all[] = {corners...};
  SlabPlacementRecord& slab = site.slabs[0];
  slab.shape = shape;
  std::copy_n(all, 4, slab.outline);
  std::copy_n(all + 4, 4, slab.reference);
}

}  // namespace

TEST_F(EqualMembersTest, Beams) {
  const Site plain{.columns = {ColumnAt(0, 0), ColumnAt(1200, 0)}, .beams = {Beam(0, 0, 1200, 0)}};
  ExpectApart(&Site::beams, {4, beams::TakeoffBeams}, 2, plain,
              {
                  {"concrete", [](Site& s) { s.beams[0].concreteKind = 2; }},
                  {"section", [](Site& s) { s.beams[0] = Beam(0, 0, 1200, 0, kSecond); }},
                  {"an arc as long as the straight one",
                   [](Site& s) {
                     const int centreAndFaces[] = {600, -800, 53, 127};
                     std::copy_n(centreAndFaces, 4, s.beams[0].outline);
                     s.beams[0].shape = MemberShape::Arc;
                     s.beams[0].haunchStart = 1000, s.beams[0].haunchEnd = 200;  // radius and rise
                   },
                   [](Site& s) { s.beams[0].arcExtension[0] = -1035; }},
                  {"direction", [](Site& s) { s.columns[1] = ColumnAt(0, 1200), s.beams[0] = Beam(0, 0, 0, 1200); }},
                  {"length", [](Site& s) { s.beams[0].extensionRate = 11000; }},
                  {"a girder as wide as the column", [](Site& s) { s.columns.pop_back(), s.beams.push_back(Across(1200, kWide)); }},
                  {"the other way round", [](Site& s) { s.beams[0].turned = 1; },
                   [](Site& s) { s.beams[0] = Beam(0, 0, 1200, 0, kLeftCentreRight); }},
                  {"haunch at the start", [](Site& s) { s.beams[0].haunchStart = 200; }},
                  {"haunch at the end", [](Site& s) { s.beams[0].haunchEnd = 200; }},
                  {"section of the girder before it", [](Site& s) { s.beams[1] = Beam(-1200, 0, 0, 0, kThird); }, GoOn<kSecond, kThird>},
                  {"section of the girder behind it", [](Site& s) { s.beams[2] = Beam(1200, 0, 2400, 0, kThird); }, GoOn<kSecond, kSecond>},
                  {"width of the column at the start", [](Site& s) { s.columns[0].outline[0] = -100; }},
                  {"width of the column at the end", [](Site& s) { s.columns[1].outline[2] = 1300; }},
                  {"bars stop at a lower girder", [](Site& s) { s.beams[1].level = -40; }, GoOn<kSecond, kSecond>},
                  {"and at the other one", [](Site& s) { s.beams[1].level = -40; },
                   [](Site& s) { GoOn<kSecond, kSecond>(s), s.beams[2].level = -40; }},
                  {"what the girder before it has there", [](Site& s) { s.beams[2].turned = 1; }, GoOn<kLeftCentreRight, kLeftCentreRight>},
                  {"what the girder behind it has there", [](Site& s) { s.beams[1].turned = 0; },
                   [](Site& s) { GoOn<kLeftCentreRight, kLeftCentreRight>(s), s.beams[1].turned = 1; }},
                  {"what carries the far end of the girder before it",
                   [](Site& s) { s.columns[2] = ColumnAt(5000, 0), s.beams.push_back(Across(-1200, kWide)); }, GoOn<kSecond, kSecond>},
                  {"what carries the far end of the girder behind it",
                   [](Site& s) { s.columns[3] = ColumnAt(5000, 0), s.beams.push_back(Across(2400, kWide)); }, GoOn<kSecond, kSecond>},
                  {"a column above the start", [](Site& s) { s.columnsAbove = {ColumnAt(0, 0)}; }},
                  {"a column above the end", [](Site& s) { s.columnsAbove = {ColumnAt(1200, 0)}; }},
                  {"place of its joints", [](Site& s) { s.beams[0].jointPosition = 1000; },
                   [](Site& s) { s.beams[0].jointCode = 2, s.beams[0].jointPosition = 900; }},
                  {"joints", [](Site& s) { s.beams[0].jointCode = 2; }},
                  {"straight parts of an arc", [](Site& s) { s.beams[0].arcExtension[1] = 100; }},
                  {"splices", [](Site& s) { s.beams[0].spliceCounts = 1; }},
                  {"length of the top bars at the start", [](Site& s) { s.beams[0].topBarLengthAtStart = 1800; }},
                  {"length of the top bars at the end", [](Site& s) { s.beams[0].topBarLengthAtEnd = 1800; }},
                  {"anchorage of the web bars", [](Site& s) { s.beams[0].webBarAnchorage = 200; }},
                  {"none, as it was entered", [](Site& s) { s.beams[0].webBarAnchorageEntered = 1; }},
                  {"how much of it lies in a corner", [](Site& s) { s.beams[1].outline[0] = 1000; },
                   [](Site& s) { s.columns.clear(), s.beams.push_back(Beam(1100, 0, 1100, 1200)); }},
                  {"formwork of side 1", [](Site& s) { s.beams[0].side1Formwork = 2; }},
                  {"formwork of side 2", [](Site& s) { s.beams[0].side2Formwork = 2; }},
                  {"formwork of the soffit beside 1", [](Site& s) { s.beams[0].soffit1Formwork = 2; }},
                  {"formwork of the soffit beside 2", [](Site& s) { s.beams[0].soffit2Formwork = 2; }},
              });

  const Site below{.columns = plain.columns, .beams = {Beam(0, 0, 1200, 0, kPlain, kFoundationBeam)}};
  ExpectApart(&Site::beams, {4, beams::TakeoffBeams}, 1, below, {{"on a footing", [](Site& s) { s.pads = {PadAt(0, 0)}; }}});
}

TEST_F(EqualMembersTest, Columns) {
  const Site plain{.columns = {ColumnAt(0, 0)}};
  ExpectApart(
      &Site::columns, {3, columns::TakeoffColumns}, 3, plain,
      {
          {"concrete", [](Site& s) { s.columns[0].concreteKind.value = 2; }},
          {"section", [](Site& s) { s.columns[0].section = 2; }},
          {"height", [](Site& s) { s.beams[1].level = 20; }, UnderColumn},
          {"depth of the joint", [](Site& s) { s.beams[1] = Beam(0, 0, 0, 1200, kDeeper); }, UnderGirders},
          {"section below", [](Site& s) { s.columnsBelow[0].section = 2; }, OnColumn},
          {"a column above", [](Site& s) { s.columnsAbove = {ColumnAt(0, 0)}; }},
          {"inclined", [](Site& s) { s.columns[0].inclined = 1; }, [](Site& s) { s.columns[0].height = 700; }},
          {"clear height", [](Site& s) { s.beamsBelow[1].level = -20; }, [](Site& s) { UnderGirders(s), s.beamsBelow.swap(s.beams); }},
          {"height that its girders share", [](Site& s) { s.beams[1].level = 0; }, [](Site& s) { UnderColumn(s), s.beams[1].level = -20; }},
          {"first bars of the cage across", [](Site& s) { s.columns[0].cageBarsAcross[0].value = 2; }},
          {"second bars of the cage across", [](Site& s) { s.columns[0].cageBarsAcross[1].value = 2; }},
          {"first bars of the cage along", [](Site& s) { s.columns[0].cageBarsAlong[0].value = 2; }},
          {"second bars of the cage along", [](Site& s) { s.columns[0].cageBarsAlong[1].value = 2; }},
          {"kind of cage", [](Site& s) { s.columns[0].cageType = 2; }, WithCage},
          {"width of the cage", [](Site& s) { s.columns[0].outline[0] = -80; }, WithCage},
          {"depth of the cage", [](Site& s) { s.columns[0].outline[1] = -80; }, WithCage},
          {"a stud column", [](Site& s) { s.columns[0].studColumn = 1; }},
          {"depth of the joint below", [](Site& s) { s.beamsBelow = {Beam(0, 0, 1200, 0, kDeep)}; },
           [](Site& s) { OnColumn(s), s.beamsBelow = {Beam(0, 0, 1200, 0)}; }},
          {"no foundation under the column below", [](Site& s) { s.beamsBelow.clear(); },
           [](Site& s) { OnColumn(s), s.beamsBelow = {Beam(-600, 0, 600, 0, kPlain, kFoundationBeam)}; }},
      });
  ExpectApart(&Site::columns, {3, columns::TakeoffColumns}, 1, plain,
              {{"on a footing as deep as the foundation beam",
                [](Site& s) { s.beams.clear(), s.pads = {PadAt(0, 0, kDeepPad)}, s.pads[0].level = -160; },
                [](Site& s) { s.beams = {Beam(-600, 0, 600, 0, kPlain, kFoundationBeam)}; }}});
}

TEST_F(EqualMembersTest, Footings) {
  ExpectApart(&Site::pads, {0, foundation::TakeoffPadFootings}, 1, {.pads = {PadAt(0, 0)}},
              {{"concrete", [](Site& s) { s.pads[0].concreteKind = 2; }}, {"section", [](Site& s) { s.pads[0].section = 2; }}});
}

TEST_F(EqualMembersTest, ContinuousFootings) {
  ExpectApart(&Site::strips, {1, foundation::TakeoffStripFootings}, 1, {.strips = {StripBetween(0, 0, 1200, 0)}},
              {
                  {"concrete", [](Site& s) { s.strips[0].concreteKind = 2; }},
                  {"section", [](Site& s) { s.strips[0].section = 2; }},
                  {"direction", [](Site& s) { s.strips[0] = StripBetween(0, 0, 0, 1200); }},
                  {"length of the base", [](Site& s) { s.strips[0].baseOutline[0] = -100; }},
                  {"length of the stem", [](Site& s) { s.strips[0].stemOutline[0] = -20; }},
                  {"width of the narrower footing at its ends", [](Site& s) { s.pads[0].outline[0] = -220; }, BetweenPads},
                  {"width of the wider one", [](Site& s) { s.pads[1].outline[2] = 1600; }, BetweenPads},
                  {"section before it", [](Site& s) { s.strips[1].section = 3; },
                   [](Site& s) { InRow(s), s.strips[1].section = 2, s.strips[2].section = 3; }},
                  {"section behind it", [](Site& s) { s.strips[2].section = 3; },
                   [](Site& s) { InRow(s), s.strips[1].section = s.strips[2].section = 2; }},
                  {"bars stop at a lower one", [](Site& s) { s.strips[1].level = -340; }, InRow},
                  {"and at the other one", [](Site& s) { s.strips[1].level = -340; }, [](Site& s) { InRow(s), s.strips[2].level = -340; }},
                  {"width of the narrower base across", [](Site& s) { s.strips[1].section = kWiderBase; },
                   [](Site& s) { BetweenStrips(s), s.strips[2].section = kWidestBase; }},
                  {"width of the wider one", [](Site& s) { s.strips[1].section = kWiderBase; }, BetweenStrips},
                  {"width of the narrower column in the footings", [](Site& s) { s.columns[0].outline[0] = -80; },
                   [](Site& s) { BetweenPads(s), BetweenColumns(s), s.columns[1].outline[2] = 1280; }},
                  {"width of the wider one", [](Site& s) { s.columns[0].outline[0] = -80; },
                   [](Site& s) { BetweenPads(s), s.pads[0].outline[0] = -300, BetweenColumns(s); }},
                  {"foundation beams as wide as the columns",
                   [](Site& s) { s.columns.clear(), s.beams.push_back(Across(0, kWide, kFoundationBeam)); },
                   [](Site& s) { s.columns = {ColumnAt(0, 0)}, s.beams = {Across(1200, kWide, kFoundationBeam)}; }},
                  {"only one", [](Site& s) { s.columns.pop_back(), s.beams = {Across(1200, kWide, kFoundationBeam)}; }, BetweenColumns},
                  {"width of the beam on a base", [](Site& s) { s.beams = {Beam(0, 0, 1200, 0, kWide, kFoundationBeam)}; },
                   [](Site& s) {
                     s.strips[0].section = kBaseOnly, std::fill_n(s.strips[0].stemOutline, 4, I32{});
                     s.beams = {Beam(0, 0, 1200, 0, kPlain, kFoundationBeam)};
                   }},
              });
}

TEST_F(EqualMembersTest, Slabs) {  // sizes are compared from the longest edge on: what is larger first may be smaller in the rest
  ExpectApart(&Site::slabs, {6, slabs::TakeoffSlabs}, 2, {.slabs = {SlabBetween(0, 0, 1200, 1000)}},
              {
                  {"concrete", [](Site& s) { s.slabs[0].concreteKind = 2; }},
                  {"section", [](Site& s) { s.slabs[0].section = 2; }},
                  {"shape", OfShape<MemberShape::PlainQuadrilateral, 40, 40, 1160, 40, 1160, 960, 40, 960>},
                  {"longer, and narrower", [](Site& s) { s.slabs[0] = SlabBetween(0, 0, 1300, 900); }},
                  {"longer legs, and a shorter top", OfShape<MemberShape::Quadrilateral, 0, 0, 1600, 0, 1300, 700, 300, 700>,
                   OfShape<MemberShape::Quadrilateral, 0, 0, 1600, 0, 1400, 600, 200, 600>},
                  {"a longer top, and a shorter leg", OfShape<MemberShape::Quadrilateral, 0, 0, 3000, 0, 2600, 600, 800, 600>,
                   OfShape<MemberShape::Quadrilateral, 0, 0, 3000, 0, 2400, 600, 800, 600>},
                  {"a longer edge, nearer to the diagonal", OfShape<MemberShape::Quadrilateral, 0, 0, 500, -1000, 1000, 0, 1070, 240>,
                   OfShape<MemberShape::Quadrilateral, 0, 0, 500, -1000, 1000, 0, 1000, 250>},
                  {"less oblique", OfShape<MemberShape::Quadrilateral, 0, 0, 1000, 0, 1300, 400, 300, 400>,
                   OfShape<MemberShape::Quadrilateral, 0, 0, 1000, 0, 1400, 300, 400, 300>},
                  {"upside down", OfShape<MemberShape::Quadrilateral, 1400, 600, 200, 600, 0, 0, 1600, 0>,
                   OfShape<MemberShape::Quadrilateral, 0, 0, 1600, 0, 1400, 600, 200, 600>},
                  {"a corner farther from the diagonal", OfShape<MemberShape::Quadrilateral, 0, 0, 500, -8, 1000, 0, 500, 1000>,
                   OfShape<MemberShape::Quadrilateral, 0, 0, 500, -4, 1000, 0, 500, 1000>},
                  {"a wider girder along it", [](Site& s) { s.beams[1] = Beam(0, 1000, 1200, 1000, kWide); }, BetweenGirders},
                  {"two of them", [](Site& s) { s.beams[0] = Beam(0, 0, 1200, 0, kWide); },
                   [](Site& s) { BetweenGirders(s), s.beams[1] = Beam(0, 1000, 1200, 1000, kWide); }},
                  {"a wider girder across", [](Site& s) { s.beams[3] = Beam(1200, 0, 1200, 1000, kWide); }, BetweenGirders},
                  {"two of them", [](Site& s) { s.beams[2] = Beam(0, 0, 0, 1000, kWide); },
                   [](Site& s) { BetweenGirders(s), s.beams[3] = Beam(1200, 0, 1200, 1000, kWide); }},
                  {"a higher girder along it", [](Site& s) { s.beams[1].level = 20; }, BetweenGirders},
                  {"two of them", [](Site& s) { s.beams[0].level = 20; }, [](Site& s) { BetweenGirders(s), s.beams[1].level = 20; }},
                  {"a higher girder across", [](Site& s) { s.beams[3].level = 20; }, BetweenGirders},
                  {"two of them", [](Site& s) { s.beams[2].level = 20; }, [](Site& s) { BetweenGirders(s), s.beams[3].level = 20; }},
                  {"beside a slab that takes a part of its long edge", [](Site& s) { s.slabs.push_back(SlabBetween(0, 960, 600, 1600)); }},
                  {"of its short one", [](Site& s) { s.slabs.push_back(SlabBetween(1160, 0, 1600, 600)); }},
                  {"bars of the short side along the long one", [](Site& s) { s.slabs[0].longSideDirection = 2; }},
              });
}

TEST_F(EqualMembersTest, WhateverTheirRecordsHold) {
  const Site girder{.columns = {ColumnAt(0, 0), ColumnAt(1200, 0)}, .beams = {Beam(0, 0, 1200, 0)}};
  ExpectGroupsOfEquals(&Site::beams, {4, beams::TakeoffBeams}, 2, girder);
  ExpectGroupsOfEquals(&Site::columns, {3, columns::TakeoffColumns}, 3, {.columns = {ColumnAt(0, 0)}, .beams = {Beam(0, 0, 1200, 0)}});
  ExpectGroupsOfEquals(&Site::pads, {0, foundation::TakeoffPadFootings}, 1, {.pads = {PadAt(0, 0)}});
  ExpectGroupsOfEquals(&Site::strips, {1, foundation::TakeoffStripFootings}, 1, {.strips = {StripBetween(0, 0, 1200, 0)}});
  project.Clear(kSlabFile, 2), project.Clear(kBeamFile, 2), project.Clear(kColumnFile, 2);
  ExpectGroupsOfEquals(&Site::slabs, {6, slabs::TakeoffSlabs}, 2, {.slabs = {SlabBetween(0, 0, 1200, 1000)}});
}
