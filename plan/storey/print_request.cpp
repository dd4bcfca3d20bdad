#include "plan/storey/print_request.h"

#include <limits>
#include <memory>

namespace plan {
namespace {

constexpr std::size_t kRoom = 2000;

// The lines inside the view, with their places on the screen
template <class ToScreen>
void FillGrid(const std::vector<Mm>& lines, Mm from, Mm to, I32 (&grid)[kRoom], I32 (&screen)[kRoom], ToScreen toScreen) {
  std::fill(grid, grid + kRoom, I32{}), std::fill(screen, screen + kRoom, I32{});
  std::size_t count = 0;
  for (const Mm line : lines) {
    if (line <= from || line >= to || count == kRoom - 1) continue;
    grid[count] = line;
    screen[count++] = toScreen(line);
  }
  for (; count < kRoom; ++count) grid[count] = std::numeric_limits<std::int32_t>::max();
}

// The words that both sides name alike, in one list: `copy` takes them one way or the other
template <class Request, class State, class Copy>
void CopyWords(Request& request, State& state, Copy copy) {
  auto& [names, plain, ground, lines, details, marks, joints, slits, formwork, buildout] = state.display;
  copy(request.viewOrigin.x, state.scope.origin.x);
  copy(request.viewOrigin.y, state.scope.origin.y);
  copy(request.zoomRect[0], state.scope.client.left);
  copy(request.zoomRect[1], state.scope.client.top);
  copy(request.zoomRect[2], state.scope.client.right);
  copy(request.zoomRect[3], state.scope.client.bottom);
  copy(request.currentStorey, state.currentStorey);
  copy(request.memberKindMask, state.operationKinds);
  copy(request.pickMode, state.pickMode);
  copy(request.pickedMember, state.currentMember);
  copy(request.currentMenuItem, state.mode);
  copy(request.previousMenuItem, state.previousMode);
  for (std::size_t i = 0; i < state.picked.at.size(); ++i) {
    copy(request.pickedPoint[i].x, state.picked.at[i].x);
    copy(request.pickedPoint[i].y, state.picked.at[i].y);
  }
  copy(request.floorLevel, state.currentLevel);
  copy(request.footingLevel, state.currentFootingDepth);
  copy(request.nameDisplayMask, names);
  copy(request.offLevelPlainMask, plain);
  copy(request.levelHighlightMask, ground);
  copy(request.auxDimensionDisplay, lines);
  copy(request.detailNumberBits, details);
  copy(request.jointMarkDisplay, marks);
  copy(request.jointDisplay, joints);
  copy(request.slitDisplay, slits);
  copy(request.wallFormworkDisplay, formwork);
  copy(request.buildoutMode, buildout);
}

}  // namespace

PlanPrintRequest FillPlanPrintRequest(const PlanState& state, const PrintChoice& choice) {
  const auto request = std::make_unique<PlanPrintRequest>();
  CopyWords(*request, state, [](I32& word, int value) { word = value; });
  const Scope& scope = state.scope;
  request->viewScale = scope.scale;
  request->elevationScaleX = request->elevationScaleY = 1;
  request->planWidth = scope.client.right - scope.client.left;
  request->planHeight = scope.client.bottom - scope.client.top;
  request->memberKind = static_cast<int>(state.currentKind);
  const Point corner = scope.ToWorld({request->planWidth, 0});
  FillGrid(state.grid.x, scope.origin.x, corner.x, request->gridX, request->gridXScreen, [&](Mm x) { return scope.ToScreen({x, 0}).x; });
  FillGrid(state.grid.y, scope.origin.y, corner.y, request->gridY, request->gridYScreen, [&](Mm y) { return scope.ToScreen({0, y}).y; });
  state.section.CopyTo(request->elevation);

  request->printMode = choice.mode;
  for (std::size_t kind = 0; kind < choice.kinds.size(); ++kind) request->kindFlags[kind] = choice.kinds[kind];
  request->thickLines = choice.thickLines;
  request->dimensionMask = choice.dimensions;
  request->formulaListMask = choice.formulaLists;
  request->listDate = choice.listDate;
  for (const Column& column : state.now.columns.Used()) request->columnHeight[state.now.columns.SlotOf(column)] = column.computedHeight;
  return *request;
}

PrintChoice TakePlanPrintRequest(const PlanPrintRequest& request, PlanState& state) {
  CopyWords(request, state, [](int word, int& value) { value = word; });
  state.scope.scale = request.viewScale;
  state.currentKind = static_cast<MemberKind>(std::clamp<int>(request.memberKind, 0, 6));
  state.section.arcLength = request.elevation.arcLength;
  state.section.currentWall = request.elevation.currentWall;
  for (int slot = 0; slot < std::min<int>(state.now.columns.used, kRoom); ++slot) {
    state.now.columns[slot].computedHeight = request.columnHeight[slot];
  }

  PrintChoice choice;
  choice.mode = request.printMode;
  for (std::size_t kind = 0; kind < choice.kinds.size(); ++kind) choice.kinds[kind] = request.kindFlags[kind] != 0;
  choice.thickLines = request.thickLines != 0;
  choice.dimensions = request.dimensionMask;
  choice.formulaLists = request.formulaListMask;
  choice.listDate = request.listDate;
  return choice;
}

}  // namespace plan
