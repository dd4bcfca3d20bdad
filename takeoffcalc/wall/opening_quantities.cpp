#include <utility>

#include "takeoffcalc/wall/opening_group.h"

namespace walls {
namespace {

using enum OpeningShape;

// "3.1416x0.400^", or "0.800x2.000+1.000x1.000"
void AddShape(FormulaText& text, const OpeningParts& parts) {
  if (parts.shape == Circle) {
    text.Text("3.1416").Times().Metres(parts.main.width / 2).Squared();
    return;
  }
  bool first = true;
  for (const OpeningParts::Part& part : {parts.main, parts.end, parts.start}) {
    if (part.width == 0 || part.height == 0) continue;
    if (!std::exchange(first, false)) text.Text("+");
    text.Metres(part.width).Times().Metres(part.height);
  }
}

void DeductConcrete(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group) {
  const OpeningParts& parts = group.parts;
  if (parts.shape == Rectangle) {
    AddBox(e, -group.count, parts.main.width, parts.main.height, wall.thickness);
    return;
  }
  AddVolume(e, -group.count, parts.Area() * wall.thickness * 0.001, [&](FormulaText& text) {
    if (parts.shape != Circle) text.Text("(");
    AddShape(text, parts);
    if (parts.shape != Circle) text.Text(")");
    text.Times().Metres(wall.thickness);
  });
}

void DeductFaces(TakeoffEngineState& e, const OpeningGroup& group, WorkRuns<OpeningFace>& faces, int places) {
  faces.ForEachRun([&](const OpeningFace& face, int equal) {
    const int count = equal * places;
    if (!face.shaped) {
      AddFace(e, face.kind, -count, face.width, face.height);
      return;
    }
    AddArea(e, face.kind, -count, group.parts.Area(), [&](FormulaText& text) {
      const bool whole = group.parts.shape != Circle && count > 1;
      if (whole) text.Text("(");
      AddShape(text, group.parts);
      if (whole) text.Text(")");
    });
  });
}

// ---- what is cast around an opening in a block wall

struct Cast {
  Mm width, height;
  int pieces;
};

std::vector<Cast> CastsOf(const OpeningGroup& group) {
  const auto& [shape, main, start, end] = group.parts;
  std::vector<Cast> casts{{group.lintelLength, group.lintelHeight, 1}};
  const auto addPair = [&](Cast one, const Cast& other) {
    const bool equal = one.width == other.width && one.height == other.height;
    if (equal) one.pieces = 2;
    casts.push_back(one);
    if (!equal) casts.push_back(other);
  };
  addPair({group.jambs.start, group.parts.HeightAtStart(), 1}, {group.jambs.end, group.parts.HeightAtEnd(), 1});
  const auto mullion = [&](const OpeningParts::Part& low) {  // below a low part
    return low.height != 0 ? Cast{group.jambs.widest, main.height - low.height, 1} : Cast{0, 0, 1};
  };
  addPair(mullion(start), mullion(end));
  return casts;
}

void AddCasts(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group) {
  constexpr int kCastFormwork = 1;
  const std::vector<Cast> casts = CastsOf(group);
  for (const auto& [width, height, pieces] : casts) {
    if (e.run.materials.concrete) AddBox(e, pieces * group.count, width, height, wall.thickness);
  }
  for (const auto& [width, height, pieces] : casts) {
    if (e.run.materials.formwork) AddFace(e, kCastFormwork, 2 * pieces * group.count, width, height);
  }
}

}  // namespace

bool OpeningGroup::IsCounted(const EstimationSpec& spec) const {
  constexpr double kSmall = 0.5 + 1e-9;
  return spec.openingLimit == 0 || parts.Area() > kSmall;
}

std::vector<Opening> OpeningsOf(const TakeoffEngineState& e, const WallPlacementRecord& wall) {
  return takeoff::OpeningsOf(wall, e.project->Fittings(), RegisteredFittings(e.keyPlan));
}

int FittingOf(const TakeoffEngineState& e, const Opening& opening) { return RegisteredFitting(opening, RegisteredFittings(e.keyPlan)); }

std::string NameOf(const TakeoffEngineState& e, const Opening& opening, const char* without) {
  const int fitting = FittingOf(e, opening);
  return fitting == 0 ? without : std::string(e.project->Fittings().name[fitting - 1].view());
}

OpeningParts PartsOf(const TakeoffEngineState& e, const Wall& wall, const Opening& opening, const Jambs& jambs) {
  OpeningParts parts = takeoff::PartsOf(opening, e.project->Fittings(), RegisteredFittings(e.keyPlan), jambs);
  if (wall.IsBlock() && parts.shape == Circle) parts = {Rectangle, {jambs.start + parts.main.width + jambs.end, parts.main.height}, {}, {}};
  return parts;
}

void AddBothFaces(WorkRuns<OpeningFace>& faces, const Wall& wall, const OpeningGroup& group) {
  constexpr int kBlockFormwork = 6;
  const bool shaped = group.parts.shape != Rectangle;
  const auto add = [&](int kind) { faces.Add({kind, shaped, shaped ? 0 : group.parts.main.width, shaped ? 0 : group.parts.main.height}); };
  if (wall.IsBlock()) {
    add(kBlockFormwork);
    faces.Add({kBlockFormwork, false, group.lintelLength, group.lintelHeight});
  } else {
    add(wall.formwork[WallFace::Right]);
    add(wall.formwork[WallFace::Left]);
  }
}

void AddOpening(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group, WorkRuns<OpeningFace>& faces, int places) {
  if (group.IsCounted(e.spec)) {
    if (e.run.materials.concrete && !wall.IsBlock()) DeductConcrete(e, wall, group);
    if (e.run.materials.formwork) DeductFaces(e, group, faces, places);
  }
  if (wall.IsBlock()) AddCasts(e, wall, group);
}

}  // namespace walls
