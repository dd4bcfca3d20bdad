// The files of sections and placed members: sizes, and how they are divided among the storeys
#pragma once
#include <span>

#include "common/records/buildout.h"
#include "common/records/key_plan.h"
#include "common/records/members.h"
#include "common/records/storey_blocks.h"

struct SectionFile {
  const char* name;
  int recordSize, capacity;
  bool perStorey;       // the same section numbers in the block of each storey, else one block
  const char* program;  // that registers them
  const char* title;    // in the caption of its window, before the building's name
};

struct PlacementFile {
  const char* name;
  int recordSize, capacity;
  bool perLayer;  // a block for each foundation layer, else for each storey
  const char* memberIndex;
  const char* buildoutIndex;  // nullptr: these members have no build-out
  int Blocks(const KeyPlan& plan) const { return perLayer ? static_cast<int>(plan.foundationLayers) : Storeys(plan) + 1; }
};

// clang-format off
inline constexpr SectionFile kSectionFiles[] = {  // in the order of KeyPlan::nextSection
  {"r-f.dat", sizeof(IsolatedFootingSectionRecord),     50, false, "padsect.exe",   "断面登録（独立基礎の登録）"},
  {"r-j.dat", sizeof(ContinuousFootingSectionRecord),   50, false, "stripsect.exe", "断面登録（連続基礎の登録）"},
  {"r-a.dat", sizeof(BeamSectionRecord),               200, false, "fbeamsect.exe", "断面登録（基礎梁の登録）"},
  {"r-c.dat", sizeof(ColumnSectionRecord),            7650, true,  "colsect.exe",   "断面登録（柱の登録）"},
  {"r-g.dat", sizeof(BeamSectionRecord),              7650, true,  "girdsect.exe",  "断面登録（大梁・片持梁の登録）"},
  {"r-b.dat", sizeof(BeamSectionRecord),               200, false, "beamsect.exe",  "断面登録（小梁の登録）"},
  {"r-s.dat", sizeof(SlabSectionRecord),               200, false, "slabsect.exe",  "断面登録（床板の登録）"},
  {"r-w.dat", sizeof(WallSectionRecord),               200, false, "wallsect.exe",  "断面登録（壁の登録）"},
};
inline constexpr PlacementFile kPlacementFiles[] = {  // in the order of the member kinds, which begin at 1
  {"u-c.dat", sizeof(ColumnPlacementRecord),            15351, false, "idx_uc.dat", "f-c.dat"},
  {"U-G.DAT", sizeof(BeamPlacementRecord),              20451, false, "idx_ug.dat", "f-g.dat"},
  {"u-s.dat", sizeof(SlabPlacementRecord),              15351, false, "idx_us.dat", "f-s.dat"},
  {"u-f.dat", sizeof(IsolatedFootingPlacementRecord),    2051, true,  "idx_uf.dat", nullptr},
  {"u-j.dat", sizeof(ContinuousFootingPlacementRecord),  2051, true,  "idx_uj.dat", nullptr},
  {"u-w.dat", sizeof(WallPlacementRecord),              10551, false, "idx_uw.dat", "f-w.dat"},
};
// clang-format on
inline constexpr const char* kWallSupplementFile = "u-m1.dat";  // record for record beside the walls

inline constexpr const SectionFile& kColumnSections = kSectionFiles[3];
inline constexpr const SectionFile& kGirderSections = kSectionFiles[4];
inline constexpr const PlacementFile& kColumnFile = kPlacementFiles[0];
inline constexpr const PlacementFile& kBeamFile = kPlacementFiles[1];
inline constexpr const PlacementFile& kSlabFile = kPlacementFiles[2];
inline constexpr const PlacementFile& kIsolatedFootingFile = kPlacementFiles[3];
inline constexpr const PlacementFile& kContinuousFootingFile = kPlacementFiles[4];
inline constexpr const PlacementFile& kWallFile = kPlacementFiles[5];

// The sections of a member
inline KeyPlan::Sections SectionsOf(const ColumnPlacementRecord&) { return KeyPlan::kColumns; }
inline KeyPlan::Sections SectionsOf(const BeamPlacementRecord& beam) {
  const int family = SectionNumber::Of(beam.sectionWord).family;
  return family == kFoundationBeam ? KeyPlan::kFoundationBeams : family == kGirder ? KeyPlan::kGirders : KeyPlan::kBeams;
}
inline KeyPlan::Sections SectionsOf(const SlabPlacementRecord&) { return KeyPlan::kSlabs; }
inline KeyPlan::Sections SectionsOf(const WallPlacementRecord&) { return KeyPlan::kWalls; }
