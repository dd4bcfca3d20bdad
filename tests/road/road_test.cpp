// One small building, from nothing to the printed tally. Its quantities are worked out by hand.
#include "common/core/number.h"
#include "common/records/member_files.h"
#include "platform/charset.h"
#include "tests/road/desk.h"
#include "tests/takeoffcalc/frame_members.h"
#include "tests/takeoffcalc/small_specification.h"

namespace {

class Road : public testing::Test {
 protected:
  struct Step {
    const char *program, *keys;
    const char* seen;  // in its window, before the next step; nullptr: the program ends
  };
  void Go(std::initializer_list<Step> steps) {
    for (const auto& [program, keys, seen] : steps) {
      SCOPED_TRACE(platform::ToUtf8(Format("%s: %s", program, keys)));
      desk.Press(program, keys);
      if (!seen) {
        desk.AwaitEnd(program);
        continue;
      }
      desk.AwaitText(program, seen);
      if (pictures) desk.SavePicture(program, Format("%s/%03d %s.png", pictures, ++pictured, program));
    }
  }

  static std::string TextOf(const std::string& command) {
    std::string text;
    FILE* const output = popen(command.c_str(), "r");
    for (int character; (character = fgetc(output)) != EOF;) text += static_cast<char>(character);
    EXPECT_EQ(pclose(output), 0) << command;
    return platform::FromUtf8(text);
  }
  static void ExpectLine(const std::string& building, const std::string& report, std::string_view line) {  // with single blanks
    const std::string file = platform::SystemPath("工事\\" + building + "\\print\\" + report + ".pdf");
    const std::string text = TextOf("pdftotext -layout '" + file + "' - | tr -s ' '");
    EXPECT_NE(text.find(line), text.npos) << platform::ToUtf8(report + " has no line '" + std::string(line) + "':\n" + text);
  }

  static void PutWall(const std::string& folder, const WallPlacementRecord& wall) {  // on the first floor: no dialog places one
    platform::File file = platform::File::Existing(PathOf(folder, kWallFile.name));
    StoreyBlockHeader header{};
    file.Read(kWallFile.recordSize, BytesOf(header));
    header.lastInUse = header.first;
    EXPECT_TRUE(file.Write(kWallFile.recordSize, BytesOf(header)));
    EXPECT_TRUE(file.Write((header.first - 1LL) * kWallFile.recordSize, std::as_bytes(std::span(&wall, 1))));
  }

