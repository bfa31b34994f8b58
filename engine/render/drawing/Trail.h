#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// One step of a ribbon of light, such as the arc of a swung weapon: two borders, each with its light. It is bright at
// the outer one and fades away inwards.
struct TrailPoint {
  Vector3 inner, outer;
  Colour innerLight, outerLight;  // from Shining or Covering
  bool operator==(const TrailPoint&) const = default;
};

}  // namespace engine
