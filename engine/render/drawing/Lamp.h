#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// A light without shadow that ends softly at its radius. Twelve are seen at a time, those nearest to the view's focus;
// the last ones are dimmed, so that none pops.
struct Lamp {
  Vector3 position;
  Colour colour;
  float strength = 1;
  float radius = 5;
  bool operator==(const Lamp&) const = default;
};

}  // namespace engine
