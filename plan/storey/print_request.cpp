#include "plan/storey/print_request.h"

#include <limits>
#include <memory>
#include <utility>

#include "plan/bodies/bodies.h"

namespace plan {
namespace {

constexpr const char* kRequestFile = "prt_fz.tmp";  // in the current folder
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

// The line of an elevation is the one that the wall dialog shows, however it was picked
void HandOverLine(const LineSection& section, PlanPrintRequest& request) {
  const bool arc = section.shape == MemberShape::Arc;
  request.pickMode = static_cast<int>(arc ? PickMode::WallArc : PickMode::WallLine);
  request.pickedPoint[0].x = section.line.a.x, request.pickedPoint[0].y = section.line.a.y;
  request.pickedPoint[1].x = section.line.b.x, request.pickedPoint[1].y = section.line.b.y;
  if (arc) request.elevation.arcLength = section.end - section.start;
}

MemberShape ShapeOfLine(const PlanState& state) {
  if (state.pickMode != PickMode::ExistingWall)
    return ShapeOf(state.pickMode) == MemberShape::Arc ? MemberShape::Arc : MemberShape::Straight;
  const int wall = state.currentMember;
  return wall >= 1 && wall <= state.now.walls.used && ShapeOf(state.now.walls[wall - 1]) != MemberShape::Straight ? MemberShape::Arc
                                                                                                                  : MemberShape::Straight;
}

// A sheet can be laid out from it
bool IsSound(const PlanPrintRequest& request, const KeyPlan& building) {
  constexpr int kMostPixels = 32767, kFarthest = 10'000'000;  // mm
  constexpr double kMostScale = 4;
  const auto pixels = [](int size) { return size > 0 && size <= kMostPixels; };
  const auto factor = [](double scale) { return scale > 0 && scale <= kMostScale; };
  const auto onScreen = [](int at) { return at >= -kMostPixels && at <= kMostPixels; };
  const auto near = [](int length) { return length >= -kFarthest && length <= kFarthest; };
  const auto inReach = [&](const PlanPrintRequest::PlanPoint& point) { return near(point.x) && near(point.y); };
  return pixels(request.planWidth) && pixels(request.planHeight) && factor(request.viewScale) && factor(request.elevationScaleX) &&
         factor(request.elevationScaleY) && std::ranges::all_of(request.zoomRect, onScreen) && inReach(request.viewOrigin) &&
         std::ranges::all_of(request.pickedPoint, inReach) && near(request.elevation.arcLength) && near(request.floorLevel) &&
         near(request.footingLevel) && request.currentStorey >= 0 && request.currentStorey <= Storeys(building);
}

}  // namespace

PlanPrintRequest FillPlanPrintRequest(const PlanState& state, const PrintChoice& choice) {
  const auto request = std::make_unique<PlanPrintRequest>();
  CopyWords(*request, state, [](I32& word, auto value) { word = static_cast<int>(value); });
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
  if (choice.mode == PrintChoice::Elevation) {
    HandOverLine(state.section, *request);
  } else if (state.mode != Item::Print) {  // the editor stays in the item from which the print is chosen
    request->previousMenuItem = std::exchange(request->currentMenuItem, static_cast<int>(Item::Print));
  }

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
  CopyWords(request, state, []<class Value>(int word, Value& value) { value = static_cast<Value>(word); });
  state.scope.scale = request.viewScale;
  state.currentKind = static_cast<MemberKind>(std::clamp<int>(request.memberKind, 0, 6));
  state.section.arcLength = request.elevation.arcLength;
  state.section.shape = ShapeOfLine(state);
  state.section.currentWall = 0;  // the wall that is open in the dialog has been stored, and is printed like the others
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

bool WritePlanPrintRequest(Owner owner, const PlanPrintRequest& request) {
  platform::File file = platform::File::New(kRequestFile);
  const bool opened = static_cast<bool>(file);
  if (opened && file.Write(0, std::as_bytes(std::span(&request, 1)))) return true;
  platform::Beep();
  platform::Box(owner, opened ? "印刷パラメータファイルの書き込みエラー！" : "印刷パラメータファイルのオープンエラー！", "ERROR !");
  return false;
}

bool ReadPlanPrintRequest(Owner owner, const KeyPlan& building, PlanPrintRequest& request) {
  platform::File file = OpenPatiently(kRequestFile);
  const bool opened = static_cast<bool>(file);
  if (opened && file.Read(0, std::as_writable_bytes(std::span(&request, 1))) == sizeof request && IsSound(request, building)) return true;
  file = {};
  platform::Box(owner, opened ? "印刷パラメータファイルの読み込みエラー" : "印刷パラメータファイルのオープンエラー", "Error !");
  return false;
}

}  // namespace plan
