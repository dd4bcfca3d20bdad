// One small building, from nothing to all its papers, by keys alone. Its quantities are worked out by hand.
#include "tests/road/road.h"
#include "platform/charset.h"

namespace {

class WholeRoad : public Road {
 protected:
  void EnterSpecification();
  void EnterDetails();
  void PrintPlans();
};

// clang-format off

// Every joint is deducted, and lengths are millimetres: two steps down from a symbol
void WholeRoad::EnterSpecification() {
  constexpr const char *kMenu = "処理を選んで下さい", *kMembers = "大　梁";
  Go({
      {"launcher",  "[F4]", ""},
      {"specedit",  "", kMenu},
      {"specedit",  "[F1]0\n0\n0\n[F10]", kMenu},
      {"specedit",  "[F2]↓↓↓↓↓↓↓↓↓↓\n\n\n10\n", "10.00"},                                // the hook of D22
      {"specedit",  "[F4] ↓ ↓ ↓ ↓ ↓ ↓ ↓ [F10]", "鉄筋一般事項"},                          // no anchor plates
      {"specedit",  "[F10]", kMenu},
      {"specedit",  "[F3][F4]↓↓700\n\n↓↓700\n", "（４．柱）"},
      {"specedit",  "[F10][F5][F1]3\n↓↓300\n\n" "\n\n\n" "\n\n\n" "3\n↓↓300\n", "（５．大梁）"},  // from 3/4 of the column
      {"specedit",  "[F10][F7][F1]\n↓↓300\n\n" "\n↓↓150\n" + std::string(32, '\n') + "↓↓400\n", "（７．床板）"},
      {"specedit",  "[F10][F8]↓↓400\n\n↓↓400\n\n↓↓500\n", "（８．壁の定着）"},
      {"specedit",  "[F10]", kMembers},
      {"specedit",  "[F10]", kMenu},
      {"specedit",  "[F5][F3]", "印刷処理中"},
      {"specprint", "", "プリンタの設定"},
      {"specprint", "\n", nullptr},
      {"specedit",  "", kMenu},
      {"specedit",  "[F10]", nullptr},
  });
}

void WholeRoad::EnterDetails() {
  constexpr const char *kBuildouts = "ふかし・雑入力  ", *kLines = "拾い出し";
  Go({
      {"launcher", "[F5]", ""},
      {"fitsect",  "", "建具"},
      {"fitsect",  "[F1]AW1\n1\n1800\n1200\n900\n" "SD1\n1\n900\n2000\n0\n[F10]", nullptr},

      {"launcher", "[F6]", ""},
      {"planedit", "", "処理を選んで下さい"},
      {"planedit", "[F2][F9]\n→\n\n", "壁のセット"},                                      // a door and a window
      {"planedit", "1\n\n[Ctrl+Tab]2\n1000→\n\n\n\n\n\n\n" "1\n3000→\n[F10]", "壁のセット"},
      {"planedit", "[F10]", "壁・２点  ﾚﾍﾞﾙ 0  部材数 1"},

      {"planedit", "[F4][Shift+F10]↑\n", kBuildouts},                                     // a hand line for the column X2-Y1
      {"planedit", "\n", kLines},
      {"planedit", "[F1]5\n300\n300\n1000\n2\n1\n\n" "1200\n1000\n2\n1\n\n", "2.40"},
      {"planedit", "↑[Alt+D]5\n1\n13\n1000\n40d\n\n0\n\n4\n2\n\n\n", "12.16"},
      {"planedit", "[F1]", "データ固定を設定しますか？"},
      {"planedit", "n", kLines},
      {"planedit", "[F10]", kBuildouts},
      {"planedit", "[F5]", "梁・", Step::kUntilSeen},                                     // the plan pauses after a pick
      {"planedit", "[Shift+F10]↑\n", kBuildouts},                                         // 100 mm on a side of the girder on Y1
      {"planedit", "3000←\n", kLines},
      {"planedit", "[Alt+A]\n\n100\n\n\n", "0.43"},
      {"planedit", "[F10]", kBuildouts},
      {"planedit", "[F4]", "柱・", Step::kUntilSeen},

      {"planedit", "[Esc][F9]→↑\n", "型枠"},                                              // formwork 2 on 600 + 200 mm of the column X2-Y2
      {"planedit", "\n\n2\n[F4]2\n\n↑↑200\n\n\n", "柱・"},
      {"planedit", "[F5]", "梁・", Step::kUntilSeen},

      {"planedit", "[Shift+F9]3000←\n", "【 G1 】"},                                      // the cut list of the girder on Y2
      {"planedit", "[Esc]", "梁・"},
      {"planedit", "[Alt+F4]", nullptr, Step::kUntilSeen},
  });
}

void WholeRoad::PrintPlans() {
  Go({
      {"launcher",  "[F3]", ""},
      {"gridedit",  "", "名称登録"},
      {"gridedit",  "[F6]", ""},
      {"gridprint", "", "プリンタの設定"},
      {"gridprint", "\n", nullptr},
      {"gridedit",  "[F10]", nullptr, Step::kUntilSeen},

      {"launcher",  "[F6]", ""},
      {"planedit",  "", "処理を選んで下さい"},
      {"planedit",  "[Shift+F5]", "印刷方法"},
      {"planedit",  "↓ ↓↓ →→ [F10]", "伏図を印刷中です"},  // the beams with their numbers, and their formula list
      {"planprint", "", "プリンタの設定"},
      {"planprint", "\n", nullptr},
      {"planedit",  "", "処理を選んで下さい"},
      {"planedit",  "[F2][F9]\n→\n\n", "壁のセット"},
      {"planedit",  "[F5]", ""},                            // the elevation of Y1
      {"planprint", "", "プリンタの設定"},
      {"planprint", "\n", nullptr},
      {"planedit",  "[Esc]", "壁・２点", Step::kUntilSeen},
      {"planedit",  "[Alt+F4]", nullptr},
  });
}

TEST_F(WholeRoad, FromANewProjectToAllItsPapers) {
  BeginProject();
  EnterSpecification();
  RegisterFrame("2200\n");
  RegisterWall("\n1-D13\n500\n1-D13\n500\n1-D10\n1000\n");
  PlaceMembers();
  TakeOff();
  PrintReports();
  ExpectPrinted({
      {"SIYOU2_LIST",      "柱 大 梁 0.0"},
      {"SIYOU4_LIST",      "下階への定着 700"},
      {"SIYOU6_LIST",      "縦筋定着長 400 L2"},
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
  });

  EnterDetails();
  TakeOff();
  PrintPlans();
  PrintReports();
  Go({{"launcher", "[F10]", nullptr}});
  ExpectPrinted({
      {"KEYPLAN_LIST",      " 1 1F 3500 mm mm Fc24 1 X1 6000 mm 1 Y1 6000 mm"},
      {"FUSEZU_LIST",       "P3-1"},
      {"CONC(梁)_LIST",     " 4 G1 0.400*0.800*5.400"},
      {"RITUMEN_LIST",      "G1(D=800)"},
      {"RITUMEN_LIST",      "SD1"},
      {"F_MEISAI_LST",      "0.100 0.800 5.400 1 A 0.43"},
      {"SYUKEI_FDBUZ_LST",  " 柱 0.18 2.40 12.16"},
      {"SYUKEI_FDBUZ_LST",  " 大梁 0.43 0.54 44.80 12.72"},
      // With these. The columns' plain formwork: 30.07 - 2.80 + 2.40, less 2 x 0.1 x 0.8 where the girder has become wider
      {"SYUKEI_DBUZ1_LST",  " 柱 5.22 29.51 2.80 246.40 12.16 137.92"},
      {"SYUKEI_DBUZ1_LST",  " 大梁 7.35 39.53 291.20 12.72 220.80"},
      {"SYUKEI_DBUZ1_LST",  " 壁 1.91 21.24 86.70 100.10"},
      {"SYUKEI_DBUZ1_LST",  " 合 計 26.38 138.44 2.80 1349.30 274.26 12.72 358.72"},
  });
  const std::string cutList = OutputOf("iconv -f CP932 -t UTF-8 '" + platform::SystemPath(folder + "\\DUMMYLIST.TXT") + "' | tr -s ' '");
  for (const char* line : {"D22 5.400 + 0.750 + 0.750 = 6.900 4本", "D10 2.200 = 2.200 27本"})
    EXPECT_NE(cutList.find(line), cutList.npos) << platform::ToUtf8(cutList);
}
// clang-format on

}  // namespace
