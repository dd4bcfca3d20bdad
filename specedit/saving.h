// What this program writes into files that others change while it runs. False: told, and the file is as it was.
#pragma once
#include "common/files/record_files.h"
#include "specedit/session/session.h"

namespace specedit {

bool SaveSpec(Owner owner, Session& session);
bool SaveKeyPlanWords(Owner owner, const Session& session);

}  // namespace specedit
