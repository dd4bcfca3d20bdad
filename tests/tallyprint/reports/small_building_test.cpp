// The small building from its members to the printed pages, to the last digit
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/reference_building.h"
#include "tests/tallyprint/reports/printed.h"

namespace {

using Lines = std::vector<std::string>;

// The lines between the head and the foot of the pages, without the shapes of bars and with single blanks
Lines PrintedLines(const ReferenceBuilding& building, int report) {
  constexpr int kFirst = 9, kLast = 41, kWide = 220;
  KeptPages kept;
  EXPECT_EQ(RunReport({}, building.Opened(), report, {}, kept), report::Outcome::Done);
  Lines lines;
  for (const report::Page& page : kept.pages) {
    for (int row = kFirst; row <= kLast; ++row) {
      std::string line;
      const std::string cells = page.Cells(row, 0, kWide);
      for (std::size_t i = 0; i < cells.size(); ++i) {
        const bool wide = IsLeadByte(static_cast<unsigned char>(cells[i]));
        const std::string_view sign = std::string_view(cells).substr(i, wide ? 2 : 1);
        const bool drawn = sign[0] == '\xF5' || sign[0] == '\xF6', blank = sign == " " || sign == "　";
        if (!drawn && !blank) line += sign;
        if (blank && !line.empty() && line.back() != ' ') line += ' ';
        i += sign.size() - 1;
      }
      if (line.find_first_not_of(' ') != line.npos) lines.push_back(line.substr(0, line.find_last_not_of(' ') + 1));
    }
  }
  return lines;
}

}  // namespace

