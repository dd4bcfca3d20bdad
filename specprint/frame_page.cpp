// Page 4: how the bars of footings, foundation beams, base slabs, columns and girders are anchored
#include "specprint/page_kit.h"
#include "specprint/pages.h"

namespace specprint {

namespace {

using namespace rule;

void Pads(const Half& half, const PadRules& pad) {
  half.Heading(2, "Ｂ．各部分の定着・余長・継手長");
  half.Heading(4, "　Ｂ－１．独立基礎");
  half.Row(5, "　　　　　鉄筋の名称　　　余　長　　　　　鉄筋の名称　　　余　長");
  half.Row(6, "　　　　　ベース立上げ　　 %s　　　　　はかま折曲げ     %s", pad.baseRise, pad.skirtBend);
  half.Row(7, "　　　　　　〃　フック　　 %s　　　　　 〃 直接基礎     %s", pad.baseHook, pad.skirtDirect);
  half.Row(8, "　　　　　外周筋　継手     %s", pad.perimeterLap);
  half.Row(9, "　　　　　　〃　フック     %s", pad.perimeterHook);
  half.Table({10, 36, 5, 10}, {26});
  half.Table({42, 68, 5, 10}, {58});
}

void FoundationBeamBars(const Half& half, const FoundationBeamRules& beam, FoundationBeamRules::Block block, int top) {
  using enum FoundationBeamRules::Row;
  constexpr const char* kNames[] = {"上端筋　終端", "　〃　連続端", "下端筋　終端", "　〃　連続端"};
  half.Row(top, "　　　　　鉄筋の名称　　 ﾀｲﾌﾟ 　 定着  ＋  α　　　余 長");
  for (const auto bars : {kTopEnding, kTopContinuous, kBottomEnding, kBottomContinuous}) {
    half.Row(top + 1 + bars, "　　　　　%s     %d    %s  ＋  %s   %s", kNames[bars], beam.type[block][bars], beam.anchorage[block][bars],
             beam.Added(block, bars), beam.extra[block][bars]);
  }
  half.Row(top + 1 + kWeb, "　　　　　腹　筋           %d    %s           %s", beam.type[block][kWeb], beam.anchorage[block][kWeb],
           beam.extra[block][kWeb]);
  half.Table({10, 61, top, top + 6}, {26, 32, 51});
}

void FoundationBeams(const Half& half, const FoundationBeamRules& beam) {
  half.Heading(11, "　Ｂ－２．布基礎・地中梁");
  half.Row(12, "　　（１）　地反力を受けない場合");
  FoundationBeamBars(half, beam, FoundationBeamRules::kOffGround, 13);
  half.Row(19, "　　（２）　地反力を受ける場合");
  FoundationBeamBars(half, beam, FoundationBeamRules::kOnGround, 20);
  half.Row(26, "　　　　※タイプ　０＝　柱の内つらから定着長をとる。");
  half.Row(27, "　　　　　　　　　１＝　柱の外つらから　〃　　〃");
  half.Row(28, "　　　　　　　　　２＝　柱幅の中心から　〃　　〃");
  half.Row(29, "　　　　　　　　　３＝　柱幅の３／４から〃　　〃");
  half.Row(30, "　　（３）　上記定着長以上かつ柱幅の%sを超えて、%s 以上とする。", beam.leastFrom == kBeyondHalf ? "１／２" : "３／４",
           beam.least);
  half.Row(31, "　　（４）　継手長は、主筋＝ %s　腹筋＝ %s とする。", beam.lap[kMainBars], beam.lap[kWebBars]);
  half.Row(32, "　　（５）　地中片持梁の先端折り曲げ");
  half.Row(33, "　　　　　鉄筋の名称　　 ﾀｲﾌﾟ 　余 長　　折り曲げ本数");
  half.Row(34, "　　　　　上　端　筋       %d    %s    %s", beam.tipType[kTop], beam.tipExtra[kTop], BendText(beam.tipBend[kTop]));
  half.Row(35, "　　　　　下　端　筋       %d    %s    %s", beam.tipType[kBottom], beam.tipExtra[kBottom], BendText(beam.tipBend[kBottom]));
  half.Row(36, "　　　　※タイプ　０＝　端部止め。");
  half.Row(37, "　　　　　　　　　１＝　梁成分を加える。");
  half.Row(38, "　　　　　　　　　２＝　梁成の１／２を加える。");
  half.Table({10, 57, 33, 36}, {26, 32, 42});
}

void BaseSlabs(const Half& half, const BaseSlabRules& slab) {
  half.Heading(2, "　Ｂ－３．底盤");
  half.Row(3, "　　（１）　定着長・余長");
  half.Row(4, "　　　　　鉄筋の名称　　 ﾀｲﾌﾟ 　 定着  ＋  α　　　鉄筋の名称　　　余 長");
  half.Row(5, "　　　　　上　端　筋　　　 %d    %s  ＋  %s 　上端筋　終端    %s", slab.type[kTop], slab.anchorage[kTop], slab.added[kTop],
           slab.extra[kTop][kEnding]);
  half.Row(6, "　　　　　下　端　筋　　　 %d    %s  ＋  %s 　  〃　連続端    %s", slab.type[kBottom], slab.anchorage[kBottom],
           slab.added[kBottom], slab.extra[kTop][kContinuous]);
  half.Row(7, "　　　　　ﾊﾝﾁ 筋折曲げ　　－　　%s 　　         下端筋　終端    %s", slab.haunchBend, slab.extra[kBottom][kEnding]);
  half.Row(8, "　　　　　　〃　　梁部　　－　　%s          　　　〃　連続端    %s", slab.haunchInBeam, slab.extra[kBottom][kContinuous]);
  half.Row(9, "　　　　　　〃　底盤部　　－    %s", slab.haunchInSlab);
  half.Row(10, "　　　　　上端筋 ﾊﾝﾁ部　　－    %s", slab.topAtHaunch);
  half.Row(11, "　　　　※タイプ　０＝　梁の内つらから定着長をとる。");
  half.Row(12, "　　　　　　　　　１＝　梁の外つらから　〃　　〃");
  half.Row(13, "　　　　　　　　　２＝　梁幅の中心から　〃　　〃");
  half.Row(14, "　　（２）　上記定着長以上かつ梁幅の１／２を超えて、%s 以上とする。", slab.least);
  half.Row(15, "　　（３）　継手長．．．%s とする。", slab.lap);
  half.Row(16, "　　（４）　主筋受け筋として 1-D%2d を計算する。", slab.supportBar);
  half.Table({108, 149, 4, 11}, {124, 130});
  half.Table({150, 175, 4, 11}, {165});
}

void Columns(const Half& half, const ColumnRules& column) {
  using enum ColumnRules::Into;
  half.Heading(18, "　Ｂ－４．柱");
  half.Row(19, "　　（１）　定着長・余長");
  half.Row(20, "　　　　　名　　称　　　　定　着　長　・　余　長");
  half.Row(21, "　　　　　上階への定着    %s     かつ　　仕口成＋ %s 以上", column.anchorage[kStoreyAbove], column.added[kStoreyAbove]);
  half.Row(22, "　　　　　下階への定着    %s   　かつ　　仕口成＋ %s 以上", column.anchorage[kStoreyBelow], column.added[kStoreyBelow]);
  half.Row(23, "　　　　　基礎への定着    %s かつ基礎内での折曲げ %s 以上", column.anchorage[kFooting], column.added[kFooting]);
  half.Row(24, "　　　　　柱脚筋の余長    %s", column.footExtra);
  half.Row(25, "　　　　　柱頭筋の余長    %s", column.headExtra);
  half.Row(26, "　　　　　最上階のﾌｯｸ     %s", column.allHooked ? "全てに付ける" : "四隅に付ける");
  half.Row(27, "　　（２）　継手長．．．%s とする。", column.lap);
  half.Table({108, 165, 20, 27}, {124});
}

void Girders(const Half& half, const GirderRules& girder) {
  constexpr const char* kNames[] = {
      // clang-format off
      "最上階　　 上端筋　終端",
      "　　　　　 　〃　連続端",
      "　　　　　 トップ筋    ",
      "　　　　　 下　端　筋  ",
      "一般階　　 上　端　筋  ",
      "　　　　　 下　端　筋  ",
      "各階共通　 腹　　筋    ",
      "　　　　　 ﾊﾝﾁ 筋　柱部",
      "　　　　　 　〃　　梁部",
      // clang-format on
  };
  half.Heading(29, "　Ｂ－５．大梁");
  half.Row(30, "　　（１）　定着長");
  half.Row(31, "　　　　　区　分　   鉄筋の名称　　 ﾀｲﾌﾟ 　 定着  ＋  α");
  for (int bars = 0; bars <= GirderRules::kHaunchInGirder; ++bars) {
    const std::string type = bars < GirderRules::kHaunchInColumn ? Format("     %d", +girder.type[bars]) : "　  －";
    half.Row(32 + bars, "　　　　　%s%s    %s  ＋  %s", kNames[bars], type, girder.anchorage[bars], girder.added[bars]);
  }
  half.Table({108, 161, 31, 41}, {119, 135, 141}, {32, 36, 38});
  half.RulesAbove({119, 161, 33, 40});
  half.Lowered().Legend(
      162, 31, {"※タイプ", "　０＝柱の内つらから定着", "　１＝柱の外つらから 〃", "　２＝柱幅の中心から 〃", "　３＝柱幅の３／４から 〃"});
}

}  // namespace

report::Page PrintMemberRules1(const EstimationSpec& spec) {
  report::Page page = TitledPage(4);
  const Half left(page, spec, Half::kLeft), right(page, spec, Half::kRight);
  Pads(left, spec.pad);
  FoundationBeams(left, spec.foundationBeam);
  BaseSlabs(right, spec.baseSlab);
  Columns(right, spec.column);
  Girders(right, spec.girder);
  return page;
}

}  // namespace specprint
