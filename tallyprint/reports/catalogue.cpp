#include "tallyprint/reports/catalogue.h"

#include <algorithm>

#include "common/core/number.h"
#include "tallyprint/data/slit_sealing.h"
#include "tallyprint/reports/run.h"

namespace {

// Tally options with which a report exists: a bit for each value of their word
constexpr int kWhole = 0b0101, kPerStorey = 0b1010;  // how the tables by member are kept
constexpr int kTogether = 0b0011, kApart = 0b1100;   // concrete and formwork with the bars, or in tables of their own
constexpr int kAny = 0b1111;
constexpr bool kOnce = false, kEveryGroup = true;

struct Entry {
  int report, options;
  bool everyGroup;
  const char *caption, *title, *jobTitle;
  report::Outcome (*print)(const ReportRun&);
};
// clang-format off
constexpr Entry kEntries[] = {
    {kDetailVolume1,      kAny,                   kOnce,       "明細表",                "",                                   "MEISAI%d_LST",            PrintDetailList},
    {kBuildoutDetail,     kAny,                   kOnce,       "ふかし明細",            "",                                   "F_MEISAI_LST",            PrintBuildoutDetailList},
    {kMemberIntermediate, kWhole,                 kEveryGroup, "部材別",                "部材別中間集計表",                   "SYUKEI_BUZ%d_LST",        PrintIntermediateTally},
    {kMemberIntermediate, kPerStorey,             kEveryGroup, "階別部材別",            "部材別中間集計表",                   "SYUKEI_BUZ%d_LST",        PrintIntermediateTally},
    {kStoreyIntermediate, kAny,                   kEveryGroup, "階　別",                "階別中間集計表",                     "SYUKEI_KAI%d_LST",        PrintIntermediateTally},
    {kMemberGrand,        kTogether & kWhole,     kEveryGroup, "部材別",                "部材別大集計表",                     "SYUKEI_DBUZ%d_LST",       PrintCombinedTally},
    {kMemberGrand,        kTogether & kPerStorey, kEveryGroup, "階別部材別",            "部材別大集計表",                     "SYUKEI_DBUZ%d_LST",       PrintCombinedTally},
    {kMemberGrand,        kApart & kWhole,        kOnce,       "部材別 (ｺﾝ・型)",       "部材別大集計表（ｺﾝｸﾘｰﾄ・型枠）",     "SYUKEI_DBUZ_CK_LST",      PrintConcreteTally},
    {kMemberGrand,        kApart & kPerStorey,    kOnce,       "階別部材別 (ｺﾝ・型)",   "部材別大集計表（ｺﾝｸﾘｰﾄ・型枠）",     "SYUKEI_DKAIBUZ%d_CK_LST", PrintConcreteTally},
    {kMemberGrandBars,    kApart & kWhole,        kEveryGroup, "部材別 (鉄筋)",         "部材別大集計表（鉄筋）",             "SYUKEI_DBUZ%d_TK_LST",    PrintBarTally},
    {kMemberGrandBars,    kApart & kPerStorey,    kEveryGroup, "階別部材別 (鉄筋)",     "部材別大集計表（鉄筋）",             "SYUKEI_DKAIBUZ%d_TK_LST", PrintBarTally},
    {kStoreyGrand,        kTogether,              kEveryGroup, "階　別",                "階別大集計表",                       "SYUKEI_DKAI%d_LST",       PrintCombinedTally},
    {kStoreyGrand,        kApart,                 kOnce,       "階　別 (ｺﾝ・型)",       "階別大集計表（ｺﾝｸﾘｰﾄ・型枠）",       "SYUKEI_DKAI%d_CK_LST",    PrintConcreteTally},
    {kStoreyGrandBars,    kApart,                 kEveryGroup, "階　別 (鉄筋)",         "階別大集計表（鉄筋）",               "SYUKEI_DKAI%d_TK_LST",    PrintBarTally},
    {kAllGroups,          kAny,                   kOnce,       "鉄筋全グループ一覧",    "鉄筋全グループ一覧",                 "SYUKEI_ZEN_TK_LST",       PrintAllGroupsList},
    {kStoreyOther,        kAny,                   kEveryGroup, "その他階別(機継・定P)", "その他階別集計表",                   "SYUKEI_SDKAI%d_LST",      PrintStoreyOtherTally},

    {kBuildoutMemberIntermediate, kAny,      kOnce, "部材別",          "ふかし部材別中間集計表",               "F_SYUKEI_BUZ_LST",    PrintIntermediateTally},
    {kBuildoutStoreyIntermediate, kAny,      kOnce, "階　別",          "ふかし階別中間集計表",                 "F_SYUKEI_KAI_LST",    PrintIntermediateTally},
    {kBuildoutMemberGrand,        kTogether, kOnce, "部材別",          "ふかし部材別大集計表",                 "SYUKEI_FDBUZ_LST",    PrintCombinedTally},
    {kBuildoutMemberGrand,        kApart,    kOnce, "部材別 (ｺﾝ・型)", "ふかし部材別大集計表（ｺﾝｸﾘｰﾄ・型枠）", "SYUKEI_FDBUZ_CK_LST", PrintConcreteTally},
    {kBuildoutMemberGrandBars,    kApart,    kOnce, "部材別 (鉄筋)",   "ふかし部材別大集計表（鉄筋）",         "SYUKEI_FDBUZ_TK_LST", PrintBarTally},
    {kBuildoutStoreyGrand,        kTogether, kOnce, "階　別",          "ふかし階別大集計表",                   "SYUKEI_FDKAI_LST",    PrintCombinedTally},
    {kBuildoutStoreyGrand,        kApart,    kOnce, "階　別 (ｺﾝ・型)", "ふかし階別大集計表（ｺﾝｸﾘｰﾄ・型枠）",   "SYUKEI_FDKAI_CK_LST", PrintConcreteTally},
    {kBuildoutStoreyGrandBars,    kApart,    kOnce, "階　別 (鉄筋)",   "ふかし階別大集計表（鉄筋）",           "SYUKEI_FDKAI_TK_LST", PrintBarTally},
    {kSlitSealing,                kAny,      kOnce, "階　別 ",         "構造スリット・シーリング階別集計表",   "SYUKEI_KZSLIT_LST",   PrintSlitSealingTally},
};
// clang-format on
constexpr const char* kVolumes[] = {"１", "２", "３", "４", "５", "６", "７", "８", "９", "１０", "９９"};

const Entry* Find(int report, const TakeoffOptions& options) {
  const int sought = report <= kDetailVolume99 ? static_cast<int>(kDetailVolume1) : report;
  const int kept = options.word[TakeoffOptions::TallyOptions] & 3;
  const auto found =
      std::ranges::find_if(kEntries, [=](const Entry& entry) { return entry.report == sought && (entry.options >> kept & 1) != 0; });
  return found == std::end(kEntries) ? nullptr : &*found;
}

int TabOf(int group, const TakeoffOptions& options) {
  const std::vector<int> groups = TabGroups(options);
  return static_cast<int>(std::ranges::find(groups, group + 1) - groups.begin());
}

}  // namespace

