// Pages 1 and 2: units, the parts of the structure, concrete and formwork
#include "common/core/text.h"
#include "specprint/page_kit.h"
#include "specprint/pages.h"

namespace specprint {

namespace {

const char* OpeningRule(const EstimationSpec& spec) {
  return spec.openingLimit ? "　　　　　開口部１か所当りの面積 0.5㎡以下の場合は、欠除はないものとみなす。"
                           : "　　　　　開口部１か所当りの面積の大きさに関わらず、すべて欠除とみなす。";
}

void ListParts(const Half& half) {  // in their order of priority
  const struct {
    const char* name;
    std::vector<const char*> definition;
  } kParts[] = {
      {"独立基礎", {"基礎底面から柱との接続面までの部分をいう。二重", "スラブの柱下の部分も独立基礎とする。"}},
      {" 布基礎 ", {"基礎底面から柱又は壁との接続面までの部分をいう。"}},
      {" 基礎梁 ", {"独立基礎、基礎梁又は柱をつなぐ横架材の内法部分", "をいう。"}},
      {"底　　盤", {"独立基礎、布基礎又は基礎梁に接する耐圧盤の部分", "をいう。"}},
      {"柱",
       {"床板上面を境に、最下階の柱、各階の柱及び最上階", "の柱に分ける。必要があるときは、基礎上面から最",
        "下階床板上面までを基礎柱とし、屋上床板の上面よ", "り上の部分を屋上柱として、それぞれ別に区分する", "ものとする。"}},
      {"大　　梁", {"柱に接する横架材の内法部分をいう。片持梁もこれ", "に準ずる。"}},
      {"小　　梁", {"梁に接する横架材の内法部分をいう。"}},
      {"床　　板", {"柱及び梁に接する水平材の内法部分をいう。片持床", "板もこれに準ずる。"}},
      {"壁", {"柱、梁及び床板に接する垂直材の内法部分をいい、", "開口部を除く。袖壁、下り壁もこれに準ずる。"}},
      {"階　　段", {"段スラブとこれに付属する部分をいい、踊場及び手", "すり壁を含む。"}},
      {" その他 ", {"庇、パラペットなど、上記の各部分に接続するその", "他の部分をいう。"}},
  };
  int row = 14;
  for (const auto& [name, definition] : kParts) {
    half.Rule({6, 69, row, row});
    half.Text(8, row, name);
    for (const char* line : definition) half.Text(20, row++, line);
  }
  half.Table({6, 69, 13, row}, {18}, {});
}

void GeneralItems(const Half& half) {
  half.Heading(2, "Ａ．一般事項");
  half.Heading(3, "　Ａ－１．単位");
  half.Row(4, "　　　長さ、面積、体積及び重量の単位はそれぞれ、ｍ、㎡、\xF5\x40、及び");  // our own sign for cubic metres
  half.Row(5, "　　　ｔとする。※１");
  half.Heading(6, "　Ａ－２．有効数字");
  half.Row(7, "　　　計算結果及び途中計算結果については小数点以下３位を四捨五入す");
  half.Row(8, "　　　る。※１");
  half.Heading(9, "　Ａ－３．躯体の区分と優先順位");
  half.Row(10, "　　　躯体の区分を表１のとおりに定義する。また表１の順序をそのまま");
  half.Row(11, "      積算上の優先順位とする。※２");
  half.Row(12, "　　　　　　　　　　　　　　　表１．　躯体の区分 ※３");
  half.Row(13, "　　　名　　称　　躯　体　の　定　義");
  ListParts(half);
}

void Concrete(const Half& half, const EstimationSpec& spec, const KeyPlan& plan) {
  half.Heading(2, "Ａ－４．コンクリート");
  half.Row(3, "　（１）　計算上の通則");
  half.Row(4, "　　　ａ．コンクリートの数量は設計寸法による。");
  half.Row(5, "　　　ｂ．鉄筋によるコンクリートの欠除はないものとみなす。");
  half.Row(6, "　　　ｃ．窓、出入口などの開口部によるコンクリートの欠除は、入力された建具類などの");
  half.Row(7, "　　　　　開口部の寸法とコンクリートの厚さとによる体積とする。");
  half.Row(8, OpeningRule(spec));
  half.Row(10, "　（２）　使用コンクリート強度");
  half.Row(11, "　　　　　　　　　　　表２．　使用コンクリート");
  constexpr int kPerColumn = 20;
  const auto storey = [&](int slot, const char* gap) {
    return Padded(plan.storeyName[slot].view(), 10) + gap + Padded(ConcreteName(plan, plan.concrete[slot]), 6);
  };
  for (int at = 0; at < kMostStoreys; ++at)
    half.Text(110 + at / kPerColumn * 21, 12 + at % kPerColumn, storey(at + 1, at < kPerColumn ? "　" : "  "));
  half.Text(152, 29, storey(0, "  "));
  half.Table({108, 171, 12, 32}, {129, 150});

  half.Rule({100, 184, 36, 36});
  half.Row(36, "※１．「建築数量積算基準・同解説」第１編　総則　５");
  half.Row(37, "※２．同　第４編　躯体．第２章．第２節　コンクリート部材の計測・計算 ２）");
  half.Row(38, "※３．同　第４編　躯体．第１章．第２節　躯体の区分");
}

void JointLimits(const Half& half, const EstimationSpec& spec) {
  const int foundation = spec.jointDeductionLimit[EstimationSpec::kFoundationJoints],
            beam = spec.jointDeductionLimit[EstimationSpec::kBeamJoints], wall = spec.jointDeductionLimit[EstimationSpec::kWallJoints];
  const std::pair<const char*, int> joints[] = {
      // clang-format off
      {"基　礎　　　地中梁", foundation},
      {"基　礎　　　底　盤", foundation},
      {"地中梁　　　地中梁", foundation},
      {"地中梁　　　底　盤", 0},
      {"柱　　　　　大　梁", beam},
      {"柱　　　　　壁　　", wall},
      {"梁　　　　　梁　　", beam},
      {"梁　　　　　床　板", 0},
      {"梁　　　　　壁　　", wall},
      {"床　板　　　壁　　", wall},
      // clang-format on
  };
  half.Row(16, "　　　　　　表３．　接続部型枠の差引き限度");
  half.Row(17, "　　　　　先の部分　　後の部分　　　　下限値");
  int row = 18;
  for (const auto& [parts, limit] : joints) half.Row(row++, "　　　　　%s　　　　　%d.0 ㎡", parts, limit);
  half.Table({10, 49, 17, 28}, {22, 34});
}

}  // namespace

report::Page PrintGeneralItems(const EstimationSpec& spec, const KeyPlan& plan) {
  report::Page page = TitledPage(1);
  GeneralItems({page, spec, Half::kLeft});
  Concrete({page, spec, Half::kRight}, spec, plan);
  return page;
}

report::Page PrintFormworkRules(const EstimationSpec& spec, const KeyPlan& plan) {
  report::Page page = TitledPage(2);
  const Half half(page, spec, Half::kLeft);
  const auto counted = [](bool is) { return is ? "計算する。" : "計算しない。"; };
  half.Heading(2, "Ａ－５．型枠");
  half.Row(3, "　（１）　計算上の通則");
  half.Row(4, "　　　ａ．型枠の数量はコンクリート該当面の面積とする。");
  half.Row(5, "　　　ｂ．接続部の型枠について、接続部の面積が表３の下限値を超えた場合に欠除とみなし");
  half.Row(6, "　　　　　「先の部分」の型枠から差し引く。");
  half.Row(7, "　　　ｃ．窓、出入口などの開口部による型枠の欠除は、入力された建具類などの開口部の寸");
  half.Row(8, "　　　　　法による面積とする。");
  half.Row(9, OpeningRule(spec));
  half.Row(10, spec.footingTopFormwork ? "　　　ｄ．基礎の上面型枠を計算する。"
                                       : "　　　ｄ．基礎の上面型枠については、斜面の勾配が3/10を越えた場合に計算する。");
  half.Row(11, "　　　ｅ．ハンチ部などの型枠の伸びは%s", counted(spec.haunchElongation));
  half.Row(12, "　　　ｆ．地中梁と土間スラブの型枠の取り合いを%s", counted(spec.slabOnGroundJoint));
  half.Row(13, "　　　ｇ．壁と壁の交差部の型枠の取り合いを%s", counted(spec.wallToWallJoint));
  half.Row(14, "　　　ｈ．壁の開口仕口部の型枠を%s", counted(RevealFormwork::Of(spec.openingFormwork).taken));
  JointLimits(half, spec);
  half.Row(29, "　　（２）　使用型枠の名称");
  const auto name = [&](int kind) { return Padded(FormworkName(plan, kind), 10); };
  for (int line = 0; line < 4; ++line)
    half.Row(30 + line, "　　　　　%s　　　　%s　　　　%s", name(3 * line + 1), name(3 * line + 2), name(3 * line + 3));
  return page;
}

}  // namespace specprint
