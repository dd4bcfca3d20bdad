#include "plan/model/view.h"

#include <algorithm>

namespace plan {

platform::Point Scope::ToScreen(Point world) const {
  const int height = client.bottom - client.top + 1;
  return {static_cast<int>((world.x - origin.x) * scale), height - static_cast<int>((world.y - origin.y) * scale)};
}

Point Scope::ToWorld(platform::Point screen) const {
  const int height = client.bottom - client.top + 1;
  return {origin.x + static_cast<Mm>(screen.x / scale), origin.y + static_cast<Mm>((height - screen.y) / scale)};
}

static void AddTo(std::vector<Mm>& list, Mm value) {
  const auto place = std::lower_bound(list.begin(), list.end(), value);
  if (list.size() < GridLists::kRoom && (place == list.end() || *place != value)) list.insert(place, value);
}

void GridLists::Add(Point point) {
  AddTo(x, point.x);
  AddTo(y, point.y);
}

void GridLists::Add(Segment line) {
  Add(line.a);
  Add(line.b);
}

Mm GridLists::DistanceToNext(const std::vector<Mm>& list, Mm from, bool up) {
  if (up) {
    const auto next = std::upper_bound(list.begin(), list.end(), from);
    return next == list.end() ? 0 : *next - from;
  }
  const auto next = std::lower_bound(list.begin(), list.end(), from);
  return next == list.begin() ? 0 : *(next - 1) - from;
}

}  // namespace plan
