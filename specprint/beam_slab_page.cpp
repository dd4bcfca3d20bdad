// Page 5: the rest of the girders; small beams, cantilevers and slabs
#include "specprint/page_kit.h"
#include "specprint/pages.h"

namespace specprint {

namespace {

using namespace rule;

void ExtraLengths(const Half& half, const LengthSpec (&extra)[2][2], int top) {
  half.Row(top, "　　　　　鉄筋の名称　　　余 長");
  half.Row(top + 1, "　　　　　上端筋　終端    %s", extra[kTop][kEnding]);
  half.Row(top + 2, "　　　　　　〃　連続端    %s", extra[kTop][kContinuous]);
  half.Row(top + 3, "　　　　　下端筋　終端    %s", extra[kBottom][kEnding]);
  half.Row(top + 4, "　　　　　　〃　連続端    %s", extra[kBottom][kContinuous]);
  half.Table({10, 35, top, top + 5}, {26});
}

void Girders(const Half& half, const GirderRules& girder) {
  half.Row(2, "　　（２）　前記定着長以上かつ柱幅の%sを超えて、%s 以上とする。", girder.leastFrom == kBeyondHalf ? "１／２" : "３／４",
           girder.least);
  half.Row(3, "　　（３）　余長");
  ExtraLengths(half, girder.extra, 4);
  half.Row(9, "　　（４）　継手長は、主筋＝ %s　　腹筋＝ %s とする。", girder.lap[kMainBars], girder.lap[kWebBars]);
  half.Row(10, "　　（５）　上端筋の引通し制限");
  half.Row(11, "　　　　　　最上階．．．%s", PassThroughText(girder.passThrough[GirderRules::kTopStorey]));
  half.Row(12, "　　　　　　一般階．．．%s", PassThroughText(girder.passThrough[GirderRules::kGeneralStorey]));
}

void Beams(const Half& half, const BeamRules& beam) {
  half.Heading(14, "　Ｂ－６．小梁");
  half.Row(15, "　　（１）　定着長・余長");
  half.Row(16, "　　　　　鉄筋の名称　 ﾀｲﾌﾟ 　 定着　＋　α");
  half.Row(17, "　　　　　上　端　筋　   %d    %s  ＋  %s", beam.type[kTop], beam.anchorage[kTop], beam.added[kTop]);
  half.Row(18, "　　　　　下　端　筋　　 %d    %s  ＋  %s", beam.type[kBottom], beam.anchorage[kBottom], beam.added[kBottom]);
  half.Row(19, "　　　　　腹　　　筋　　 -    %s", beam.anchorage[BeamRules::kWeb]);
  half.Table({10, 50, 16, 20}, {24, 30});
  half.Legend(52, 16,
              {"※タイプ　０＝　梁の内つらから定着長をとる。", "　　　　　１＝　梁の外つらから　〃　　〃",
               "　　　　　２＝　梁幅の中心から　〃　　〃", "　　　　　３＝　梁幅の３／４から〃　　〃"});
  ExtraLengths(half, beam.extra, 21);
  half.Row(26, "　　（２）　継手長は、主筋＝ %s 　腹筋＝ %s", beam.lap[kMainBars], beam.lap[kWebBars]);
  half.Row(27, "　　（３）　下端筋の終端側長さを、内法寸法の%sとする。", beam.endLength == BeamRules::kQuarter ? "１／４" : "１／６");
  half.Row(28, "　　（４）　片持梁と終端で接続する小梁の場合は特に上端筋定着長を %s", beam.topAtCantilever);
  half.Row(29, "　　　　　　とする。");
}

void Cantilevers(const Half& half, const CantileverRules& beam) {
  half.Heading(2, "　Ｂ－７．片持梁");
  half.Row(3, "　　（１）　定着長・余長");
  half.Row(4, "　　　　　鉄筋の名称　 ﾀｲﾌﾟ 　 定着　＋　α　　　 余長");
  half.Row(5, "　　　　　上　端　筋　　 %d　　%s　＋　%s　　%s", beam.rootType[kTop], beam.root[kTop], beam.added[kTop], beam.extra);
  half.Row(6, "　　　　　下　端　筋　　 %d    %s　＋　%s      -", beam.rootType[kBottom], beam.root[kBottom], beam.added[kBottom]);
  half.Row(7, "　　　　　腹　　　筋     -    %s                 -", beam.web);
  half.Table({108, 157, 4, 8}, {122, 128, 147});
  half.Legend(158, 4,
              {"※タイプ", "０＝　梁の内つらから定着。", "１＝　梁の外つらから定着。", "２＝　梁幅の中心から定着。",
               "３＝　梁幅の３／４から定着。"});
  half.Row(8, "　　（２）　先端の定着長・余長");
  half.Row(9, "　　　　ａ．先端に小梁のつく場合");
  half.Row(10, "　　　　　鉄筋の名称　 ﾀｲﾌﾟ 　定 着");
  half.Row(11, "　　　　　上　端　筋     %d　　%s", beam.rootType[kTop], beam.tipAtBeam[kTop]);
  half.Row(12, "　　　　　下　端　筋     %d　　%s", beam.rootType[kBottom], beam.tipAtBeam[kBottom]);
  half.Table({108, 137, 10, 13}, {122, 128});
  half.Legend(139, 10,
              {"※タイプ　０＝　梁の内つらから定着。", "　　　　　１＝　梁の外つらから定着。", "　　　　　２＝　梁幅の中心から定着。"});
  half.Row(13, "　　　　ｂ．先端に小梁のつかない場合");
  half.Row(14, "　　　　　鉄筋の名称　 ﾀｲﾌﾟ 　余 長");
  half.Row(15, "　　　　　上　端　筋     %d    %s", beam.tipType[kTop], beam.tip[kTop]);
  half.Row(16, "　　　　　下　端　筋     %d    %s", beam.tipType[kBottom], beam.tip[kBottom]);
  half.Table({108, 137, 14, 17}, {122, 128});
  half.Legend(139, 14, {"※タイプ　０＝　端部止め。", "　　　　　１＝　梁成分を加える。", "　　　　　２＝　同１／２を加える。"});
  half.Row(17, "　　（３）　元端部の長さを、内法寸法の%sとする。", beam.rootLength == CantileverRules::kHalf ? "１／２" : "２／３");
  half.Row(18, "　　（４）　上端筋の引通し制限．．．%s", PassThroughText(beam.passThrough));
}

void Slabs(const Half& half, const SlabRules& slab, const std::string& supportAnchorage) {
  using enum SlabRules::Edge;
  half.Heading(20, "　Ｂ－８．床板");
  half.Row(21, "　　（１）　定着長");
  half.Row(22, "　　　　　接　続　形　　 鉄筋の名称　 ﾀｲﾌﾟ 　定 着");
  half.Row(23, "　　　　　一　般　形　　 上　端　筋　　 %d　　%s", slab.type[kOnBeam][kTop], slab.anchorage[kOnBeam][kTop]);
  half.Row(24, "　　　　　　　　　　　　 下　端　筋　　 %d　　%s", slab.type[kOnBeam][kBottom], slab.anchorage[kOnBeam][kBottom]);
  half.Row(25, "　　　　　梁の中腹に接　 上　端　筋　　 %d　　%s", slab.type[kBesideBeam][kTop], slab.anchorage[kBesideBeam][kTop]);
  half.Row(26, "　　　　　続する場合　　 下　端　筋　　 %d　　%s", slab.type[kBesideBeam][kBottom], slab.anchorage[kBesideBeam][kBottom]);
  half.Row(27, "　　　　　逆　梁　形　　 上　端　筋     %d　　%s", slab.type[kBelowBeam][kTop], slab.anchorage[kBelowBeam][kTop]);
  half.Row(28, "　　　　　　　　　　　　 下　端　筋　　 %d　　%s", slab.type[kBelowBeam][kBottom], slab.anchorage[kBelowBeam][kBottom]);
  half.Row(29, "　　　　　ふかし梁への   上　端　筋     %d　　%s", slab.type[kOnBuildout][kTop], slab.anchorage[kOnBuildout][kTop]);
  half.Row(30, "　　　　　接続　　　　　 下　端　筋　　 %d　　%s", slab.type[kOnBuildout][kBottom], slab.anchorage[kOnBuildout][kBottom]);
  half.Table({108, 152, 22, 31}, {123, 137, 143}, {23, 25, 27, 29});
  half.RulesAbove({123, 152, 24, 30});
  half.Legend(153, 22, {"※タイプ", "　　０＝　梁の内つらから定着。", "　　１＝　梁の外つらから定着。", "　　２＝　梁幅の中心から定着。"});
  half.Row(31, "　　（２）　片持床板の定着長・余長");
  half.Row(32, "　　　　　鉄筋の名称　　 ﾀｲﾌﾟ 　定 着");
  half.Row(33, "　　　　　上端筋　元端　　 %d　　%s", slab.type[kCantileverRoot][kTop], slab.anchorage[kCantileverRoot][kTop]);
  half.Row(34, "　　　　　下端筋　 〃 　　 %d　　%s", slab.type[kCantileverRoot][kBottom], slab.anchorage[kCantileverRoot][kBottom]);
  half.Row(35, "　　　　　上端筋　先端　　 %d　　%s", slab.type[kTip][kTop], slab.anchorage[kTip][kTop]);
  half.Row(36, "　　　　　下端筋　 〃 　　 %d　　%s", slab.type[kTip][kBottom], slab.anchorage[kTip][kBottom]);
  half.Table({108, 139, 32, 37}, {124, 130});
  half.Legend(141, 32,
              {"※（元端）タイプ　０＝　梁の内つらから定着。", "　　　　　　　　　１＝　梁の外つらから定着。",
               "　　　　　　　　　２＝　梁幅の中心から定着。", "※（先端）タイプ　０＝　端部止め。",
               "　　　　　　　　　１＝　スラブ厚を加える。", "　　　　　　　　　２＝　同１／２を加える。"});
  half.Row(37, "　　（３）　トップ筋の余長を %s とする。", slab.extra);
  half.Row(38, "　　（４）　主筋の継手長を %s とする。", slab.lap);
  half.Row(39, "　　（５）　主筋受け筋として 1-D%2d 、定着長を %s とする。", slab.supportBar,
           supportAnchorage == "     " ? "なし" : supportAnchorage);
}

}  // namespace

report::Page PrintMemberRules2(const EstimationSpec& spec) {
  report::Page page = TitledPage(5);
  const Half left(page, spec, Half::kLeft), right(page, spec, Half::kRight);
  Girders(left, spec.girder);
  Beams(left, spec.beam);
  Cantilevers(right, spec.cantilever);
  Slabs(right, spec.slab, LengthText(spec, spec.slab.supportAnchorage));
  return page;
}

}  // namespace specprint
