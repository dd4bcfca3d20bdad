// The building: storeys, grid lines and name tables (kpl.dat)
#pragma once
#include "common/records/settings.h"

inline constexpr int kMostStoreys = 50, kMostSpans = 30;  // besides the foundation storey

struct GridAxis {
  I32 spans;
  I32 line[kMostSpans + 1];
  Sjis<6> name[kMostSpans + 1];
};

struct JointSpans {  // in 0.1 m: from which span on a girder has one joint of its bars, and from which two
  int one, two;
  static constexpr JointSpans Of(int word) { return {word >> 16, word & 0xFFFF}; }
  constexpr int Word() const { return one * 0x10000 + two; }
};

struct KeyPlan {
  enum Sections { kPads, kStrips, kFoundationBeams, kColumns, kGirders, kBeams, kSlabs, kWalls, kFittings };

  Gap<18> gap0;
  Sjis<18> proofText;
  Sjis<66> buildingName;
  I32 basements, aboveGround, penthouses, foundationLayers;
  Sjis<14> storeyName[kMostStoreys + 1];
  Gap<4> gap832;
  I32 height[kMostStoreys];  // height[k - 1] of storey k
  I32 foundationDepth[kMostStoreys + 1];
  I32 concrete[kMostStoreys + 1], concreteCopy;
  Gap<8> gap1448;
  I32 columnConcrete[kMostStoreys + 1], columnConcreteCopy;
  Gap<8> gap1664;
  GridAxis x, y;
  Sjis<12> tallyName[30];
  Sjis<8> concreteName[8];
  Sjis<12> formworkName[12];
  I32 haunchDivisor, printFonts, earthwork, jointPosition, jointSpans, proofDate, specPages;
  Gap<4> gap2896;
  I32 columnThickening, foundationKind;
  I32 nextSection[9];  // [Sections] the number that the next one gets
  Gap<32> gap2944;
  I32 nextSingleWall;
  Gap<8> gap2980;
  I32 nextStair, nextMiscItem;
  Gap<12> gap2996;
  I32 displayFont;
  Gap<60> gap3012;
  Date saved, fittingsSaved, planEdited;
  Gap<24> gap3108;
  Date takenOff;
  Gap<12> gap3144;
  Date printed;
  Gap<60> gap3168;
  Date specChanged;
  Gap<140> gap3240;
};
static_assert(Image<KeyPlan, 3380> && offsetof(KeyPlan, basements) == 102 && offsetof(KeyPlan, storeyName) == 118 &&
              offsetof(KeyPlan, height) == 836 && offsetof(KeyPlan, foundationDepth) == 1036 && offsetof(KeyPlan, concrete) == 1240 &&
              offsetof(KeyPlan, columnConcrete) == 1456 && offsetof(KeyPlan, x) == 1672 && offsetof(KeyPlan, y) == 1986 &&
              offsetof(KeyPlan, tallyName) == 2300 && offsetof(KeyPlan, concreteName) == 2660 && offsetof(KeyPlan, formworkName) == 2724 &&
              offsetof(KeyPlan, haunchDivisor) == 2868 && offsetof(KeyPlan, specPages) == 2892 &&
              offsetof(KeyPlan, columnThickening) == 2900 && offsetof(KeyPlan, nextSection) == 2908 &&
              offsetof(KeyPlan, nextSingleWall) == 2976 && offsetof(KeyPlan, nextStair) == 2988 && offsetof(KeyPlan, displayFont) == 3008 &&
              offsetof(KeyPlan, saved) == 3072 && offsetof(KeyPlan, takenOff) == 3132 && offsetof(KeyPlan, printed) == 3156 &&
              offsetof(KeyPlan, specChanged) == 3228);

inline int Storeys(const KeyPlan& plan) { return plan.basements + plan.aboveGround + plan.penthouses; }  // without the foundation storey
inline bool HasSections(const KeyPlan& plan, KeyPlan::Sections kind) { return plan.nextSection[kind] > 1; }
inline int RegisteredFittings(const KeyPlan& plan) { return plan.nextSection[KeyPlan::kFittings] - 1; }
bool HasSoundCounts(const KeyPlan& plan);  // all tables that go by storeys, layers and spans have room

// Names by their number in a member or a storey; empty for 0 and for numbers without a name.
std::string_view ConcreteName(const KeyPlan& plan, int kind);
std::string_view FormworkName(const KeyPlan& plan, int kind);
inline constexpr std::string_view kConcreteLetters = "ABCDEFGH", kFormworkLetters = "KLMNPQRSTUVW";  // one for each kind
std::string_view TallyName(const KeyPlan& plan, int group);
std::string_view StoreyName(const KeyPlan& plan, int storey);  // 1: the foundation storey
