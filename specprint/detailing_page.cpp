// Page 7: bent bars, the step between a footing and its beam, openings and steps of slabs
#include "specprint/page_kit.h"
#include "specprint/pages.h"

namespace specprint {

namespace {

void Bends(const Half& half, const BendRules& bend) {
  constexpr const char* kCases[] = {"柱のしぼり  ", "梁垂直ハンチ", "梁水平ハンチ", "梁　段　差　", "梁　水平差　", "底盤逆ハンチ"};
  const Half lowered = half.Lowered();
  half.Heading(2, "Ｃ．細部配筋");
  half.Heading(3, "　Ｃ－１．折曲げ限度とせん断補強");
  lowered.Row(4, "　　　　　折曲げ部分　　　　K1　　　K2　　　K3　　　補強");
  for (int at = 0; at <= BendRules::kBaseSlabHaunch; ++at) {
    const std::string shear = at == BendRules::kBaseSlabHaunch ? "－" : Format(" %d", +bend.shear[at]);
    lowered.Row(5 + at, "　　　　　%s    %4d    %4d    %4d       %s", kCases[at], bend.slope[at], bend.deduction[at], bend.step[at], shear);
  }
  lowered.Table({10, 60, 4, 11}, {26, 52});
  half.Row(12, "　　　　※　折曲げ角度の正接をｈ／Ｄとしたとき、ｈ≦（Ｄ－K2）／K1");
  half.Row(13, "　　　　　　又はｈ≦K3のとき折り曲げる。");
  half.Row(14, "　　　　※　補強タイプ　（フープ又はスターラップ）");
  half.Row(15, "　　　　　　　０＝特に追加補強しない。");
  half.Row(16, "　　　　　　　１＝Ｄ１０の場合のみ１サイズアップと置き換える。");
  half.Row(17, "　　　　　　　２＝同径のものを追加して２本とする。");
  half.Row(18, "　　　　　　　３＝１サイズアップと置き換える。");
}

void EndBars(const Half& half, const JointRules& joint, JointRules::Band band, int top) {
  half.Row(top, "　　　　ａ．端部補強筋．．．%2d-D%2d", joint.endBars[band], joint.endDiameter[band]);
  if (joint.endType[band] == JointRules::kInBeam)
    half.Row(top + 1, "　　　　　　　　梁への定着長＝ %s", joint.inBeam[band]);
  else
    half.Row(top + 1, "　　　　　　　　梁へ巻いた形とする。");
  half.Row(top + 2, "　　　　　　　　基礎への定着＝ %s　かつ基礎内での折り曲げ %s 以上", joint.inFooting[band], joint.addedInFooting[band]);
}

void Joints(const Half& half, const JointRules& joint) {
  using enum JointRules::Band;
  const auto bars = [&](int row, const char* name, const JointRules::Bars& bars) {
    half.Row(row, "　　　　%s　補強筋．．．%2d-D%2d   @%4d    定着長＝ %s", name, bars.count[kHighStep], bars.diameter[kHighStep],
             bars.pitch[kHighStep], bars.anchorage[kHighStep]);
  };
  half.Heading(22, "　Ｃ－２．基礎と地中梁の接合部");
  half.Row(23, "　　（１）　%4d ＜Ｈ≦ %4d の場合", joint.lowerBound, joint.middleBound);
  EndBars(half, joint, kLowStep, 24);
  half.Row(27, "　　（２）　%4d ＜Ｈ≦ %4d の場合", joint.middleBound, joint.upperBound);
  EndBars(half, joint, kHighStep, 28);
  bars(31, "ｂ．縦", joint.upright);
  bars(32, "ｃ．横", joint.level);
}

void Slabs(const Half& half, const SlabOpeningRules& opening, const SlabStepRules& step) {
  using enum SlabStepRules::Step;
  half.Heading(2, "　Ｃ－３．床板の補強筋");
  half.Row(3, "　　（１）　開口補強筋");
  half.Row(4, "　　　　開口寸法が %4d より大きくかつ %4d　以下のとき、次の補強筋", opening.lowerBound, opening.upperBound);
  half.Row(5, "　　　　を計算する。");
  half.Row(6, "　　　　ａ．周囲筋．．．      　　定着長＝ %s", opening.perimeterAnchorage);
  half.Row(7, "　　　　ｂ．斜め筋．．．%2d-D%2d    定着長＝ %s", opening.diagonalBars, opening.diagonalDiameter, opening.diagonalAnchorage);
  half.Row(8, "　　（２）　段差スラブの補強筋　（ Ｄ＝スラブ厚　Ｈ＝段差 ）");
  half.Row(9, "　　　　ａ．Ｈ＜Ｄの場合");
  half.Row(10, "　　　　　　　　主筋の定着長＝ %s", step.anchorage[kShallow]);
  half.Row(11, "　　　　　　　　段差方向筋．．．%2d-D%2d", step.bars[kShallow], step.diameter[kShallow]);
  half.Row(12, "　　　　　　　　幅　止　筋．．．%2d-D%2d   @%4d", step.ties[kShallow], step.tieDiameter[kShallow], step.tiePitch[kShallow]);
  half.Row(13, "　　　　ｂ．Ｄ≦Ｈ＜２Ｄの場合");
  half.Row(14, "　　　　　　　　主筋の定着長＝ %s", step.anchorage[kDeep]);
  half.Row(15, "　　　　　　　　段差方向筋．．．%2d-D%2d", step.bars[kDeep], step.diameter[kDeep]);
  half.Row(16, "　　　　　　　　スターラップ．．． D%2d   @%4d", step.tieDiameter[kDeep], step.tiePitch[kDeep]);
}

}  // namespace

report::Page PrintDetailingRules(const EstimationSpec& spec) {
  report::Page page = TitledPage(7);
  const Half left(page, spec, Half::kLeft), right(page, spec, Half::kRight);
  Bends(left, spec.bend);
  Joints(left, spec.joint);
  Slabs(right.Lowered(), spec.slabOpening, spec.slabStep);
  return page;
}

}  // namespace specprint
