// What the pages of the estimation specification say, and how the program reports to the editor
#include "specprint/pages.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "common/records/standard_spec.h"
#include "platform/bench/bench.h"
#include "specprint/form.h"
#include "tests/common/project_folder.h"
#include "tests/common/rule_word.h"
#include "ui/messages.h"

namespace specprint {
namespace {

constexpr int kMillimetres = 0x20000;

std::string BytesShown(report::Page page) {  // in reading order, where every word holds its own byte number
  std::ranges::stable_sort(page.items, {}, [](const report::Item& item) { return std::pair(item.from.column >= 100, item.from.row); });
  std::string bytes;
  for (const report::Item& item : page.items) {
    for (std::size_t at = 0; (at = item.text.find_first_of("0123456789", at)) != item.text.npos;) {
      const int number = Number(item.text.substr(at)) % kMillimetres;
      if (number >= 3274) bytes += Format("%d ", number);
      at = item.text.find_first_not_of("0123456789", at);
    }
  }
  return bytes;
}

TEST(SpecificationPages, ShowEachRuleInItsPlace) {
  EstimationSpec spec{};
  for (int byte = 3274; byte < 4822; byte += 4) RuleWord(spec, byte) = kMillimetres + byte;
  for (int crossing = 4250; crossing <= 4270; crossing += 4) RuleWord(spec, crossing) = 0;
  const std::pair<report::Page (*)(const EstimationSpec&), const char*> pages[] = {
      {PrintMemberRules1,
       "3274 3290 3278 3294 3282 3286 3346 3386 3326 3426 3350 3390 3330 3430 3354 3394 3334 3434 3358 3398 3338 3438 3362 3402 3442 "
       "3366 3406 3502 3446 3370 3410 3506 3450 3374 3414 3510 3454 3378 3418 3514 3458 3382 3422 3462 3466 3470 3474 3478 3486 3482 "
       "3490 3542 3550 3602 3574 3546 3554 3606 3578 3558 3582 3562 3586 3566 3570 3590 3594 3598 3642 3654 3646 3658 3650 3662 3666 "
       "3670 3674 3698 3734 3770 3702 3738 3774 3706 3742 3778 3710 3746 3782 3714 3750 3786 3718 3754 3790 3722 3758 3794 3762 3798 "
       "3766 3802 "},
      {PrintMemberRules2,
       "3822 3806 3810 3814 3818 3826 3830 3862 3874 3886 3866 3878 3890 3882 3898 3902 3906 3910 3914 3918 3926 3950 3966 3994 4002 "
       "3954 3970 3998 3990 3950 3982 3954 3986 3958 3974 3962 3978 4042 4090 4046 4094 4050 4098 4054 4102 4058 4106 4062 4110 4066 "
       "4114 4070 4118 4074 4122 4078 4126 4082 4130 4086 4134 4138 4142 4146 4190 "},
      {PrintMemberRules3,
       "4210 4222 4214 4226 4218 4230 4234 4238 4242 4246 4290 4310 4370 4314 4374 4318 4322 4326 4330 4378 4334 4382 4338 4342 4350 "
       "4354 4358 4362 4346 4366 "},
      {PrintDetailingRules,
       "4406 4430 4454 4478 4410 4434 4458 4482 4414 4438 4462 4486 4418 4442 4466 4490 4422 4446 4470 4494 4426 4450 4474 4518 4522 "
       "4530 4538 4562 4570 4522 4526 4534 4542 4566 4574 4582 4590 4598 4606 4614 4622 4630 4638 4742 4746 4758 4762 4766 4770 4774 "
       "4782 4790 4798 4806 4814 4778 4786 4794 4810 4818 "},
  };
  for (const auto& [print, bytes] : pages) EXPECT_EQ(BytesShown(print(spec)), bytes);
}

TEST(SpecificationPages, WordTheRules) {
  const struct {
    int byte, word, page, row, column;
    const char* text;
  } cases[] = {
      {3242, 0, 1, 8, 110, "開口部１か所当りの面積の大きさに関わらず"},
      {3234, 1, 2, 22, 12, "柱　　　　　大　梁　　　　　1.0 ㎡"},
      {3262, 5, 2, 14, 8, "ｈ．壁の開口仕口部の型枠を計算しない。"},
      {270, 25, 3, 15, 12, "柱 D25、梁 D19、床板 D19、壁 D19、その他 D19 以上をガス圧接とする。"},
      {76, 20, 3, 11, 13, "D22 以上  D25 以下....SD345"},
      {80, 51, 3, 12, 12, "         "},
      {3022, 1271, 3, 15, 111, "SD345      10.28d     10.71d     12.71d"},
      {618 + 24 + 12 + 4, 37, 3, 37, 13, "以 上      無     37d"},
      {4642, 65, 3, 20, 127, "計測した鉄筋の長さについて径１３ｍｍ以下の鉄筋は６．５ｍ　"},
      {4682, 5, 3, 26, 127, "各階ごとに０．５か所の継手があるものとみなし、階高が７．　"},
      {4682, 5, 3, 27, 127, "０ｍを越えるときは７．０ｍごとに更に１．０か所の継手を加　"},
      {4694, 125, 3, 29, 111, "基礎柱　　　　　主筋の長さが 12.5 ｍ以上のとき１．０か所の継手を設ける。"},
      {4682, 5, 3, 33, 111, "      "},
      {4658, 40, 3, 33, 111, "ただし基礎梁は 4.0ｍ未満 0.5、10.0ｍ未満 1.0、以上 2.0 か所とする。"},
      {4730, 125, 3, 31, 127, "れに床板の辺の長さ 12.5 ｍごとに０．５か所の継手を加える。"},
      {3646, 0x10028, 4, 22, 110, "下階への定着     40d    　かつ　　仕口成＋       以上"},
      {3770, 0x3005A, 4, 32, 110, "最上階　　 上端筋　終端     0      L2   ＋  ﾌ 90ﾟ"},
      {3274, 0x40000, 4, 6, 12, "ベース立上げ　　 D'   "},
      {3274, 0x2FFFF, 4, 6, 12, "ベース立上げ　　   -1 "},
      {3274, 7, 4, 6, 12, "ベース立上げ　　      "},
      {3494, 412, 4, 34, 43, " 12 本以上"},
      {3834, 200, 5, 11, 14, "最上階．．．１／２以上を定着させる。"},
      {4190, 0x10000, 5, 39, 135, "、定着長を なし とする。"},
      {4254, 213 << 16, 6, 19, 32, "　　 2-D13"},
      {4242, 0, 6, 13, 14, "腰壁の縦筋に継手は無いものとする。"},
      {4546, 0, 7, 25, 18, "梁への定着長＝"},
  };
  for (const auto& [byte, word, number, row, column, text] : cases) {
    EstimationSpec spec = StandardSpec();
    RuleWord(spec, byte) = word;
    const report::Page pages[] = {PrintGeneralItems(spec, {}), PrintFormworkRules(spec, {}), PrintBarGeneralRules(spec, 0),
                                  PrintMemberRules1(spec),     PrintMemberRules2(spec),      PrintMemberRules3(spec),
                                  PrintDetailingRules(spec)};
    EXPECT_EQ(pages[number - 1].Cells(row, column, static_cast<int>(std::string_view(text).size())), text) << byte;
  }
}

TEST(SpecificationPrinter, TellsTheEditorWhatWasPrinted) {
  enum Mishap { None, Stop, Cancel, Jam, NoProject, NoSpecification, Closed };
  const struct {
    int pages;
    Mishap mishap;
    const char *jobs, *told;
    bool box;
  } cases[] = {
      {0xA45, None, "1 3-2 3-4 7 ", "1 3 7 8 end ", false},
      {0x104, NoProject, "3-1 ", "3 8 end ", true},
      {0x7F, Stop, "1 2 ", "1 2 8 end ", false},
      {0x7F, Cancel, "", "end 999 ", false},
      {0x7F, Jam, "", "end 999 ", true},
      {0x7F, NoSpecification, "", "end 999 ", true},
      {0x7F, Closed, "", "end 999 ", false},
  };
  for (const auto& test : cases) {
    platform::Bench bench;
    ProjectFolder folder;
    folder.Create(1);
    TForm1 form;
    std::string told, jobs;
    const platform::Window editor = bench.Foreign("印刷", [&](platform::Message message) {
      told += message.number == UM_SPEC_PRINT_PROGRESS ? Format("%d ", message.word) : "end ";
      if (test.mishap == Stop && message.word == 2) platform::Send(form.Handle(), {UM_SPEC_PRINT_STOP});
      return 0;
    });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.specPrinting = editor; });
    UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [&](KeyPlan& plan) { plan.specPages = test.pages; });
    bench.SetPrinter(6816, 4760, 289, test.mishap != Cancel);
    if (test.mishap == Jam) bench.FailPage(0);
    if (test.mishap == NoProject) std::remove("project/koj.dat");
    if (test.mishap == NoSpecification) std::remove("project/ksn.dat");
    form.Create();
    if (test.mishap == Closed) bench.CloseBox(form.Handle());
    bench.Pass(1000);
    bench.Pass(0);
    for (const platform::Drawn& drawn : bench.Printed())
      if (drawn.kind == platform::Drawn::Job) jobs += drawn.text.substr(5, drawn.text.find('_') - 5) + " ";
    EXPECT_EQ(std::tuple(jobs, told, !bench.Boxes().empty()), std::tuple(test.jobs, test.told, test.box)) << test.mishap;
  }
}

}  // namespace
}  // namespace specprint
