#pragma once
#include <optional>
#include <vector>

#include "engine/core/Random.h"
#include "engine/core/Vector.h"
#include "game/world/rooms/ObstacleShadow.h"

namespace combat {

// A leap that always goes its full range, and only lands where no obstacle is.
struct EvasiveLeap {
  engine::Vector2 from;
  float range;
  float bodyRadius;  // of the creature that leaps; no part of its body may land in an obstacle
  const std::vector<world::ObstacleArea>& obstacles;

  // Returns where it lands: towards the enemy if possible, otherwise in the next free direction counter-clockwise.
  // Without an enemy, the direction is random. If none is free, the creature stays where it is.
  engine::Vector2 FindLanding(std::optional<engine::Vector2> enemy, engine::Random& random) const;
};

}  // namespace combat
