#pragma once
#include "engine/core/Vector.h"

namespace engine {

struct Ray {
  Vector3 origin;
  Vector3 direction = forward;  // of length 1

  constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
