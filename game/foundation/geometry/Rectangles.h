#pragma once
#include <utility>

#include "engine/core/Rect.h"

namespace foundation {

// Quarter turns about the centre, none or more.
constexpr engine::Rect RotateRect(engine::Rect rect, int count) {
  if (count % 2 != 1) return rect;
  const engine::Vector2 centre = rect.Centre();
  std::swap(rect.width, rect.height);
  rect.SetCentre(centre);
  return rect;
}

// A little smaller on every side, so that neighbours don't overlap.
constexpr engine::Rect LittleRect(const engine::Rect& big) {
  return {big.x + 0.1f, big.y + 0.1f, big.width - 0.2f, big.height - 0.2f};
}

}  // namespace foundation
