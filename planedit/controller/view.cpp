#include "planedit/controller/view.h"

namespace plan {
namespace {

constexpr Mm kBorder = 3000, kReach = 30000;  // around the lines of the building
constexpr double kClosest = 1;                // pixels per mm

Box GridBox(const KeyPlan& building) {
  return {{ToMm(building.x.line[0]), ToMm(building.y.line[0])},
          {ToMm(building.x.line[building.x.spans]), ToMm(building.y.line[building.y.spans])}};
}

Point Extent(const Scope& scope) {
  return {static_cast<Mm>((scope.client.right - scope.client.left) / scope.scale),
          static_cast<Mm>((scope.client.bottom - scope.client.top) / scope.scale)};
}

void Centre(Scope& scope, Point at) { scope.origin = at - Point{Extent(scope).x / 2, Extent(scope).y / 2}; }

double WholeScale(const PlanState& state) {
  const Box grid = Widened(GridBox(state.keyPlan), kBorder, kBorder);
  const platform::Rect& client = state.scope.client;
  return std::min(1.0 * (client.right - client.left) / grid.Width(), 1.0 * (client.bottom - client.top) / grid.Depth());
}

}  // namespace

Box PlanLimits(const KeyPlan& building) { return Widened(GridBox(building), kReach, kReach); }

void ShowWholePlan(PlanState& state) {
  state.scope.scale = std::min(WholeScale(state), kClosest);
  Centre(state.scope, GridBox(state.keyPlan).Centre());
}

void FitView(PlanState& state, platform::Rect client) {
  const bool whole = state.scope.scale <= WholeScale(state);
  state.scope.client = client;
  if (whole || state.scope.scale <= WholeScale(state)) return ShowWholePlan(state);
  ShowMarker(state);
}

void Zoom(PlanState& state, double factor) {
  Scope& scope = state.scope;
  const double scale = std::min(scope.scale * factor, kClosest);
  if (scale <= WholeScale(state)) return ShowWholePlan(state);
  const Point toMarker = state.marker - scope.origin;
  const double ratio = scope.scale / scale;
  scope.origin = state.marker - Point{static_cast<Mm>(toMarker.x * ratio), static_cast<Mm>(toMarker.y * ratio)};
  scope.scale = scale;
}

bool ShowMarker(PlanState& state) {
  const Box seen{state.scope.origin, state.scope.origin + Extent(state.scope)};
  if (Holds(seen, state.marker)) return false;
  Centre(state.scope, state.marker);
  return true;
}

}  // namespace plan
