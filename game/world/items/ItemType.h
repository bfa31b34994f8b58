#pragma once

namespace world {

// What an item does in a room: whether it blocks the way, breaks, or can be used.
enum class ItemType { Obstacle, NonObstacle, Destructible, Interactive, FullObstacle };

}  // namespace world
