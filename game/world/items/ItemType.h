#pragma once

namespace world {

// What an item does in a room: whether it blocks the way, breaks, or can be used. Creatures can leap over an
// `Obstacle`, but not over a `FullObstacle`.
enum class ItemType { Obstacle, NonObstacle, Destructible, Interactive, FullObstacle };

}  // namespace world
