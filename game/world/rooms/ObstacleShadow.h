#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace world {

// The area of an obstacle: the corners of a polygon.
using ObstacleArea = std::vector<engine::Vector2>;

// Returns the area that an obstacle hides from a point: everything behind it, up to a distance. Nobody can get there
// from the point in a straight line. The area is in the same frame as the obstacle.
ObstacleArea GetObstacleShadow(engine::Vector2 point, const ObstacleArea& obstacle, float distance);

}  // namespace world
