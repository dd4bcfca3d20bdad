// What columns and isolated footings have in common: a rectangle in the plan whose corners may be cut off
#pragma once
#include <cstddef>

#include "common/geometry/plan_shape.h"
#include "companions/section/form.h"

template <class R>
bool HasCorners(const SectionImage& section) {
  return section.As<R>().shape == ColumnShape::CutCorners || section.As<R>().shape == ColumnShape::NotchedCorners;
}

template <class R>
constexpr Row Corners(const char* label, int first) {  // two of them
  const auto corner = [](int i) { return Cell{.kind = Cell::Corner, .at = At(offsetof(R, cutX), i), .with = At(offsetof(R, cutY), i)}; };
  return {label, {corner(first), corner(first + 1)}, HasCorners<R>};
}

template <class R>
void ClearCutsOfOtherShape(SectionImage& now, const SectionImage& before) {  // other shapes keep other sizes in these words
  R& section = now.As<R>();
  if (section.shape == before.As<R>().shape || (HasCorners<R>(now) && HasCorners<R>(before))) return;
  for (int i = 0; i < 4; ++i) section.cutX[i] = section.cutY[i] = 0;
}

template <class R>
platform::Outline CutOutline(const R& section) {
  const int right = section.sizeX, bottom = section.sizeY;
  const struct { int x, y, inX, inY; } corners[] = {{0, bottom, 1, -1}, {0, 0, 1, 1}, {right, 0, -1, 1}, {right, bottom, -1, -1}};
  platform::Outline outline;
  for (int i = 0; i < 4; ++i) {
    const auto& [x, y, inX, inY] = corners[i];
    const platform::Point alongX = {x + inX * section.cutX[i], y}, alongY = {x, y + inY * section.cutY[i]};
    outline.push_back(i % 2 ? alongY : alongX);
    if (section.shape == ColumnShape::NotchedCorners) outline.push_back({alongX.x, alongY.y});
    outline.push_back(i % 2 ? alongX : alongY);
  }
  return outline;
}
