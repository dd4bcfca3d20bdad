// The body of a placed member beyond its outline: shape, section sizes, the levels that it fills, how it is drawn
#pragma once
#include "common/geometry/outline.h"
#include "common/members/beam_ends.h"
#include "plan/bodies/lines.h"
#include "plan/model/sections.h"

namespace plan {

inline int FamilyOf(const Beam& beam) { return SectionNumber::Of(beam.sectionWord).family; }
template <class Row>
MemberShape ShapeOf(const Row& member) {
  return member.shape;
}
Point CentreOffset(const Outline& body);  // from the axis to the middle of the body

inline bool IsCentredArc(const BeamPlacementRecord& beam) { return beam.shape == MemberShape::Arc && beam.alignment == kCentred; }
Mm WidthAsSet(const BeamPlacementRecord& beam);  // whatever its section says now
using takeoff::BeamLength;

// Outlines by which diagonal members are drawn. Their corners run the other way round than those of `OutlineOf`.
MemberQuad BeamOutline(const Beam& beam);
MemberQuad WallOutline(const Wall& wall);
enum FootingPart { kBase = 1, kStem = 2 };
MemberQuad FootingOutline(const ContinuousFooting& footing, FootingPart part);

struct SectionSizes {  // in force; of a continuous footing the width of its stem, or of its base when it has none, and its whole height
  Mm width = 0, depth = 0;
};
SectionSizes LoadSectionSizes(const Sections& sections, int family, int section);
inline SectionSizes SizesOf(const Sections& sections, const Beam& beam) {
  return LoadSectionSizes(sections, FamilyOf(beam), SectionNumber::Of(beam.sectionWord).number);
}
// Of a column or isolated footing, turned as it was placed; of a triangular footing the box around it
Point BodySize(const ColumnSectionRecord& section, int quarterTurns);
Point BodySize(const IsolatedFootingSectionRecord& section, int quarterTurns);

enum FootingSides { kNeither = 0, kBaseOnly = 1, kStemOnly = 2, kBaseAndStem = 3 };
FootingSides FootingSideCase(const ContinuousFootingSectionRecord& section);

struct LevelBand {  // upper part: beam or stem; lower part: base and middle tier, or an isolated footing
  Mm top = 0, joint = 0, bottom = 0;
};
LevelBand BeamLevels(Mm top, Mm depth);
LevelBand BeamLevels(const Beam& beam, Mm depth);  // with its build-out
LevelBand FootingLevels(Mm underside, const ContinuousFootingSectionRecord& section);
LevelBand FootingLevels(const IsolatedFooting& footing, const IsolatedFootingSectionRecord& section);
enum BandParts { kUpperPart = 0x30, kLowerPart = 0x03, kWithinLower = 0x02 };
int SpanOverlapCode(Mm top, Mm bottom, const LevelBand& band);  // 0x10, 0x01: reaches above that part

}  // namespace plan
