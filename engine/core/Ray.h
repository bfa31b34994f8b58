/*
 * Describes a half-line whose points At finds by distance from the origin.
 */
#pragma once
#include "engine/core/Vector.h"

namespace engine {

struct Ray {
  Vector3 origin;
  Vector3 direction = forward;  // unit length

  constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
