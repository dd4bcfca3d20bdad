// Which edit shows which word of the file, in which order Enter visits them, and what F10 stores
#include "specedit/rules/rule_menus.h"
#include "tests/specedit/rules/rule_bench.h"
#include "tests/takeoffcalc/small_specification.h"

namespace specedit {
namespace {

using RuleWords = RuleBench;

struct Edits {  // the first shows the word at `byte`, the next one the word `step` on
  ui::Ids ids;
  int byte, step = 4;
};
struct Stretch {
  DialogMaker* dialog;
  const char* report;
  std::vector<Edits> lengths, numbers;
  RuleBench::Words changed = {};
};

constexpr int kMm = 0x20000;
// clang-format off
const Stretch kStretches[] = {
    {PadDialog, "2527 101", {{{201, 206}, 3274}}, {}, {{3298, 0}, {3302, 0}}},
    {FoundationBeamDialog, "2527 102",
     {{{401, 404}, 3326}, {{301, 305}, 3386}, {{310, 314}, 3406}, {{306, 309}, 3426}, {{315, 318}, 3446}, {{319, 321}, 3466},
      {{322, 323}, 3486}, {{410, 413}, 3502}},
     {{{201, 205}, 3346}, {{210, 214}, 3366}, {{222, 223}, 3478}, {1319, 3522}}},
    {BaseSlabDialog, "2527 103", {{{301, 302}, 3550}, {{307, 310}, 3558}, {{303, 306}, 3574}, {{311, 312}, 3590}, {{401, 402}, 3602}},
     {{{201, 202}, 3542}, {313, 3598}}},
    {ColumnDialog, "2527 104", {{{201, 203}, 3642}, {{301, 306}, 3654}}, {}, {{3678, 1}}},
    {GirderDialog, "2527 105", {{{221, 229}, 3734}, {{241, 256}, 3770}}, {{{201, 208}, 3698}, {1254, 3842}},
     {{4006, kMm + 3826}, {4010, kMm + 3830}}},
    {BeamDialog, "2527 106",
     {{{201, 203}, 3874}, {{321, 322}, 3886}, {{206, 209}, 3898}, {{204, 205}, 3914}, {211, 3926}, {{212, 218}, 3966}, {{323, 324}, 3994},
      {219, 4002}},
     {{{301, 302}, 3862}, {210, 3922}, {{312, 315}, 3950}, {220, 4014}}},
    {SlabDialog, "2527 107", {{{201, 213}, 4090}, {215, 4142}, {{401, 410}, 4150}, {1214, 4190}}, {{{301, 312}, 4042}, {214, 4146}}},
    {WallDialog, "2527 108", {{{201, 203}, 4210}, {{301, 303}, 4222}, {207, 4246}, {208, 4290}}, {{{204, 206}, 4234}}, {{4294, 1}}},
    {CrossingDialog, "2562 0", {}, {}},
    {StairDialog, "2527 109", {{{201, 215}, 4310}}, {{{301, 302}, 4370}, {{306, 307}, 4378}}},
    {BendLimitDialog, "2528 101", {},
     {{{211, 214}, 4406, 24}, {{221, 224}, 4410, 24}, {{231, 234}, 4414, 24}, {{241, 244}, 4418, 24}, {{251, 254}, 4422, 24},
      {{261, 263}, 4426, 24}}},
    {JointDialog, "2528 102", {{{207, 209}, 4554, 8}, {{227, 229}, 4558, 8}, {213, 4606}, {217, 4638}},
     {{{201, 203}, 4518}, {{204, 206}, 4530, 8}, {{224, 226}, 4534, 8}, {{210, 212}, 4582, 8}, {{214, 216}, 4614, 8}},
     {{4578, 0}, {4586, 0}, {4594, 0}, {4602, 0}, {4610, 0}, {4618, 0}, {4626, 0}, {4634, 0}}},
    {SlabReinforcementDialog, "2528 103", {{205, 4758}, {{208, 209}, 4770}, {215, 4778}},
     {{{201, 202}, 4742}, {{206, 207}, 4762}, {{210, 214}, 4782, 8}, {{216, 217}, 4786, 8}, {{218, 219}, 4810, 8}}, {{4750, 0}, {4802, 0}}},
};
// clang-format on

void ForEach(const std::vector<Edits>& runs, const std::function<void(int id, int byte)>& visit) {
  for (const Edits& run : runs)
    for (int id = run.ids.first; id <= run.ids.last; ++id) visit(id, run.byte + (id - run.ids.first) * run.step);
}

TEST_F(RuleWords, EachEditShowsItsWordAndConfirmingChangesNoOther) {
  const Words packed = {{3494, 411},      {3498, 412}, {3834, 413}, {3838, 414}, {4018, 415},       {4250, 20316373}, {4254, 27263492},
                        {4258, 47317611}, {4262, 810}, {4266, 913}, {4270, 116}, {4298, 855901360}, {4302, 657981840}};
  const std::map<DialogMaker*, std::map<int, int>> parts = {
      {FoundationBeamDialog, {{422, 4}, {522, 11}, {423, 4}, {523, 12}}},
      {GirderDialog, {{257, 4}, {258, 13}, {259, 4}, {260, 14}}},
      {BeamDialog, {{221, 4}, {222, 15}}},
      {WallDialog, {{210, 13}, {211, 300}, {212, 1200}, {213, 10}, {214, 200}, {215, 400}}},
      {CrossingDialog,
       {{201, 2},
        {202, 13},
        {203, 3},
        {204, 10},
        {205, 5},
        {206, 16},
        {207, 4},
        {208, 16},
        {209, 6},
        {210, 19},
        {211, 7},
        {212, 22},
        {301, 8},
        {302, 10},
        {303, 9},
        {304, 13},
        {305, 1},
        {306, 16}}}};
  for (const Stretch& stretch : kStretches) {
    SCOPED_TRACE(stretch.report);
    for (int byte = 3274; byte < 4842; byte += 4) Word(byte) = packed.contains(byte) ? packed.at(byte) : byte;
    ForEach(stretch.lengths, [&](int, int byte) { Word(byte) = kMm + byte; });
    const EstimationSpec before = session.spec;
    Open(stretch.dialog);
    const auto shows = [&](int id, int value) { EXPECT_EQ(Number(dialog->Text(id)), value) << "edit " << id; };
    ForEach(stretch.lengths, shows);
    ForEach(stretch.numbers, shows);
    if (parts.contains(stretch.dialog))
      for (const auto& [id, value] : parts.at(stretch.dialog)) shows(id, value);
    Keys("[F10]");
    EXPECT_EQ(ChangedSince(before), stretch.changed);
    EXPECT_EQ(reports, stretch.report);
  }
}

TEST_F(RuleWords, InANewProjectEnterAloneLeadsThroughEveryDialog) {
  const std::map<DialogMaker*, std::string> orders = {
      {FoundationBeamDialog,
       "101 201 301 401 202 302 402 203 303 403 204 304 404 205 305 306 307 308 309 210 310 410 211 311 411 212 312 412 213 313 413 214 "
       "314 "
       "315 316 317 318 1319 319 320 321 222 322 223 323 "},
      {ColumnDialog, "201 301 202 302 203 303 304 305 306 307 308 309 "},
      {BeamDialog,
       "101 301 201 321 302 202 322 203 204 205 206 207 208 209 210 211 312 212 323 313 213 324 314 214 315 215 216 217 218 219 220 221 "},
      {WallDialog, "201 301 202 302 203 303 204 205 206 207 208 209 210 213 "}};
  for (const Stretch& stretch : kStretches) {
    SCOPED_TRACE(stretch.report);
    Open(stretch.dialog);
    std::string order;
    for (int i = 0; i < 99 && dialog->Focused() != 110; ++i) {
      order += Format("%d ", dialog->Focused());
      Keys("\n");
    }
    EXPECT_EQ(bench.Boxes(), "") << order;
    EXPECT_EQ(bench.Beeps(), 0);
    if (orders.contains(stretch.dialog)) { EXPECT_EQ(order, orders.at(stretch.dialog)); }
    Keys("\n");
    ASSERT_EQ(reports, stretch.report);
  }
}

TEST_F(RuleWords, TheKeysOfAnEstimatorFromTheSubmenu) {
  struct Case {
    const char* opening;
    int tabs;
    const char* keys;
    Words stored;
  };
  const Case cases[] = {{"[F4]", 2, "↑40\n", {{3646, 0x10028}}},
                        {"[F5][F1]", 0, "0\n↑↑L2\n↑90\n", {{3698, 0}, {3734, 1}, {3770, 0x3005A}}},
                        {"[F7]", 38, "↑35\n", {{4142, 0x10023}, {4190, 0x10000}, {4150, kMm}, {4186, kMm}}},
                        {"[F8]", 0, "\n↓↓900\n250\n", {{4222, 0x20384}, {4214, 0x200FA}}},
                        {"[F1]", 0, "↓↓300\n", {{3274, 0x2012C}}}};
  for (const Case& entry : cases) {
    SCOPED_TRACE(entry.keys);
    SetSmallSpecification(session.spec);
    ApplySpecDefaults(session.spec);
    Open(std::make_unique<Ksn_30>(menu, session));
    Keys(entry.opening);
    for (int i = 0; i < entry.tabs; ++i) Keys("[Tab]");
    Keys(entry.keys);
    Keys("[F10][F10]");
    EXPECT_EQ(bench.Boxes(), "");
    EXPECT_EQ(reports, "2525 103");
    for (const auto& [byte, word] : entry.stored) EXPECT_EQ(Word(byte), word) << byte;
  }
}

TEST_F(RuleWords, EntriesAreStoredByF10AndDroppedByEsc) {
  struct Case {
    DialogMaker* dialog;
    int from;
    const char* keys;
    Words stored;
  };
  // clang-format off
  const Case cases[] = {
      {ColumnDialog, 306, "L1\n↓[Space]", {{3678, 1}}},
      {PadDialog, 201, "-50\n↑\n↑↑↑40d\n", {{3274, 0x2FFCE}, {3278, 0x10000}, {3282, 0x10028}}},
      {FoundationBeamDialog, 222, "1\n\n4\n12\n2\n\n2\n", {{3478, 1}, {3494, 412}, {3482, 2}, {3498, 200}}},
      {FoundationBeamDialog, 222, "1\n\n4\n12\n[Shift+Tab][Shift+Tab][Shift+Tab][Shift+Tab]0\n", {{3494, 0}}},
      {GirderDialog, 257, "4\n5\n2\n", {{3834, 405}, {3838, 200}}},
      {BeamDialog, 221, "4\n", {{4018, 400}}},
      {WallDialog, 209, "[Space]\n13\n302\n1200\n10\n200\n\n", {{4294, 1}, {4298, 855901360}, {4302, 0}}},
      {CrossingDialog, 201, "0\n3\n10\n2\n[Tab]0\n0\n0\n2\n13\n", {{4250, 310}, {4254, 0}, {4262, 213}}},
      {BendLimitDialog, 211, "0\n150\n3\n6\n40\n1\n", {{4406, 0}, {4430, 0}, {4454, 150}, {4478, 3}, {4410, 6}, {4434, 40}, {4458, 0}, {4482, 1}}},
      {JointDialog, 204, "4\n13\n1\n↓30\n↓↓500\n↓↓\n0\n\n\n", {{4530, 4}, {4538, 13}, {4546, 1}, {4554, 0x1001E}, {4562, kMm + 500}, {4566, 0}}},
      {SlabReinforcementDialog, 203, "↓↓\n\n0\n", {{4754, 2}, {4762, 0}, {4766, 0}, {4770, 0}}},
  };
  // clang-format on
  for (const Case& entry : cases) {
    SCOPED_TRACE(entry.keys);
    ReadSpec();
    const EstimationSpec before = session.spec;
    for (const std::string_view end : {"[Esc]", "[F10]"}) {
      EXPECT_EQ(ChangedSince(before), Words());
      Open(entry.dialog);
      TabTo(entry.from);
      Keys(entry.keys);
      Keys(end);
    }
    EXPECT_EQ(bench.Boxes(), "");
    for (const auto& [byte, word] : entry.stored) EXPECT_EQ(Word(byte), word) << byte;
  }
}

}  // namespace
}  // namespace specedit
