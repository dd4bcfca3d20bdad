// Files cut short or zeroed in part, and no copy of them: nothing is tallied until the estimator has entered what was lost
#include <map>

#include "plan/bodies/member_area.h"
#include "takeoffcalc/engine/input_check.h"
#include "tests/planedit/buildout/estimator.h"

namespace {

constexpr std::size_t kLine = sizeof(BuildoutLineRecord), kAll = std::string::npos;
constexpr const char* kThickness = "\n[Alt+A]100\n\n\n\n\n[F10]";

// Lines 1 and 2 are worked out for the column on X1-Y1; 3 and 4 were typed for those on X1-Y2 and X2-Y2
class Losses : public Estimator, public testing::Test {
 protected:
  Losses() {
    Start(kColumns);
    Type(kThickness);
    Comment("↑", "first");
    Comment("→", "second");
    End();
    TakeOff();
    bench.Boxes();
  }

  void Comment(const std::string& way, const std::string& text) {
    bench.Say(false);
    Type(way + "\n[F1]6\n" + text + "\n[F1][F10]");
  }
  Texts LinesAt(plan::Mm x, plan::Mm y) {
    const auto columns = Now().columns.Used();
    return LinesOf(*std::ranges::find_if(columns, [&](const auto& at) { return at.referenceX * 5 == x && at.referenceY * 5 == y; }));
  }

  void Cut(const char* name, std::size_t size) const { platform::File::Existing(PathOf(folder, name)).Cut(static_cast<long long>(size)); }
  void Zero(const char* name, std::size_t from, std::size_t count) const {
    std::string bytes = Text(name);
    std::fill_n(bytes.begin() + static_cast<std::ptrdiff_t>(from), std::min(count, bytes.size() - from), '\0');
    platform::Replace(PathOf(folder, name), std::as_bytes(std::span(bytes)));
  }
  std::size_t FirstOf(const PlacementFile& kind) const {  // record of 1F, from 0
    return static_cast<std::size_t>(Get<StoreyBlockHeader>(kind.name).last);
  }

