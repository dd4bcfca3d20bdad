// The dialogs behind the two submenus. Each edits its stretch of the session's estimation specification.
#pragma once
#include "specedit/session/session.h"
#include "ui/dialog.h"

namespace specedit {

using DialogMaker = std::unique_ptr<ui::Dialog>(ui::Dialog& owner, Session& session);

DialogMaker PadDialog, FoundationBeamDialog, BaseSlabDialog, ColumnDialog, GirderDialog, BeamDialog, SlabDialog, WallDialog, StairDialog;
DialogMaker CrossingDialog;  // the wall dialog opens it
DialogMaker BendLimitDialog, JointDialog, SlabReinforcementDialog;

}  // namespace specedit
