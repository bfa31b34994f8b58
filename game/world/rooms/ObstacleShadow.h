#pragma once
#include "game/combat/payloads/PlacedArea.h"

namespace world {

// Returns the area that an obstacle hides from a point: everything behind it, up to a distance. Nobody can get there
// from the point in a straight line. The area is in the same frame as the obstacle.
combat::PlacedArea GetObstacleShadow(engine::Vector2 point, const combat::ObstacleArea& obstacle, float distance);

}  // namespace world
