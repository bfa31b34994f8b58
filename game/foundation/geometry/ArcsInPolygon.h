#pragma once
#include <span>

#include "engine/core/Vector.h"
#include "game/foundation/geometry/Arc.h"

namespace foundation {

// Returns the arcs of a circle that are inside a polygon.
ArcsUnion ArcsInPolygon(std::span<const engine::Vector2> polygon, engine::Vector2 centre, float radius);

}  // namespace foundation
