// What the fields and boxes of the wall dialog take
#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "planedit/dialogs/formwork/formwork_dialog.h"
#include "planedit/dialogs/walls/wall_dialog.h"
#include "planedit/dialogs/walls/wall_rules.h"

using namespace wall_dialog;

namespace {

constexpr int kMostExtraLength = 9999, kMostAdjustment = 32000, kMostLevel = 99999;

int OtherRowOf(int count) {  // of two rows that hold bars of one kind; 0: there is none
  if (count == kEndVertical) return kSecondEndVertical;
  if (count == kSecondEndVertical) return kEndVertical;
  if (!kJunctions.Has(count)) return 0;
  const int row = (count - kJunctions.first) / 2 % 3;
  return row == 0 ? count + 2 : row == 1 ? count - 2 : 0;
}

}  // namespace

// ---- where a control's value lies in the wall

Cad_17::Record::Bars* Cad_17::WallBarsAt(int countField) {
  switch (countField) {
    case kEndVertical: return &wall_.endVertical[0];
    case kSecondEndVertical: return &wall_.endVertical[1];
    case kEndHorizontal: return &wall_.endHorizontal;
    case kThroughVertical: return &wall_.throughVertical;
    case kThroughHorizontal: return &wall_.throughHorizontal;
    default: break;
  }
  if (!kJunctions.Has(countField)) return nullptr;
  const auto pair = static_cast<std::size_t>(countField - kJunctions.first) / 2;
  return &wall_.choices.junctions[pair / 3][pair % 3];
}

int& Cad_17::OpeningBarsAt(int countField) {
  WallOpening& opening = OpeningIn(RowOf(countField));
  return countField < OpeningCount(1, 0)   ? opening.verticalBars
         : countField < OpeningCount(2, 0) ? opening.horizontalBars
                                           : opening.diagonalBars;
}

Cad_17::Record::Bars Cad_17::BarsAt(int countField) {
  const Record::Bars* bars = WallBarsAt(countField);
  return bars ? *bars : Record::Bars::Of(OpeningBarsAt(countField));
}

void Cad_17::SetBarsAt(int countField, Record::Bars bars) {
  if (Record::Bars* const own = WallBarsAt(countField))
    *own = bars;
  else
    OpeningBarsAt(countField) = bars.Word();
}

int* Cad_17::NumberAt(int id) {
  if (kFaces.Has(id)) return &wall_.formwork[static_cast<WallFace>(kFaces.last - id)];
  switch (id) {
    case kExtraVertical: return &wall_.extraLength.vertical;
    case kExtraHorizontal: return &wall_.extraLength.horizontal;
    case kReveals: return &wall_.choices.revealFormwork;
    case kAdjustVertical: return &wall_.choices.slitAdjustVertical;
    case kAdjustHorizontal: return &wall_.choices.slitAdjustHorizontal;
    default: return nullptr;
  }
}

bool* Cad_17::FlagAt(int id) {
  switch (id) {
    case kLevelFixed: return &wall_.fixed.level;
    case kWidthFixed: return &wall_.fixed.length;
    case kHeightFixed: return &wall_.fixed.height;
    case kAnchorTop: return &wall_.edges.top;
    case kAnchorBottom: return &wall_.edges.bottom;
    case kAnchorStart: return &wall_.edges.start;
    case kAnchorEnd: return &wall_.edges.end;
    case kSlitStart: return &wall_.choices.slits.start;
    case kSlitEnd: return &wall_.choices.slits.end;
    case kSlitBottom: return &wall_.choices.slits.bottom;
    default: return kRunsThrough.Has(id) ? &OpeningIn(RowOf(id)).runsThrough : nullptr;
  }
}

// ---- Enter

bool Cad_17::Refused() {
  platform::Beep();
  return false;
}

bool Cad_17::TakeEntry(int id, std::string& text) {
  const bool empty = text.find_first_not_of(' ') == text.npos;
  const int value = Number(text);
  if (id == kSection && empty) return Refused();
  if (id == kSection && value == 0) {
    line_.Delete(division_);
    BackToDivision();
    return false;
  }
  if (kFitting.Has(id) && empty && OpeningIn(RowOf(id)).width == 0) {  // there are no more openings
    freeRow_ = -1;
    ShowWall();
    Focus(kThroughVertical);
    return false;
  }
  if (TakeValue(id, value)) return entered_ |= id != kDivision && value != Number(shown_), true;
  Focus(id);  // what is typed next replaces the text
  return false;
}

void Cad_17::EvEntered(int id) {
  ShowWall();
  const int row = RowOf(id);
  if (kFitting.Has(id) && OpeningIn(row).fitting == 0) return void(Focus(kOpeningWidth.first + row));
  if (kOpeningWidth.Has(id)) return void(Focus(kOpeningHeight.first + row));
  if (kFitting.Has(id) || kOpeningHeight.Has(id)) return BeginPositioning(row);
  GoOn(id);
}

