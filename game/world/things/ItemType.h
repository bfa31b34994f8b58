#pragma once

namespace world {

// What part a thing plays in a room: whether it blocks the way, breaks, or can be used.
enum class ItemType { Obstacle, NonObstacle, Destructible, Interactive, FullObstacle };

}  // namespace world
