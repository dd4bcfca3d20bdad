// The reference figures of the rule dialogs, in pixels of their dialog. A number in a figure is the row that gives that length.
#pragma once
#include "common/records/spec_rules.h"
#include "ui/figure.h"

namespace specedit {

using ui::figure::Figure;

Figure PadFigure();
Figure FoundationBeamFigure();
Figure FoundationBeamInLargeColumn(bool threeQuarters);  // else the length starts in the middle of the column
Figure BaseSlabFigure();

Figure ColumnFigure();
Figure GirderFigure();
Figure GirderInLargeColumn(bool threeQuarters);
Figure BeamFigure();

Figure SlabFigure();
Figure WallFigure();
Figure StairFigure();

Figure CrossingFigure(WallRules::Crossing shape);  // 160 by 160, from the origin

Figure BendLimitFigure();
Figure JointFigure();
Figure SlabReinforcementFigure();

// Legends, which cover a part of the figure while their field has the focus.
// Where an anchorage starts: a sketch for each line (inner face, outer face, half, three quarters), `step` apart.
Figure StartLegend(platform::Rect box, int step, const std::vector<std::string>& lines);
Figure StartInColumnLegend(platform::Rect box, int step);
Figure StartInBeamLegend(platform::Rect box);
Figure LargeColumnLegend(platform::Point corner);
Figure BeamTipLegend(platform::Point corner);
Figure PassThroughLegend(platform::Point corner);

}  // namespace specedit