bool Cad_17::TakeValue(int id, int value) {
  const auto within = [&](int most) {
    if (std::abs(value) > most) return Refused();
    *NumberAt(id) = value;
    return true;
  };
  if (id == kLevel) return TakeLevel(value);
  if (id == kExtraVertical || id == kExtraHorizontal) return within(kMostExtraLength);
  if (id == kAdjustVertical || id == kAdjustHorizontal) return within(kMostAdjustment);
  if (value < 0) return Refused();
  if (id == kDivision) return TakeDivision(value);
  if (id == kSection) return TakeSection(value);
  if (kFitting.Has(id)) return TakeFitting(RowOf(id), value);
  if (kOpeningWidth.Has(id) || kOpeningHeight.Has(id)) return TakeOpeningSize(id, value);
  if (kDowels.Has(id)) return TakeDowels(id, value);
  if (kFormwork.Has(id)) return TakeFormwork(id, value);
  for (const BarGroup& group : BarGroups())
    if (id == group.count || id == group.diameter) return TakeBars(group, id, value);

  if (value < 1 || value > plan::kLongestWall) return Refused();
  if (id == kHeight) return plan::SetHeight(state_, Division(), wall_, value), true;
  wall_.fixed.length |= value != wall_.length;
  wall_.endShortening += wall_.length - value;
  wall_.length = value;
  return true;
}

bool Cad_17::TakeSection(int number) {
  const WallSectionRecord* section = plan::Registered(state_.now.sections.walls, number);
  if (!section || section->thickness == 0 || section->name.view().empty()) return Refused();
  if (wall_.section != 0 && (section->bearing != 0) != (Section().bearing != 0)) {
    platform::Beep();
    platform::Box(Handle(), "壁式の壁から、一般の壁に変更することは出来ません。\n\nクリア後に再入力して下さい。", "注　意！",
                  platform::Icon::Information);
    return false;
  }
  plan::ChangeSection(state_, Division(), wall_, number);
  stage_ = Stage::Details;
  return true;
}

bool Cad_17::TakeLevel(int level) {
  if (std::abs(level) > kMostLevel) return Refuse(kLevel, "レベルの移動量は、５桁までです。", "ERROR !", Loud);
  Record moved = wall_;
  plan::SetLevel(state_, Division(), moved, level);
  if (moved.height < 1 || moved.height > plan::kLongestWall) return Refused();
  wall_ = moved;
  return true;
}

bool Cad_17::IsDiameter(int value) const { return value != 0 && FindDiameterIndex(value, 0, state_.spec) != 0; }

bool Cad_17::TakeBars(BarGroup group, int id, int value) {
  Record::Bars bars = BarsAt(group.count);
  if (id == group.count) {
    bars = {value, value == 0 ? 0 : bars.diameter};
  } else {
    if (!IsDiameter(value) && !(value == plan::kWeldedMesh && kDiagonalDiameters.Has(id))) return Refused();
    if (const int other = OtherRowOf(group.count); other != 0 && BarsAt(other).diameter == value)
      return Refuse(id, "同じ径は、まとめて入力して下さい。", "ERORR !", Loud);
    bars.diameter = value;
  }
  SetBarsAt(group.count, bars);
  return true;
}

bool Cad_17::IsByCount(int dowelRow) const { return (dowels_[static_cast<std::size_t>(dowelRow)].shown.mode != 0) == (dowelRow < 2); }

bool Cad_17::TakeDowels(int id, int value) {
  const auto row = static_cast<std::size_t>(id - kDowels.first) / kDowelFields;
  const int field = (id - kDowels.first) % kDowelFields;
  Record::Dowels& shown = dowels_[row].shown;
  if (field == kDowelDiameter && value == 0) {
    dowels_[row] = {};
    wall_.choices.dowels[row] = {};
    return true;
  }
  if (field == kDowelDiameter ? !IsDiameter(value) : value == 0) return Refused();
  (field == kDowelDiameter ? shown.diameter : field == kDowelSpacing ? shown.spacing : shown.length) = value;
  if (shown.spacing != 0 && shown.length != 0) wall_.choices.dowels[row] = shown;
  return true;
}

void Cad_17::ToggleDowelMode() {
  const int id = Focused();
  if (!kDowels.Has(id) || (id - kDowels.first) % kDowelFields != kDowelSpacing) return;
  platform::Beep(platform::Sound::Information);
  auto& [shown, otherSpacing] = dowels_[static_cast<std::size_t>(id - kDowels.first) / kDowelFields];
  shown.mode = shown.mode == 0;
  std::swap(shown.spacing, otherSpacing);
  ShowWall();
  SetText(id, Entry(id));
  ShowGuide(id);
  ShowProposal(id);
}

bool Cad_17::TakeFormwork(int id, int kind) {
  if (kind > kLastFormworkKind) return Refused();
  if (kind != 0 && FormworkName(state_.keyPlan, kind).empty()) {
    platform::Beep();
    platform::Box(Handle(), "先に型枠の名称を登録して下さい。", "注　意 !", platform::Icon::Information);
  }
  *NumberAt(id) = kind;
  return true;
}

// ---- boxes and choices

void Cad_17::TakeTick(int id) {
  const bool on = Ticked(id) != 0;
  entered_ = true;
  if (kSlits.Has(id))
    plan::SetSlit(state_, Division(), wall_, static_cast<plan::SlitSide>(id - kSlits.first), on);
  else if (id == kLap)
    wall_.choices.verticalLap = on ? kWithLap : kWithoutLap;
  else if (bool* const flag = FlagAt(id))
    *flag = on;
  ShowWall();
  if (kSlits.Has(id) || kAnchors.Has(id) || id == kLap) GoOn(id);
}

void Cad_17::EvSelChange(int id) {
  Record::Choices& choices = wall_.choices;
  const int line = std::max(Selected(id), 0);
  entered_ = true;
  if (id == kConcrete) choices.concreteKind = line;
  if (id == kSideBars) choices.sideBarOption = line + 1;
  if (id == kEndPlaces) choices.endBarPlaces = line;
  if (id == kSlitWidth) choices.slits.widthClass = line;
  if (id == kSealing) choices.sealing = line;
}
