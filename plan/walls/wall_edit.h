// Walls in the panels of a line: their ends, their openings, the walls that cross them. Wall numbers count from 1.
#pragma once
#include "plan/site/site.h"
#include "plan/walls/wall_fit.h"

namespace plan {

bool PreparePanelWall(Site& site, std::size_t panel, WallEditRecord& record);  // the stored one, or a new one; false: told, or none stands there
void PanelWallEnds(const PlanState& state, WallEditRecord& record, int endingBreak);  // axis and outline of the wall in the panel that ends there
bool StoreInPanel(PlanState& state, const LineSection::Panel& panel, WallEditRecord& record, int wall);  // false: it would be too short
void StorePanelWalls(Site& site, int wall, WallEditRecord record, WallsBefore& before);  // into every free panel; 0: a new wall for each
int SlitClassOf(Mm height);  // by which the width of its slits is chosen

}  // namespace plan
