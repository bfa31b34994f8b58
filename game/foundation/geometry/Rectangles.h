#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/Rect.h"

namespace foundation {

// Rotates a rectangle around its centre by `count` quarter turns, which must not be negative.
constexpr engine::Rect RotateRect(engine::Rect rect, int count) {
  if (count % 2 != 1) return rect;
  const engine::Vector2 centre = rect.Centre();
  std::swap(rect.width, rect.height);
  rect.SetCentre(centre);
  return rect;
}

// Shrinks the rectangle a little on every side, so that neighbours don't overlap.
constexpr engine::Rect LittleRect(const engine::Rect& big) {
  return {big.x + 0.1f, big.y + 0.1f, big.width - 0.2f, big.height - 0.2f};
}

// The overlap of two rectangles. If they don't overlap, an empty rectangle at (0, 0).
constexpr engine::Rect IntersectionRect(const engine::Rect& a, const engine::Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  const float width = std::min(a.MaxX(), b.MaxX()) - x, height = std::min(a.MaxY(), b.MaxY()) - y;
  return width >= 0 && height >= 0 ? engine::Rect{x, y, width, height} : engine::Rect{};
}

constexpr bool Contains(const engine::Rect& outer, const engine::Rect& inner) {
  return outer.x <= inner.x && outer.MaxX() >= inner.MaxX() && outer.y <= inner.y && outer.MaxY() >= inner.MaxY();
}

// Rotates a grid counter-clockwise by 0, 90, 180 or 270 degrees. The first index is x, the second is y.
template <class T>
std::vector<std::vector<T>> RotateArray(std::vector<std::vector<T>> array, int degrees) {
  for (; degrees > 0 && !array.empty(); degrees -= 90) {
    const size_t width = array.size(), height = array[0].size();
    std::vector<std::vector<T>> rotated(height, std::vector<T>(width));
    for (size_t x = 0; x < width; ++x) {
      for (size_t y = 0; y < height; ++y) rotated[height - 1 - y][x] = array[x][y];
    }
    array = std::move(rotated);
  }
  return array;
}

}  // namespace foundation
