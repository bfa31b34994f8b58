#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// A point light that casts no shadows and fades out towards its radius. If more than 24 lamps light the view, only
// those nearest to its focus are visible; the furthest of them are dimmed, so that none pops in or out.
struct Lamp {
  Vector3 position;
  Colour colour;
  float strength = 1;
  float radius = 5;
  bool operator==(const Lamp&) const = default;
};

}  // namespace engine