TEST(SmallBuilding, IsRightFromItsMembersToThePrintedPages) {
  ReferenceBuilding building;
  building.TakeOff();
  building.Tally();
  // clang-format off
  EXPECT_EQ(PrintedLines(building, kDetailVolume1), (Lines{
      "基礎 基礎階",
      "F1 4 1 ( X1 通り , Y1 通り ) 2 ( X2 通り , Y1 通り ) 3 ( X1 通り , Y2 通り ) 4 ( X2 通り , Y2 通り )",
      "F1 2.000 1.500 0.600 4 A 7.20 2.000 0.600 8 K 9.60 ベース D13 1.900 1.900 11 4 83.60",
      "1.500 0.600 8 K 7.20 袴 筋 D13 1.400 1.400 14 4 78.40",
      "小 計 A 7.20 小 計 K 16.80 小 計（上） 162.00",
      "柱 1F",
      "C1 4 1 ( X1 通り , Y1 通り ) 2 ( X2 通り , Y1 通り ) 3 ( X1 通り , Y2 通り ) 4 ( X2 通り , Y2 通り )",
      "C1 0.600 0.600 3.500 4 A 5.04 0.600 3.500 16 K 33.60 柱主筋 D22 3.500 0.700 0.220 4.420 4 4 70.72( *16.0)",
      "柱主筋 D22 3.500 0.700 4.200 4 4 67.20( *16.0)",
      "帯 筋 D10 2.200 2.200 28 4 246.40",
      "-G1 8 0.400 0.800 8 K -2.56",
      "-W1 2 0.180 2.700 2 K -0.97",
      "小 計 A 5.04 小 計 K 30.07 小 計（上） 246.40 137.92",
      "圧 接（上） *32.00",
      "大梁 1F",
      "G1 2 ｘ梁 1 ( X1-X2 , Y1 通り ) 2 ( X1-X2 , Y2 通り )",
      "G1 0.400 0.800 5.400 2 A 3.46 2 K 21.60 上端筋 D22 5.400 0.750 0.750 6.900 4 2 55.20",
      "-S1 2 5.400 0.150 2 K -1.62 下端筋 D22 5.400 0.750 0.750 6.900 4 2 55.20",
      "肋 筋 D10 2.200 2.200 28 2 123.20",
      "-W1 1 0.180 5.400 1 K -0.97",
      "G1 2 ｙ梁 3 ( X1 通り , Y1-Y2 ) 4 ( X2 通り , Y1-Y2 )",
      "G1 0.400 0.800 5.400 2 A 3.46 2 K 21.60 上端筋 D22 5.400 0.750 0.750 6.900 4 2 55.20",
      "-S1 2 5.400 0.150 2 K -1.62 下端筋 D22 5.400 0.750 0.750 6.900 4 2 55.20",
      "肋 筋 D10 2.200 2.200 28 2 123.20",
      "小 計 A 6.92 小 計 K 38.99 小 計（上） 246.40 220.80",
      "床板 1F",
      "S1 1 もち網 1 ( X1-X2 , Y1-Y2 )",
      "S1 5.600 5.600 0.150 1 A 4.70 5.600 5.600 1 K 31.36 上端筋 D10 5.600 0.300 0.300 0.400 6.600 29 1 191.40",
      "下端筋 D10 5.600 0.150 0.150 5.900 29 1 171.10",
      "上端筋 D10 5.600 0.300 0.300 0.400 6.600 29 1 191.40",
      "下端筋 D10 5.600 0.150 0.150 5.900 29 1 171.10",
      "小 計 A 4.70 小 計 K 31.36 小 計（上） 725.00",
      "壁 1F",
      "W1 1 1 ( X1-X2 , Y1 通り )",
      "W1 5.400 2.700 0.180 1 A 2.62 5.400 2.700 2 K 29.16 縦 筋 D13 2.700 0.400 0.400 0.500 4.000 28 1 112.00",
      "横 筋 D10 5.400 0.400 0.400 0.500 6.700 15 1 100.50",
      "小 計 A 2.62 小 計 K 29.16 小 計（上） 100.50 112.00"}));
  EXPECT_EQ(PrintedLines(building, kMemberGrand), (Lines{
      "基礎 7.20 16.80 162.00",
      "柱 5.04 30.07 246.40 137.92",
      "*32.0",
      "大梁 6.92 38.99 246.40 220.80",
      "床板 4.70 31.36 725.00",
      "壁 2.62 29.16 100.50 112.00",
      "合 計 26.48 146.38 1318.30 274.00 358.72",
      "*32.0"}));
  EXPECT_EQ(PrintedLines(building, kStoreyGrand), (Lines{
      "基礎階 7.20 16.80 162.00",
      "1F 19.28 129.58 1318.30 112.00 358.72",
      "*32.0",
      "合 計 26.48 146.38 1318.30 274.00 358.72",
      "*32.0"}));
  // clang-format on

  std::string concrete;
  const auto add = [&](const char* storey, const char* kind, int members, const char* formula) {
    for (int i = 1; i <= members; ++i) concrete += Format("%s,%s,%3d,%s,,,,\r\n", storey, kind, i, formula);
  };
  add("1,基礎階", "4,独立基礎", 4, "F1,2.000*1.500*0.600");
  add("2,1F", "1,柱", 4, "C1,0.600*0.600*3.500");
  add("2,1F", "2,梁", 4, "G1,0.400*0.800*5.400");
  add("2,1F", "3,床版", 1, "S1,5.600*5.600*0.150");
  add("2,1F", "6,壁", 1, "W1,5.400*2.700*0.180");
  EXPECT_EQ(building.Text("conc_a.csv"), concrete);
  EXPECT_EQ(building.Get<TakeoffOptions>("d-hir.dat").word[TakeoffOptions::PageMapSlots], 226);

  building.Spec([](EstimationSpec& spec) {  // as in a new project: joints up to 1 m2 stay
    for (I32& limit : spec.jointDeductionLimit) limit = 1;
  });
  building.TakeOff();
  building.Tally();
  EXPECT_EQ(PrintedLines(building, kStoreyGrand)[3], "合 計 26.48 150.88 1318.30 274.00 358.72");
  EXPECT_EQ(building.bench.Boxes(), "");
}
