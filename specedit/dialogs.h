// The dialogs for what holds for all members. Each changes the session when it is confirmed, and reports its end to its owner.
#pragma once
#include <memory>

#include "specedit/session/dialog.h"

namespace specedit {

// Of the main menu
std::unique_ptr<ui::Dialog> FormworkDialog(ui::Dialog& menu, Session& session);
std::unique_ptr<ui::Dialog> BarGeneralDialog(ui::Dialog& menu, Session& session);
std::unique_ptr<ui::Dialog> PrintingDialog(ui::Dialog& menu, Session& session);
std::unique_ptr<ui::Dialog> SymbolDialog(ui::Dialog& menu, Session& session);
std::unique_ptr<ui::Dialog> LossDialog(ui::Dialog& menu, Session& session);
std::unique_ptr<ui::Dialog> LibraryReadDialog(ui::Dialog& menu, Session& session);
std::unique_ptr<ui::Dialog> LibraryWriteDialog(ui::Dialog& menu, Session& session);

// Of the general items of bars
std::unique_ptr<ui::Dialog> GradeDialog(ui::Dialog& owner, Session& session);
std::unique_ptr<ui::Dialog> DiameterDialog(ui::Dialog& owner, Session& session, int group);
std::unique_ptr<ui::Dialog> SpliceDialog(ui::Dialog& owner, Session& session);
std::unique_ptr<ui::Dialog> PlatesDialog(ui::Dialog& owner, Session& session);
std::unique_ptr<ui::Dialog> GradeList(ui::Dialog& owner, const Session& session);  // types a grade's number into the focused field

}  // namespace specedit
