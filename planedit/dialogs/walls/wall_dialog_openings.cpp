// The openings of the wall dialog: a fitting or a size, and a place in the elevation
#include <limits>

#include "common/core/number.h"
#include "plan/drawing/elevation.h"
#include "planedit/dialogs/walls/wall_dialog.h"
#include "planedit/dialogs/walls/wall_rules.h"

using namespace wall_dialog;

namespace {

constexpr plan::Mm kStep = 100, kLongStep = 1000, kToTheEdge = std::numeric_limits<plan::Mm>::max();

}  // namespace

bool Cad_17::TakeFitting(int row, int number) {
  Record::Opening& opening = OpeningIn(row);
  if (number != 0 && !plan::IsUsableFitting(state_, number)) return Refused();
  const WallOpening fresh = number != 0 ? plan::OpeningFor(state_, number) : WallOpening{};
  if (fresh.width > wall_.length || fresh.height > std::min(wall_.height, plan::kHighestOpening))
    return Refuse(kFitting.first + row, "壁に建具が収まりません。", "ERROR !", Loud);

  if (number != std::abs(opening.fitting) || opening.width == 0) {
    opening = {fresh};
    unplaced_[static_cast<std::size_t>(row)] = true;
  } else if (number != 0) {  // it stays where it is, with the size that its fitting has now
    opening.width = fresh.width;
    opening.height = fresh.height;
  }
  plan::KeepInside(wall_, opening);
  freeRow_ = number == 0 ? row : -1;
  return true;
}

bool Cad_17::TakeOpeningSize(int id, int size) {
  const bool width = kOpeningWidth.Has(id);
  WallOpening& opening = OpeningIn(RowOf(id));
  if (size < 1 || size > (width ? wall_.length : std::min(wall_.height, plan::kHighestOpening))) return Refused();
  if (opening.fitting == 0) (width ? opening.width : opening.height) = size;
  plan::KeepInside(wall_, opening);
  return true;
}

void Cad_17::ProposeWholeSize(int key) {
  const int id = Focused();
  const bool width = key == kWholeWidth;
  if ((width ? kOpeningWidth : kOpeningHeight).Has(id) && OpeningIn(RowOf(id)).fitting == 0)
    SetText(id, Format("%5d", width ? wall_.length : wall_.height));
}

void Cad_17::DeleteOpeningRow(int row) {
  entered_ |= OpeningIn(row).width != 0;
  std::shift_left(wall_.opening.begin() + row, wall_.opening.end(), 1);
  std::shift_left(unplaced_.begin() + row, unplaced_.end(), 1);
  wall_.opening.back() = {};
  freeRow_ = -1;
  ShowWall();
  ShowProposal(kFitting.first + row);
  if (!Enabled(kFitting.first + row)) ui::Follow(*this, std::array{ui::Move{kDeleteRow, kFitting, ui::LastOf(kFitting)}}, kDeleteRow);
}

// ---- its place

void Cad_17::BeginPositioning(int row) {
  movingRow_ = row;
  moving_ = OpeningIn(row);
  keyIn_.Take();
  ShowWall();
  Focus(kKeyIn.first + row);
}

Cad_17::Record Cad_17::WallAsShown() const {
  Record wall = wall_;
  wall.frameBottom = wall.frameTop - wall.height;
  if (movingRow_ >= 0) static_cast<WallOpening&>(wall.opening[static_cast<std::size_t>(movingRow_)]) = moving_;
  return wall;
}

bool Cad_17::KeyInKey(int key) {
  using namespace platform;
  if (const std::string shown = Text(Focused()); shown != keyIn_.Digits()) {  // erased, or put there by an input method
    keyIn_.Take();
    for (const char digit : shown) keyIn_.EvKey(digit);
  }
  constexpr int kArrows[] = {Left, Up, Right, Down};  // as plan::Nudge
  const int* const arrow = std::ranges::find(kArrows, key & ~Shift);
  if (arrow == std::end(kArrows)) {
    if (!keyIn_.EvKey(key)) return key >= Space && key < F1;  // no other character belongs there
    ShowWall();
    return true;
  }
  const bool toTheEdge = keyIn_.IsFreshEntry();
  const int typed = keyIn_.Take();
  const plan::Mm most = toTheEdge ? kToTheEdge : typed != 0 ? typed : (key & Shift) != 0 ? kLongStep : kStep;
  if (auto item = plan::OpeningOf(state_, WallAsShown(), movingRow_)) {
    const plan::Point by = plan::NudgeOpening(*item, static_cast<plan::Nudge>(arrow - kArrows), most, state_.section.direction < 0);
    moving_.x += by.x;
    moving_.y += by.y;
    plan::KeepInside(wall_, moving_);
  }
  ShowWall();
  return true;
}

void Cad_17::ReverseFitting() {  // about the edge by which it is placed
  if (!plan::IsComposite(state_, moving_.fitting)) return;
  moving_.fitting = -moving_.fitting;
  plan::KeepInside(wall_, moving_);
  ShowWall();
}

void Cad_17::ConfirmPosition() {
  const int row = movingRow_;
  const bool free = moving_.fitting == 0, wallType = Section().bearing != 0;
  const bool fullHeight = free && moving_.height >= wall_.height && wall_.shape != MemberShape::Arc;
  const bool fullWidth = plan::ReachesAcross(wall_, moving_);
  if (fullHeight || (fullWidth && !wallType)) {
    Record rest = wall_;
    rest.opening[static_cast<std::size_t>(row)] = {};
    if (fullHeight ? line_.SplitBeside(division_, rest, moving_) : line_.SplitAlong(division_, rest, moving_)) return BackToDivision();
    return TellOverflow();
  }

  WallOpening& opening = OpeningIn(row);
  const bool moved = moving_.NearEdge() != opening.NearEdge() || moving_.y != opening.y;
  entered_ |= moved;
  opening = moving_;
  if (std::exchange(unplaced_[static_cast<std::size_t>(row)], false) || moved)
    plan::SetOpeningBars(WallSectionProposals::Of(Section()), wall_, opening);
  GoOn(kKeyIn.first + row);
}
