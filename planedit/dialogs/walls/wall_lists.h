// The numbered lists beside the wall dialog: wall sections, fittings and kinds of formwork
#pragma once
#include "plan/model/plan_state.h"
#include "ui/pick_list.h"

class WallList : public ui::PickList {
 public:
  enum Kind { Sections, Fittings, Formwork };
  Kind Lists() const { return kind_; }
  int TopLine() const { return Top(list_); }

 protected:
  WallList(ui::Dialog& host, const ui::Layout& layout, std::span<const ui::KeyCommand> keys, Kind kind, int list, ui::Point place);
  void EvSelChange(int id) override;

  const Kind kind_;
  const int list_;
};

std::unique_ptr<WallList> MakeWallList(ui::Dialog& host, const plan::PlanState& state, WallList::Kind kind, int topLine);
