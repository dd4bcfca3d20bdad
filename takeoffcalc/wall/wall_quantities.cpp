#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/wall/wall.h"

namespace walls {

constexpr int kBlockFormwork = 6;

void AddConcrete(TakeoffEngineState& e, const Wall& wall) {
  if (!e.run.materials.concrete || wall.IsBlock()) return;
  if (AddBox(e, wall.places, wall.length, wall.height, wall.thickness)) e.csv.AddSizes(wall.length, wall.height, wall.thickness);
}

void AddFormwork(TakeoffEngineState& e, const Wall& wall) {
  if (!e.run.materials.formwork) return;
  struct Face {
    int order;  // of single items: its faces come first
    int kind;
    Mm a, b;
    auto operator<=>(const Face&) const = default;
  };
  const auto& [bottom, end, start, left, right] = wall.formwork.kind;
  const Mm length = wall.length, height = wall.height, thickness = wall.thickness;
  const int order = wall.place ? 0 : 1;
  WorkRuns<Face> faces;
  if (wall.IsBlock()) {
    faces.Add({0, kBlockFormwork, length, height});
  } else {
    for (const int kind : {right, left}) faces.Add({0, kind, length, height});
    faces.Add({order, start, wall.endWidth[0], height});
    faces.Add({order, end, wall.endWidth[1], height});
    faces.Add({2 * order, bottom, thickness, length});
  }
  faces.ForEachRun([&](const Face& face, int equal) { AddFace(e, face.kind, equal * wall.places, face.a, face.b); });
}

}  // namespace walls