  bool MayTakeOff() const { return engine::CheckInput({}, folder, Get<TakeoffOptions>("d-hir.dat")); }
  void ExpectTold(const std::string& text) {  // in one box
    const std::string boxes = bench.Boxes();
    EXPECT_NE(boxes.find(text), boxes.npos) << text << " in\n" << boxes;
    EXPECT_EQ(boxes.find(text), boxes.rfind(text)) << boxes;
  }
  void ExpectSound() {
    EXPECT_TRUE(MayTakeOff());
    TakeOff();
    Tally();
    EXPECT_EQ(bench.Boxes(), "");
  }
};

TEST_F(Losses, LostNumbersGoToNoOtherMemberAndTheOwnersAreEnteredAnew) {
  Cut("F-TRN.DAT", 2 * kLine + 20);
  Start(kColumns);
  ExpectTold("1F 柱 C1 (X1, Y2) : ふかし・雑の明細\n1F 柱 C1 (X2, Y2) : ふかし・雑の明細\n");
  Comment("→", "new");
  EXPECT_EQ(LinesAt(6000, 0), Texts{"new"});
  EXPECT_EQ(LinesAt(0, 6000), Texts{});
  Comment("←↑", "again");
  ExpectTold("この部材の明細が失われています。");
  End();
  EXPECT_FALSE(MayTakeOff());  // the file has its length again, but one member has not been seen to
  ExpectTold("\n\n1F 柱 C1 (X2, Y2) : ふかし・雑の明細\n");

  Start(kColumns);
  bench.Boxes();
  EXPECT_EQ(LinesAt(0, 6000), Texts{"again"});
  const int damaged = plan::MemberAtPoint(editor->State(), plan::MemberKind::Column, {6000, 6000}) - 1;
  editor->Engine().CopyMemberBuildout(plan::MemberKind::Column, damaged, 0);
  bench.Pass(0);
  ExpectTold("ふかしインデックスの値が異常です！(2)");
  editor->Engine().DeleteMember(plan::MemberKind::Column, damaged);
  End();
  ExpectSound();
}

TEST_F(Losses, LinesThatWereWorkedOutAreWorkedOutAgain) {
  const std::string whole = Text("F-TRN.DAT");
  Zero("F-TRN.DAT", 0, 2 * kLine);
  Tally();
  ExpectTold("F-TRN.DAT ファイルの読み込みエラー！");
  bench.Say(false);
  EXPECT_FALSE(MayTakeOff());
  bench.Say(true);
  EXPECT_TRUE(MayTakeOff());
  bench.Boxes();
  TakeOff();
  EXPECT_TRUE(Text("F-TRN.DAT") == whole);
  ExpectSound();
}

TEST_F(Losses, NumbersThatWaitForTheNextMemberAreKeptByTheTakeOff) {
  Start(kColumns);
  editor->Engine().DeleteMember(plan::MemberKind::Column, plan::MemberAtPoint(editor->State(), plan::MemberKind::Column, {6000, 6000}) - 1);
  Now().beams[0].buildoutThickness[0] = 100;  // as by the member set: its lines are left to the take-off
  End();
  Cut("F-TRN.DAT", 3 * kLine);
  ExpectSound();
  EXPECT_EQ(Get<BuildoutIndexRecord>("f-g.dat", static_cast<int>(FirstOf(kBeamFile)) + 1).computedLine[0], 5);
}

TEST_F(Losses, EachProgramTellsThemAndSavingTheStoreyAnewEndsIt) {
  constexpr std::size_t kIndex = sizeof(BuildoutIndexRecord);
  const std::size_t columns = FirstOf(kColumnFile), beams = FirstOf(kBeamFile);
  const struct {
    const char* file;
    std::size_t from, count;
    const char* told;
  } cases[] = {{"f-c.dat", 0, kAll, "1F 柱 (X1, Y2) : ふかし・雑の明細"},
               {"f-c.dat", (columns + 1) * kIndex, 200, "1F 柱 C1 (X1, Y2) : ふかし・雑の明細"},     // the numbers
               {"f-c.dat", (columns + 1) * kIndex + 200, 120, "1F 柱 (X1, Y2) : ふかし・雑の明細"},  // the marks
               {"u-c.dat", (columns + 1) * 200, 400, "1F 柱 : 部材 2 件"},
               {"U-G.DAT", (beams + 3) * 200, 4096, "1F 梁 : 部材 1 件"}};
  std::map<std::string, std::string> whole;
  for (const char* name : {"u-c.dat", "U-G.DAT", "f-c.dat", "f-g.dat", "F-TRN.DAT"}) whole[name] = Text(name);
  for (const auto& [file, from, count, told] : cases) {
    SCOPED_TRACE(Format("%s %zu", file, from));
    for (const auto& [name, bytes] : whole) platform::Replace(PathOf(folder, name), std::as_bytes(std::span(bytes)));
    Zero(file, from, count);
    Tally();
    ExpectTold(std::string(file) + " ファイルの読み込みエラー！");
    EXPECT_FALSE(MayTakeOff());
    ExpectTold(told);
    Start(kColumns);
    ExpectTold(told);
    for (const plan::Column& free : Now().columns.slots) EXPECT_TRUE(free.section != 0 || !takeoff::HasHandLines(free.buildout));
    Open({{file[0] == 'f' ? 2 : 1}});
    Type("[F10]");
    End();
    bench.Boxes();
    ExpectSound();
  }
}

TEST_F(Losses, ANumberThatNoFileHasIsDroppedWithF10) {
  Start(kColumns);
  BuildoutIndexRecord& index = Now().columns[1].buildout;
  index.computedLine[0] = index.enteredLine[0] = -7;
  Comment("↑", "again");
  ExpectTold("ふかしインデックスの値が異常です！(9)");
  EXPECT_EQ(LinesAt(0, 6000), Texts{"again"});
  End();
  ExpectSound();
}

TEST_F(Losses, TheTallyWaitsForTheEditorWhenAllLinesAreGone) {
  Start(kColumns);
  Cut("F-TRN.DAT", 0);
  tally::TallyWindow window;
  window.Create();
  bench.Pass(6000);
  ExpectTold("他の処理でデータを使用中のため集計できません！");
}

}  // namespace
