// The panel of a beam's build-out, around a picture of its section: the same in the member set and in the build-out dialog
#pragma once
#include "planedit/dialogs/plan_dialog.h"

namespace beam_figure {

enum : int { kHeading = 100, kName = 104, kHaunches = 601 };
extern const ui::Layout kLayout;

enum class Lie { AlongY, Arc, Other };  // in the plan: by it the sides and ends have their names
struct SideFormwork {
  int kind;
  plan::Mm soffitWidth;
  int soffit;
};

void ShowSection(ui::Dialog& panel, const BeamSectionRecord* section);  // nullptr: none is chosen
bool HasHaunches(const BeamSectionRecord& section);
void ShowLength(ui::Dialog& panel, std::optional<plan::Mm> length);                         // none: several beams
void ShowSides(ui::Dialog& panel, Lie lie, const BeamPlacementRecord& beam, bool oneBeam);  // and what the bars do at its ends
void ShowFormwork(ui::Dialog& panel, const KeyPlan& building, Lie lie, std::array<SideFormwork, 2> sides);  // as they are stored
void Draw(ui::Canvas& canvas, bool soffit);

bool TakeRunThrough(const ui::Dialog& panel, int clicked, BeamPlacementRecord& beam);  // false: that is none of its boxes

}  // namespace beam_figure
