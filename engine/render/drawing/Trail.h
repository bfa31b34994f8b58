#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// One step of a ribbon of light, such as the arc of a swung weapon. The ribbon is bright at its outer edge and fades
// inwards.
struct TrailPoint {
  Vector3 inner, outer;
  Colour innerLight, outerLight;  // from AdditiveColour, SemiAdditiveColour or AlphaBlendedColour
  bool operator==(const TrailPoint&) const = default;
};

}  // namespace engine
