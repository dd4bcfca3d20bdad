#include "specedit/saving.h"

#include "common/records/spec_printing.h"

namespace specedit {

bool SaveSpec(Owner owner, Session& session) {
  EstimationSpec merged = session.spec;
  const bool saved = UpdateRecord<EstimationSpec>(owner, PathOf(session.Folder(), "ksn.dat"), [&](EstimationSpec& file) {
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
