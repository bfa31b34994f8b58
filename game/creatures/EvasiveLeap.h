#pragma once
#include <optional>
#include <vector>

#include "engine/core/Random.h"
#include "engine/core/Vector.h"
#include "game/world/rooms/ObstacleShadow.h"

namespace creatures {

// Returns where an evasive leap ends. Such a leap always goes its full range, and never ends in an obstacle.
//
// It goes towards the enemy. If an obstacle is there, it goes in the next free direction counter-clockwise. Without an
// enemy, the direction is random. If no direction is free, the creature stays where it is.
//
// The areas of the obstacles include the radius of the creature, so only its centre has to stay outside.
engine::Vector2 FindEvasiveLanding(engine::Vector2 from, float range, const std::vector<world::ObstacleArea>& obstacles,
                                   std::optional<engine::Vector2> enemy, engine::Random& random);

}  // namespace creatures