  const char* const pictures = getenv("PICTURES");  // a folder for what the estimator sees after each step
  int pictured = 0;
  Desk desk;
};

TEST_F(Road, FromANewProjectToThePrintedTally) {
  desk.Start("launcher");
  // clang-format off
  Go({
      {"launcher", "", "工事を選んで下さい"},
      {"launcher", "[F1]基準建物\n\n\n\n\n\n\n", "工事\\基準建物"},

      {"launcher", "[F3]", ""},
      {"gridedit", "", "名称登録"},
      {"gridedit", "[F1]", "各階高さ"},
      {"gridedit", "1F\n3500\n600\n[F10]", "名称登録"},
      {"gridedit", "[F2]", "Ｘ方向スパン数"},
      {"gridedit", "1\nX1\nX2\n6000\n[F10]", "名称登録"},
      {"gridedit", "[F3]", "Ｙ方向スパン数"},
      {"gridedit", "1\nY1\nY2\n6000\n[F10]", "名称登録"},
      {"gridedit", "[F10]", nullptr},

      {"launcher", "1", ""},
      {"padsect",  "", "断面名称"},
      {"padsect",  "F1\n2000\n1500\n600\n\n11-D13\n1900\n\n14-D13\n1400\n[F10]", "F1 を登録しました"},
      {"padsect",  "[Esc]", nullptr},
      {"launcher", "4", ""},
      {"colsect",  "", "断面名称"},
      {"colsect",  "C1\n\n\n600\n600\n8-D22\n\nD10@100\n2200\n[F10]", "C1 を登録しました"},
      {"colsect",  "[Esc]", nullptr},
      {"launcher", "5", ""},
      {"girdsect", "", "断面名称"},
      {"girdsect", "G1\n\n\n400\n800\n4-D22\n\n\n4-D22\n\n\nD10@200\n2200\n[F10]", "G1 を登録しました"},
      {"girdsect", "[Esc]", nullptr},
      {"launcher", "7", ""},
      {"slabsect", "", "断面名称"},
      {"slabsect", "S1\n\n\n150\n\n\nD10@200\nD10@200\nD10@200\nD10@200\n[F10]", "S1 を登録しました"},
      {"slabsect", "[Esc]", nullptr},
      {"launcher", "8", ""},
      {"wallsect", "", "断面名称"},
      {"wallsect", "W1\n\n\n\n180\nD13@200\nD10@200\n[F10]", "W1 を登録しました"},
      {"wallsect", "[Esc]", nullptr},

      {"launcher", "[F6]", ""},
      {"planedit", "", "処理を選んで下さい"},
      {"planedit", "[F2]\n1\n\n\n" "→\n1\n\n\n" "↑\n1\n\n\n" "←\n1\n\n\n", "柱・１点  ﾚﾍﾞﾙ 0  部材数 4"},
      {"planedit", "[F5]\n→\n1\n\n" "\n↓\n1\n\n" "\n←\n1\n\n" "\n↑\n1\n\n", "梁・２点  ﾚﾍﾞﾙ 0  部材数 4"},
      {"planedit", "[F6]\n→↓\n1\n", "スラブ・対角  ﾚﾍﾞﾙ 0  部材数 1"},
      {"planedit", "[Esc][F1]", "階の選択"},
      {"planedit", "↓\n", "【 基礎階 】"},
      {"planedit", "[F2][F7]\n1\n\n\n" "←\n1\n\n\n" "↑\n1\n\n\n" "→\n1\n\n\n", "独立基礎・１点  深さ -600  部材数 4"},
      {"planedit", "[Alt+F4]", nullptr},
  });
  // clang-format on
  ASSERT_TRUE(UpdateRecord<EstimationSpec>({}, "工事\\基準建物\\ksn.dat", SetSmallSpecification));
  PutWall("工事\\基準建物", WallUnder(0, 0, 1200));

  // clang-format off
  Go({
      {"launcher",    "[F7]", ""},
      {"takeoffcalc", "", "の処理を選択して下さい"},
      {"takeoffcalc", "[F9]", "拾い出し処理中"},  // a new project has all kinds of members chosen
      {"takeoffcalc", "", "の処理を選択して下さい"},
      {"takeoffcalc", "[F10]", nullptr},

      {"launcher",    "[F6]", ""},
      {"planedit",    "", "処理を選んで下さい"},
      {"planedit",    "[Shift+F5]", "印刷方法"},
      {"planedit",    "↓ ↓↓ →→ [F10]", "伏図を印刷中です"},  // the beams with their numbers, and their formula list
      {"planprint",   "", "プリンタの設定"},
      {"planprint",   "\n", nullptr},
      {"planedit",    "", "処理を選んで下さい"},
      {"planedit",    "[Alt+F4]", nullptr},

      {"launcher",    "[F8]", ""},
      {"tallyprint",  "", "選択モード"},
      {"tallyprint",  "[F1][Insert][F10][F5]", "プリンタの設定"},  // all reports
      {"tallyprint",  "\n", "選択モード"},
      {"tallyprint",  "[F10]", nullptr},
      {"launcher",    "[F10]", nullptr},
  });
  const struct {
    const char *report, *line;
  } lines[] = {
      {"FUSEZU_LIST",      "P3-1"},
      {"CONC(梁)_LIST",    " 4 G1 0.400*0.800*5.400"},
      {"MEISAI1_LST",      " F1 2.000 1.500 0.600 4 A 7.20"},
      {"SYUKEI_BUZ1_LST",  "基礎 基礎階 A 7.20 K 16.80 162.00"},
      {"SYUKEI_KAI1_LST",  "柱 A 5.04 K 30.07 246.40 137.92"},
      {"SYUKEI_DBUZ1_LST", " 基礎 7.20 16.80 162.00"},
      {"SYUKEI_DBUZ1_LST", " 柱 5.04 30.07 246.40 137.92"},
      {"SYUKEI_DBUZ1_LST", " 大梁 6.92 38.99 246.40 220.80"},
      {"SYUKEI_DBUZ1_LST", " 床板 4.70 31.36 725.00"},
      {"SYUKEI_DBUZ1_LST", " 壁 2.62 29.16 100.50 112.00"},
      {"SYUKEI_DBUZ1_LST", " 合 計 26.48 146.38 1318.30 274.00 358.72"},
      {"SYUKEI_DKAI1_LST", " 合 計 26.48 146.38 1318.30 274.00 358.72"},
  };
  // clang-format on
  for (const auto& [report, line] : lines) ExpectLine("基準建物", report, line);
}

TEST_F(Road, AnAnchorageIsEnteredAndPrinted) {
  desk.Start("launcher");
  // clang-format off
  Go({
      {"launcher",  "", "工事を選んで下さい"},
      {"launcher",  "[F1]基準建物\n\n\n\n\n\n\n", "工事\\基準建物"},
      {"launcher",  "[F4]", ""},
      {"specedit",  "", "処理を選んで下さい"},
      {"specedit",  "[F3][F4]\n\n↓40\n[F10][F10]", "処理を選んで下さい"},
      {"specedit",  "[F5][F3]", "印刷処理中"},
      {"specprint", "", "プリンタの設定"},
      {"specprint", "\n", nullptr},
      {"specedit",  "", "処理を選んで下さい"},
      {"specedit",  "[F10]", nullptr},
      {"launcher",  "[F10]", nullptr},
  });
  // clang-format on
  ExpectLine("基準建物", "SIYOU4_LIST", "下階への定着 40d");
}

TEST_F(Road, TheSampleBuildingIsPrintedWithoutAScreen) {
  const std::string told = TextOf(PROGRAMS "/sample print 2>&1");
  EXPECT_NE(told.find("SYUKEI_DBUZ1_LST.pdf"), told.npos) << platform::ToUtf8(told);
  ExpectLine("見本ビル", "SYUKEI_DBUZ1_LST", " 合 計 298.61 1780.66");
}

}  // namespace
