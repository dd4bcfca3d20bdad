// What the programs hand to each other, and the choices of a take-off: drv.dat, usr.dat, koj.dat, d-hir.dat
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct Date {
  I32 year, month, day;
};

struct DriveSettings {
  Sjis<512> libraryFolder, projectFolder;
  Gap<1536> gap1024;
  I32 launcher;
  Gap<12> gap2564;
  I32 gridedit, cleared, fittingsListener, sectionMode, planWindow, planListener, takeoffcalc;
  Gap<20> gap2604;
  I32 tallyprint;
  Gap<52> gap2628;
  I32 specedit, specPrinting;
  Gap<2080> gap2688;
};
static_assert(Image<DriveSettings, 4768> && offsetof(DriveSettings, launcher) == 2560 && offsetof(DriveSettings, gridedit) == 2576 &&
              offsetof(DriveSettings, tallyprint) == 2624 && offsetof(DriveSettings, specedit) == 2680);

struct UserSettings {
  Gap<1764> gap0;
  I32 tallyGroup[8];  // [KeyPlan::Sections] the categories that new sections get
  Gap<54> gap1796;
  I32 takeoffEraBase;
  Gap<24> gap1854;
  I32 storeysByName, haunchDivisor;
  Gap<264> gap1886;
};
static_assert(Image<UserSettings, 2150> && offsetof(UserSettings, takeoffEraBase) == 1850 && offsetof(UserSettings, storeysByName) == 1878);

struct ProjectRecord {
  Gap<456> gap0;
  Sjis<18> eraName;
  I32 eraBase;
  Gap<60> gap478;
  I32 basements, aboveGround, penthouses;
  Gap<50> gap550;
};
static_assert(Image<ProjectRecord, 600> && offsetof(ProjectRecord, eraBase) == 474 && offsetof(ProjectRecord, basements) == 538);

struct TakeoffOptions {
  enum Word {
    PageMapFile = 0,
    PageMapSlots = 1,
    NextDetail = 11,
    NextSubtotal = 12,
    NextFormula = 13,
    MemberTally = 14,
    MemberGroupGrand = 24,
    MemberGrand = 29,
    StoreyTally = 30,
    StoreyGroupGrand = 40,
    StoreyGrand = 45,
    Volume99Lines = 46,
    NextDetail99 = 47,
    NextSubtotal99 = 48,
    NextFormula99 = 49,
    TallyVersion = 50,
    MemberConcreteGrand = 56,
    StoreyConcreteGrand = 57,
    NextSubtotalCopy = 62,
    LastCounter = 63,
    OldVersion = 89,
    KindChoice = 90,
    KindPending = 100,
    FirstStorey = 110,
    LastStorey = 111,
    TakeConcrete = 114,
    TakeFormwork = 115,
    TakeBars = 116,
    FoundationColumnGroup = 118,
    TallyTables = 120,
    DetailList = 121,
    FormulaList = 122,
    TallyOptions = 123,
    PrintFont = 124,
    BarUnit = 125,
    StockLengths = 126,
    UnequalWelds = 127,
    Overflow = 128,
    OverflowPlace = 129,
    TakeStairs = 130,
    TakeSingleWalls = 131,
    BuildoutPageSlots = 132,
    MemberBuildoutTally = 134,
    MemberBuildoutGrand = 136,
    StoreyBuildoutTally = 137,
    StoreyBuildoutGrand = 139,
    PrintOptions = 142,
    PrintSelection = 143,
    DataVersion = 149
  };
  static constexpr int kVersion = 880, kOldestVersion = 710;  // DataVersion: of new data, and of the oldest that can be edited

  // What is taken off, behind KindChoice and KindPending
  static constexpr int kPads = 0, kStrips = 1, kColumns = 3, kBeams = 4, kMiscItems = 5, kSlabs = 6, kWalls = 7, kStairs = 8,
                       kSingleWalls = 9;
  I32 word[150];
};
static_assert(Image<TakeoffOptions, 600>);
void CompleteOptions(TakeoffOptions& options, std::size_t read);  // when its file is an older, shorter one: that ends with the version
