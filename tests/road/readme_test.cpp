// What the README promises: its first building, key by key, and the sample building
#include <fstream>

#include "platform/charset.h"
#include "tests/road/road.h"

namespace {

std::string Chapter(std::string_view heading) {            // with "\n" for each sign of the Enter key
  constexpr std::string_view kEnterSign = "\xE2\x86\xB5";  // which Shift-JIS does not have
  std::ifstream readme(README);
  std::string text;
  bool within = false;
  for (std::string line; std::getline(readme, line);) {
    if (line.starts_with("## ")) within = line.starts_with("## " + platform::ToUtf8(heading));
    for (std::size_t at; (at = line.find(kEnterSign)) != line.npos;) line.replace(at, kEnterSign.size(), "\n");
    if (within) text += line;
  }
  return text;
}

std::string KeysIn(std::string_view chapter) {  // all that stands between backticks
  std::string keys;
  bool within = false;
  for (const char character : chapter) {
    if (character == '`')
      within = !within;
    else if (within)
      keys += character;
  }
  return keys;
}

TEST_F(Road, TheFirstBuildingOfTheReadme) {
  BeginProject();
  RegisterFrame();
  RegisterWall();
  PlaceMembers();
  TakeOff();
  PrintReports();

  // A new project deducts only joints of more than 1 m2: those of the slab
  const std::string concrete = "26.48", formwork = "150.88";
  ExpectPrinted({{"SYUKEI_DBUZ1_LST", (" 合 計 " + concrete + " " + formwork).c_str()}});
  for (const char* heading : {"A first building", "はじめての建物"}) {
    const std::string chapter = Chapter(heading);
    EXPECT_EQ(KeysIn(chapter), platform::ToUtf8(typed));
    for (const std::string& total : {concrete, formwork}) EXPECT_NE(chapter.find(total + " m"), chapter.npos) << total;
  }
}

TEST_F(Road, TheSampleBuildingIsPrintedWithoutAScreen) {
  const std::string told = OutputOf(PROGRAMS "/sample print 2>&1");
  for (const char* file : {"FUSEZU_LIST.pdf", "SIYOU_LIST.pdf", "F_MEISAI_LST.pdf", "SYUKEI_DBUZ1_LST.pdf"})
    EXPECT_NE(told.find(file), told.npos) << platform::ToUtf8(told);
  folder = "工事\\見本ビル";
  ExpectPrinted({{"FUSEZU_LIST", "W18"},
                 {"SIYOU_LIST", "下階への定着 L2"},
                 {"MEISAI1_LST", "-SD1"},
                 {"SYUKEI_FDBUZ_LST", " 大梁 2.28 3.24"},   // 6 x 0.1 x 0.7 x 5.4
                 {"SYUKEI_DBUZ1_LST", " 壁 48.58 540.00"},  // 8 of 6.4 x 2.7 and 12 of 5.4 x 2.8, less 18 windows and 6 doors
                 {"SYUKEI_DBUZ1_LST", " 合 計 324.59 2047.42"}});
}

}  // namespace
