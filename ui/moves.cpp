#include "ui/moves.h"

#include <algorithm>

namespace ui {

namespace {

bool Go(Dialog& dialog, Step step, int from) {
  switch (step.way) {
    case Step::To: return step.ids.first == 0 || dialog.Focus(step.ids.first);
    case Step::Along: return dialog.Focus(from + step.ids.first);
    case Step::Sound: platform::Beep(); return true;
    case Step::Last: break;
  }
  for (int id = step.ids.last; id >= step.ids.first; --id)
    if (dialog.Focus(id)) return true;
  return false;
}

}  // namespace

bool Follow(Dialog& dialog, std::span<const Move> moves, int key) {
  const int from = dialog.Focused();
  const auto move = std::ranges::find_if(moves, [&](const Move& move) { return move.key == key && move.from.Has(from); });
  if (move == moves.end()) return false;
  if (!Go(dialog, move->to, from)) Go(dialog, move->otherwise, from);
  return true;
}

}  // namespace ui
