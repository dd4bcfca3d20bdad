// Page 3: grades, welding, anchorages, hooks and splices of one group of bars
#include <algorithm>

#include "common/core/text.h"
#include "common/rules/lengths.h"
#include "specprint/page_kit.h"
#include "specprint/pages.h"

namespace specprint {

namespace {

using Spec = EstimationSpec;

int DiameterAbove(int bound) {  // 0: there is none
  int index = 1;
  while (NominalDiameterOfIndex(index) != 0 && NominalDiameterOfIndex(index) <= bound) ++index;
  return NominalDiameterOfIndex(index);
}

void Grades(const Half& half, const Spec& spec, int group) {
  const std::string_view symbol = spec.mainBarSymbol[group].view();
  const int thin = spec.diameterBound[group][0], middle = spec.diameterBound[group][1];
  const auto grade = [&](int range) { return spec.gradeOfRange[range][group].view(); };
  half.Row(9, "　　（２）　使用鉄筋規格");
  half.Row(10, "　　　　　%2s%2d 以下..............%s", symbol, thin, grade(0));
  if (const int from = DiameterAbove(thin)) half.Row(11, "          %2s%2d 以上 %2s%2d 以下....%s", symbol, from, symbol, middle, grade(1));
  if (const int from = DiameterAbove(middle)) half.Row(12, "　　　　　%2s%2d 以上..............%s", symbol, from, grade(2));

  const auto& weld = spec.weldFrom[group];
  const auto bar = [&](Spec::Welded member) { return std::string(symbol) + Format("%2d", +weld[member]); };
  half.Row(14, "　　（３）　ガス圧接");
  if (std::ranges::all_of(weld, [&](int from) { return from == weld[Spec::kWeldedOthers]; }))
    half.Row(15, "　　　　　%s 以上をガス圧接とする。", bar(Spec::kWeldedOthers));
  else
    half.Row(15, "　　　　　柱 %s、梁 %s、床板 %s、壁 %s、その他 %s 以上をガス圧接とする。", bar(Spec::kWeldedColumns),
             bar(Spec::kWeldedBeams), bar(Spec::kWeldedSlabs), bar(Spec::kWeldedWalls), bar(Spec::kWeldedOthers));
}

void Anchorages(const Half& half, const Spec& spec, int group, int range, int left, int top) {  // of one range of diameters
  const auto symbol = [&](LengthSpec::Symbol symbol) { return spec.anchorageSymbol[symbol - 1].view(); };
  const auto& strengths = spec.concreteRows[group][range];
  half.Row(top, "　　　　%s", spec.gradeOfRange[range][group].view());
  half.Row(top + 1, "　　　　　 ｺﾝｸﾘｰﾄ　　　　   一般 　　  下　端　筋　(%s)  　　　　　継手", symbol(LengthSpec::kBottomBar));
  half.Row(top + 2, "　　　　　 強　度　  ﾌｯｸ    (%s)　   小梁　　　床スラブ　　　　　　(%s)", symbol(LengthSpec::kGeneral),
           symbol(LengthSpec::kLap));
  int row = top + 3;
  for (int concrete = range == Spec::kRanges - 1 ? 1 : 0; concrete < Spec::kConcreteRows; ++concrete) {
    const std::string strength = Padded(Format("Fc%d", concrete == 0 ? +strengths.label : +strengths.threshold[concrete - 1]), 5);
    for (const Spec::Hook hook : {Spec::kWithHook, Spec::kWithoutHook}) {
      const auto in = [&](const Spec::Table& table) { return table[group][concrete][hook][range]; };
      const bool hooked = hook == Spec::kWithHook;
      half.Rule({hooked ? left : left + 10, left + 64, row, row});
      half.Row(row++, "           %s      %s     %2dd     %2dd     %2dd  かつ %4dmm       %2dd", hooked ? strength : "以 上",
               hooked ? "有" : "無", in(spec.anchorage), in(spec.beamBottomAnchorage), in(spec.slabBottomAnchorage),
               in(spec.slabBottomLeast), in(spec.lap));
    }
  }
  half.Table({left, left + 64, top + 1, row}, {left + 10, left + 17, left + 26, left + 55}, {});
  half.Rule({left + 26, left + 55, top + 2, top + 2});  // bottom bars: of small beams and of slabs
  half.Rule({left + 35, left + 35, top + 2, row});
}

void Hooks(const Half& half, const Spec& spec, int group) {
  half.Row(12, "　　（５）　フック　　　　表５．　フックの倍数");
  half.Row(13, "　　　　　 規　格       180ﾟ       135ﾟ        90ﾟ");
  for (int range = 0; range < Spec::kRanges; ++range) {
    std::string line = "           " + Padded(spec.gradeOfRange[range][group].view(), 6);
    for (const Spec::Bend bend : {Spec::kBend180, Spec::kBend135, Spec::kBend90})
      line += Format("     %5.2fd", spec.hookFactor[group][bend][range] * 0.01);
    half.Row(14 + range, line);
  }
  half.Table({109, 151, 13, 17}, {118, 129, 140}, {14});
}

std::string Tenths(int tenths) { return FullWidth(Format("%.1f", tenths * 0.1)); }

// For rows that are full: from 10.0 on in half-width signs, which take the same room
std::string TenthsInSixCells(int tenths) { return tenths < 100 ? Tenths(tenths) : Format(" %.1f ", tenths * 0.1); }

void Splices(const Half& half, const SpliceRules& splice) {
  const auto figures = [](const SpliceRules::Beams& beams) {
    return Format("%.1fｍ未満 %.1f、%.1fｍ未満 %.1f、以上 %.1f か所", beams.firstBound * 0.1, beams.below * 0.1, beams.secondBound * 0.1,
                  beams.between * 0.1, beams.above * 0.1);
  };
  const SpliceRules::Beams& beam = splice.beam;
  const std::string height = Tenths(splice.column.interval);
  const std::size_t lastDigit = height.size() - 2;  // it begins the next row
  half.Row(18, "　　（６）　継手箇所数の計算");
  half.Row(19, "　　　　　 摘　　要　　　　　計　算　方　法");
  half.Row(20, "           一般の鉄筋　　　計測した鉄筋の長さについて径１３ｍｍ以下の鉄筋は%sｍ　", Tenths(splice.thin.interval));
  half.Row(21, "                           毎に、径１６ｍｍ以上の鉄筋は%sｍ毎に継手があるものと　", Tenths(splice.thick.interval));
  half.Row(22, "                           みなす。※３");
  half.Row(23, "           基礎梁、梁、　　連続する梁のスパン長さが%sｍ未満%sか所、%sｍ　", TenthsInSixCells(beam.firstBound),
           Tenths(beam.below), TenthsInSixCells(beam.firstBound));
  half.Row(24, "         （単独梁、　　　　以上%sｍ未満は%sか所、%sｍ以上は%sか　", Tenths(beam.secondBound), Tenths(beam.between),
           Tenths(beam.secondBound), Tenths(beam.above));
  half.Row(25, "           片持梁除く）　　所の継手とみなす。※４");
  half.Row(26, "           柱　　　　　　　各階ごとに%sか所の継手があるものとみなし、階高が%s　", Tenths(splice.column.perStorey),
           height.substr(0, lastDigit));
  half.Row(27, "                           %sｍを越えるときは%sｍごとに更に%sか所の継手を加　", height.substr(lastDigit), height,
           Tenths(splice.column.added));
  half.Row(28, "                           える。※５");
  half.Row(29, "           基礎柱　　　　　主筋の長さが%sｍ以上のとき%sか所の継手を設ける。",
           TenthsInSixCells(splice.foundationColumn.from), Tenths(splice.foundationColumn.count));
  half.Row(30, "           床　板　　　　　連続する床板ごとに%sか所の継手があるものとみなし、こ　", Tenths(splice.slab.perSlab));
  half.Row(31, "         （単独床板・　　　れに床板の辺の長さ%sｍごとに%sか所の継手を加える。", TenthsInSixCells(splice.slab.interval),
           Tenths(splice.slab.added));
  half.Row(32, "           片持床板除く）　※６");
  half.Table({109, 185, 19, 33}, {124}, {20, 23, 26, 29, 30});
  // One sentence serves both kinds of beam, so it must not stand alone where they differ.
  if (figures(splice.foundationBeam) != figures(beam)) half.Row(33, "           ただし基礎梁は %sとする。", figures(splice.foundationBeam));
}

void LeftHalf(const Half& half, const Spec& spec, int group) {
  half.Heading(2, "　Ａ－６．鉄筋");
  half.Row(3, "　　（１）　計算上の通則");
  half.Row(4, "　　　　　ａ．鉄筋の数量は、原則としてコンクリート寸法を用いて鉄筋長さと");
  half.Row(5, "　　　　　　　し、これに定着など必要な長さを加えたものとする。※１");
  half.Row(6, "　　　　　ｂ．他の部分の鉄筋が定着などのために入りこんだ鉄筋は、他の部分");
  half.Row(7, "　　　　　　　の鉄筋とする。※２");
  Grades(half, spec, group);
  half.Row(17, "　　（４）　定着・継手の常用値");
  half.Row(18, "　　　　　　　　　　　　　表４．　定着・継手長");
  Anchorages(half, spec, group, 0, 11, 19);
  Anchorages(half, spec, group, 1, 11, 31);
}

void RightHalf(const Half& half, const Spec& spec, int group) {
  Anchorages(half, spec, group, 2, 109, 2);
  Hooks(half, spec, group);
  Splices(half, spec.splice);
  half.Rule({100, 185, 36, 36});
  half.Row(36, "※１．「建築数量積算基準・同解説」　第４編．第３章．第２節．１　通則");
  half.Row(37, "※２．同　第４編．第３章．第１節　鉄筋の区分");
  half.Row(38, "※３．同　第４編．第３章．第２節．１　通則　４）");
  half.Row(39, "※４．同　第４編．第３章．第２節．２　各部分の計測・計算　（１）３）基礎梁、（３）梁");
  half.Row(40, "※５．同　第４編．第３章．第２節．２　各部分の計測・計算　（２）柱");
  half.Row(41, "※６．同　第４編．第３章．第２節．２　各部分の計測・計算　（４）床板（スラブ）");
}

}  // namespace

report::Page PrintBarGeneralRules(const EstimationSpec& spec, int group) {
  report::Page page = TitledPage(3);
  page.Text({130, 0}, report::Font::Heading, "(" + std::string(spec.mainBarSymbol[group].view()) + " ｸﾞﾙｰﾌﾟ)");
  LeftHalf({page, spec, Half::kLeft}, spec, group);
  RightHalf({page, spec, Half::kRight}, spec, group);
  return page;
}

}  // namespace specprint
