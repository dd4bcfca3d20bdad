// Page 6: walls and stairs
#include "specprint/page_kit.h"
#include "specprint/pages.h"

namespace specprint {

namespace {

using namespace rule;

std::string CrossingBars(int word) {
  const auto [count, diameter] = CodedCount::Of(word);
  return count != 0 ? Format("　　%2d-D%2d", count, diameter) : "　　  -D  ";
}

void Crossings(const Half& half, const WallRules& wall) {
  std::string first = "　　　　　ダブル壁　", second = "　　　　　　　　　　", single = "　　　　　シングル壁";
  for (const auto crossing : {WallRules::kCorner, WallRules::kTee, WallRules::kCross}) {
    first += CrossingBars(wall.crossing.doubled[crossing][0]);
    second += CrossingBars(wall.crossing.doubled[crossing][1]);
    single += CrossingBars(wall.crossing.single[crossing]);
  }
  half.Row(17, "　　　　　　　　　　　　Ｌ字型　　Ｔ字型　　十字型");
  half.Row(18, first);
  half.Row(19, second);
  half.Row(20, single);
  half.Table({10, 54, 17, 22}, {24, 34, 44}, {18, 20});
}

void Walls(const Half& half, const WallRules& wall) {
  const Half lowered = half.Lowered();
  half.Heading(2, "　Ｂ－９．壁");
  half.Row(3, "　　（１）　定着長");
  lowered.Row(4, "　　　　　鉄筋の名称　　一般壁　　耐震壁");
  lowered.Row(5, "　　　　　縦筋定着長　　 %s     %s", wall.ordinary.upright, wall.shear.upright);
  lowered.Row(6, "　　　　　横筋定着長     %s     %s", wall.ordinary.level, wall.shear.level);
  lowered.Row(7, "　　　　　継　手　長     %s     %s", wall.ordinary.lap, wall.shear.lap);
  lowered.Table({10, 44, 4, 8}, {24, 34});
  lowered.Row(8, "　　（２）　最下階壁縦筋の梁成分延長");
  lowered.Row(9, "　　　　　定着の位置　  ﾀｲﾌﾟ");
  lowered.Row(10, "　　　　　上　　方　　    %d", wall.extension[kTop]);
  lowered.Row(11, "　　　　　下　　方        %d", wall.extension[kBottom]);
  lowered.Table({10, 32, 9, 12}, {24});
  half.Legend(42, 9, {"※タイプ", "　　０＝内外とも延長せず。", "　　１＝外側のみ梁成分延ばす。", "　　２＝内外とも梁成分延ばす。"});
  if (wall.lowWall != 0)
    half.Row(13, "　　（３）　腰壁の高さ %4dmm 未満のとき縦筋の継手は無いものとする。", wall.lowWall);
  else
    half.Row(13, "　　（３）　腰壁の縦筋に継手は無いものとする。");
  half.Row(14, "　　（４）　開口補強筋の定着長＝ %s", wall.opening);
  half.Row(15, "　　（５）　かぶせ筋の定着長　＝ %s", wall.cap);
  half.Row(16, "　　（６）　交差部補強筋");
  Crossings(lowered, wall);
}

std::string Added(int millimetres) { return millimetres != 0 ? Format(" ＋ %4d", millimetres) : ""; }

void Stairs(const Half& half, const StairRules& stair) {
  using enum StairRules::StepBar;
  half.Heading(2, "　Ｂ－１０．階段");
  half.Row(3, "　　（１）　定着長");
  half.Row(4, "　　　　　区　　分　　鉄筋の名称      定 着 ＋ α");
  half.Row(5, "　　　　　片持階段　　段鼻筋　壁端    %s%s", stair.inWall[kNosing], Added(stair.inWallAdded[kNosing]));
  half.Row(6, "　　　　　　　　　　　段下筋　 〃     %s%s", stair.inWall[kUnderStep], Added(stair.inWallAdded[kUnderStep]));
  half.Row(7, "　　　　　　　　　　　段鼻筋　先端    %s", stair.atTip[kNosing]);
  half.Row(8, "　　　　　　　　　　　段下筋　 〃     %s", stair.atTip[kUnderStep]);
  half.Row(9, "　　　　　　　　　　　斜め筋          %s", stair.diagonal);
  half.Row(10, "　　　　　スラブ式　　主　筋　上端    %s%s", stair.main[kTop], Added(stair.mainAdded[kTop]));
  half.Row(11, "　　　　　　　　　　 　 〃　　下端    %s%s", stair.main[kBottom], Added(stair.mainAdded[kBottom]));
  half.Row(12, "　　　　　　　　　　　配力筋　上端    %s", stair.across[kTop]);
  half.Row(13, "　　　　　　　　　　　　〃　　下端    %s", stair.across[kBottom]);
  half.Row(14, "　　　　　共通　　　　稲妻筋          %s", stair.zigzag);
  half.Row(15, "　　　　　　　　　　　壁斜め          %s", stair.wallDiagonal);
  half.Row(16, "　　　　　踊場　　　　上端筋          %s", stair.landing[kTop]);
  half.Row(17, "　　　　　　　　　　　下端筋          %s", stair.landing[kBottom]);
  half.Row(19, "　　（２）　トップ筋　　余長．．．%s", stair.extra);
  half.Row(20, "　　（３）　継手長　　　　　．．．%s", stair.lap);
  half.Table({108, 154, 4, 18}, {120, 136}, {5, 10, 14, 16});
  half.RulesAbove({120, 154, 6, 17});
}

}  // namespace

report::Page PrintMemberRules3(const EstimationSpec& spec) {
  report::Page page = TitledPage(6);
  Walls({page, spec, Half::kLeft}, spec.wall);
  Stairs({page, spec, Half::kRight}, spec.stair);
  return page;
}

}  // namespace specprint
