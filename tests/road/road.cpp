#include "tests/road/road.h"

#include "common/core/number.h"
#include "platform/charset.h"

void Road::Go(std::initializer_list<Step> steps) {
  for (const auto& [program, keys, seen, pressed] : steps) {
    SCOPED_TRACE(platform::ToUtf8(std::string(program) + ": " + keys));
    typed += keys;
    desk_.Press(program, keys);
    const std::string again = pressed == Step::kUntilSeen ? keys : "";
    if (!seen) {
      desk_.AwaitEnd(program, again);
      continue;
    }
    desk_.AwaitText(program, seen, again);
    if (pictures_) desk_.SavePicture(program, Format("%s/%03d %s.png", pictures_, ++pictured_, program));
  }
}

std::string Road::OutputOf(const std::string& command) {
  std::string text;
  FILE* const output = popen(command.c_str(), "r");
  for (int character; (character = fgetc(output)) != EOF;) text += static_cast<char>(character);
  EXPECT_EQ(pclose(output), 0) << command;
  return platform::FromUtf8(text);
}

void Road::ExpectPrinted(std::initializer_list<Line> lines) const {
  for (const auto& [report, line] : lines) {
    const std::string file = platform::SystemPath(folder + "\\print\\" + report + ".pdf");
    const std::string text = OutputOf("pdftotext -layout '" + file + "' - | tr -s ' \\n'");
    EXPECT_NE(text.find(line), text.npos) << platform::ToUtf8(std::string(report) + " has no line '" + line + "':\n" + text);
  }
}

// clang-format off
void Road::BeginProject() {
  desk_.Start("launcher");
  Go({
      {"launcher", "", "工事を選んで下さい"},
      {"launcher", "[F1]基準建物\n[F10]", "工事\\基準建物"},
      {"launcher", "[F3]", ""},
      {"gridedit", "", "名称登録"},
      {"gridedit", "[F1]", "各階高さ"},
      {"gridedit", "1F\n3500\n600\n[F10]", "名称登録"},
      {"gridedit", "[F2]", "Ｘ方向スパン数"},
      {"gridedit", "1\nX1\nX2\n6000\n[F10]", "名称登録"},
      {"gridedit", "[F3]", "Ｙ方向スパン数"},
      {"gridedit", "1\nY1\nY2\n6000\n[F10]", "名称登録"},
      {"gridedit", "[F10]", nullptr},
  });
}

void Road::RegisterFrame(const std::string& hoopLength) {
  Go({
      {"launcher", "1", ""},
      {"padsect",  "", "断面名称"},
      {"padsect",  "F1\n2000\n1500\n600\n\n11-D13\n1900\n\n14-D13\n1400\n[F10]", "F1 を登録しました"},
      {"padsect",  "[Esc]", nullptr},
      {"launcher", "4", ""},
      {"colsect",  "", "断面名称"},
      {"colsect",  "C1\n\n\n600\n600\n8-D22\n\nD10@100\n" + hoopLength + "[F10]", "C1 を登録しました"},
      {"colsect",  "[Esc]", nullptr},
      {"launcher", "5", ""},
      {"girdsect", "", "断面名称"},
      {"girdsect", "G1\n\n\n400\n800\n4-D22\n\n\n4-D22\n\n\nD10@200\n" + hoopLength + "[F10]", "G1 を登録しました"},
      {"girdsect", "[Esc]", nullptr},
      {"launcher", "7", ""},
      {"slabsect", "", "断面名称"},
      {"slabsect", "S1\n\n\n150\n\n\nD10@200\nD10@200\nD10@200\nD10@200\n[F10]", "S1 を登録しました"},
      {"slabsect", "[Esc]", nullptr},
  });
}

void Road::RegisterWall(const std::string& openingBars) {
  Go({
      {"launcher", "8", ""},
      {"wallsect", "", "断面名称"},
      {"wallsect", "W1\n\n\n\n180\nD13@200\nD10@200\n" + openingBars + "[F10]", "W1 を登録しました"},
      {"wallsect", "[Esc]", nullptr},
  });
}

void Road::PlaceMembers() {
  Go({
      {"launcher", "[F6]", ""},
      {"planedit", "", "処理を選んで下さい"},
      {"planedit", "[F2]\n1\n\n\n" "→\n1\n\n\n" "↑\n1\n\n\n" "←\n1\n\n\n", "柱・１点  ﾚﾍﾞﾙ 0  部材数 4"},
      {"planedit", "[F5]\n→\n1\n\n" "\n↓\n1\n\n" "\n←\n1\n\n" "\n↑\n1\n\n", "梁・２点  ﾚﾍﾞﾙ 0  部材数 4"},
      {"planedit", "[F6]\n→↓\n1\n", "スラブ・対角  ﾚﾍﾞﾙ 0  部材数 1"},
      {"planedit", "[F9]←\n→\n\n", "壁のセット"},
      {"planedit", "1\n1\n[F10][F10]", "壁・２点  ﾚﾍﾞﾙ 0  部材数 1"},
      {"planedit", "[Esc][F1]", "階の選択"},
      {"planedit", "↓\n", "【 基礎階 】"},
      {"planedit", "[F2][F7]\n1\n\n\n" "←\n1\n\n\n" "↑\n1\n\n\n" "→\n1\n\n\n", "独立基礎・１点  深さ -600  部材数 4"},
      {"planedit", "[Alt+F4]", nullptr},
  });
}

void Road::TakeOff(const std::string& choice) {
  Go({
      {"launcher",    "[F7]", ""},
      {"takeoffcalc", "", "の処理を選択して下さい"},
      {"takeoffcalc", choice + "[F9]", "の処理を選択して下さい"},  // the key takes this hint away until the tally has ended
      {"takeoffcalc", "[F10]", nullptr},
  });
}

void Road::PrintReports() {
  Go({
      {"launcher",   "[F8]", ""},
      {"tallyprint", "", "選択モード"},
      {"tallyprint", "[F1][Insert][F10][F5]", "プリンタの設定"},  // all of them
      {"tallyprint", "\n", "選択モード"},
      {"tallyprint", "[F10]", nullptr},
  });
}
// clang-format on
