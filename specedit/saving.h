// What this program reads from and writes into files that others change while it runs. False: told, and the file is as it was.
#pragma once
#include "common/files/record_files.h"
#include "specedit/session/session.h"

namespace specedit {

bool LoadSpec(Owner owner, Session& session);  // what a damaged file lacks gets the standard values, which is told
bool SaveSpec(Owner owner, Session& session);
bool SaveKeyPlanWords(Owner owner, const Session& session);

}  // namespace specedit