ReportEntry EntryOf(int report, const TakeoffOptions& options) {
  const Entry* const entry = Find(report, options);
  if (!entry) return {};
  return {std::string(entry->caption) + (report <= kDetailVolume99 ? kVolumes[report] : ""), entry->title,
          report > kBuildoutDetail ? report - kBuildoutDetail : 0, entry->everyGroup};
}

ReportPages PagesOf(const Session& session, int report, int group) {
  if (report == kSlitSealing) return {1, ReadSlitSealingRows(session).Pages()};
  const ReportPages pages = CountReportPages(session.options, TabOf(group, session.options))[static_cast<std::size_t>(report)];
  const bool leavesOut = report == kMemberGrandBars && session.TallyPerStorey() && pages.count > 0;
  return leavesOut ? ReportPages{1, CountPagesWithBars(session, group).value_or(pages.count)} : pages;
}

report::Outcome RunReport(Owner owner, const Session& session, int report, const ReportRunArgs& args, report::Output& output) {
  const Entry* const entry = Find(report, session.options);
  const ReportPages pages = PagesOf(session, report, args.group);
  if (!entry || pages.count == 0) return report::Outcome::Empty;
  const int number = report <= kDetailVolume99 ? report + 1 : args.group + 1;
  return entry->print({owner, session, report, args, Format(entry->jobTitle, number), pages, output});
}
