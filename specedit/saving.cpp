#include "specedit/saving.h"

#include <cstring>

#include "common/files/damage.h"
#include "common/files/old_sizes.h"
#include "common/records/proposals.h"
#include "common/records/spec_printing.h"
#include "common/records/standard_spec.h"
#include "common/rules/spec_defaults.h"
#include "specedit/session/dialog.h"
#include "specedit/tally_places.h"

namespace specedit {

namespace {

std::string SpecFile(const Session& session) { return PathOf(session.Folder(), "ksn.dat"); }

// The standard values, from the last word on that is still there
EstimationSpec Completed(const EstimationSpec& remnant) {
  constexpr std::size_t kFirstWord = offsetof(EstimationSpec, weldFrom), kLongestWord = sizeof(F64);
  const auto bytes = std::as_bytes(std::span(&remnant, 1));
  std::size_t kept = offsetof(EstimationSpec, tallyColumn);  // those columns are of no use without the products that follow them
  while (kept > 0 && bytes[kept - 1] == std::byte{}) --kept;
  kept = kept < kFirstWord ? 0 : kept - (kept - kFirstWord) % kLongestWord;
  EstimationSpec spec = StandardSpec();
  std::memcpy(BytesOf(spec).data(), bytes.data(), kept);
  for (int group = 0; group < EstimationSpec::kGroups; ++group) WeighTallyColumns(spec, group);
  return spec;
}

bool Replace(Owner owner, Session& session) {
  if (!WriteSpecFile(owner, session.Folder(), session.spec)) return false;
  session.lastSaved = session.spec;
  return true;
}

}  // namespace

bool LoadSpec(Owner owner, Session& session) {
  platform::File file = platform::File::ReadOnly(SpecFile(session));
  if (!file) file = OpenPatiently(SpecFile(session));
  if (!file) {
    platform::Beep();
    platform::Box(owner, kOpenError, "Error !");
    return false;
  }
  const bool isOld = file.Size() == kOldSpecBytes, isWhole = IsWholeSpec(file);
  if (!isWhole) file.Read(0, BytesOf(session.spec));  // what is left
  file = {};
  if (isWhole && !ReadSpecFile(owner, session.Folder(), session.spec)) return false;
  if (!isWhole && !isOld) {
    session.spec = Completed(session.spec);
    platform::Beep();
    platform::Box(owner,
                  "積算仕様ファイルの一部が失われています。\n\n" + SpecFile(session) +
                      "\n\n失われた項目は、標準の値にしました。\n終了すると、その値で保存します。\n"
                      "全ての項目を確認するか、\n「計算ﾗｲﾌﾞﾗﾘ」から読み込んで下さい。",
                  "警告！");
  }
  ApplySpecDefaults(session.spec);
  session.lastSaved = session.spec;
  return true;
}

bool SaveSpec(Owner owner, Session& session) {
  platform::File stored = platform::File::ReadOnly(SpecFile(session));
  const bool remnant = stored && !IsWholeSpec(stored);  // none of its words can be trusted
  stored = {};
  if (remnant) return Replace(owner, session);
  if (WallRuleProposals::Of(session.spec) != WallRuleProposals::Of(session.lastSaved)) MarkOldSizes(session.Folder());
  EstimationSpec merged = session.spec;
  const bool saved = UpdateRecord<EstimationSpec>(owner, SpecFile(session), [&](EstimationSpec& file) {
    merged.excludeBlocks = file.excludeBlocks;
    merged.refitSlits = file.refitSlits;
    for (int group = 0; group < EstimationSpec::kGroups; ++group) {  // every take-off stores the welding limits of its own dialog
      for (std::size_t i = 0; i < std::size(merged.weldFrom[group]); ++i) {
        if (merged.weldFrom[group][i] == session.lastSaved.weldFrom[group][i]) merged.weldFrom[group][i] = file.weldFrom[group][i];
      }
    }
    file = merged;
  });
  if (saved) session.spec = session.lastSaved = merged;
  return saved;
}

bool SaveKeyPlanWords(Owner owner, const Session& session) {
  return UpdateRecord<KeyPlan>(owner, PathOf(session.Folder(), "kpl.dat"), [&](KeyPlan& file) {
    file.printFonts = (file.printFonts & ~kPrintsInMincho) | (session.plan.printFonts & kPrintsInMincho);
    file.specPages = session.plan.specPages;
    file.specChanged = session.plan.specChanged;
  });
}

}  // namespace specedit
