// The panel of a column's build-out, around a picture of its section: the same in the member set and in the build-out dialog
#pragma once
#include "planedit/dialogs/plan_dialog.h"

namespace column_figure {

enum : int { kHeading = 100, kHoop = 171 };
extern const ui::Layout kLayout;

void ShowSection(ui::Dialog& panel, const ColumnSectionRecord* section, int rotation);                     // nullptr: none is chosen
void ShowHeight(ui::Dialog& panel, std::optional<plan::Mm> height, std::optional<plan::Mm> straightPart);  // only an inclined one has that
void ShowFormwork(ui::Dialog& panel, const KeyPlan& building, int face, int first, int second);            // kinds of its two halves
void ShowAnchorage(ui::Dialog& panel, const ColumnPlacementRecord& column);
void Draw(ui::Canvas& canvas, const ui::Dialog& panel, const ColumnSectionRecord* section);

bool TakeFace(ui::Dialog& panel, int edit, int thickness, ColumnPlacementRecord& column);  // and goes on; false: it was the last
bool TakeAnchorage(ui::Dialog& panel, int clicked, ColumnPlacementRecord& column);         // false: that is none of its boxes

}  // namespace column_figure
