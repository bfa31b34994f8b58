#pragma once
#include "engine/core/Random.h"
#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomFile.h"

namespace rooms {

// The room's floor, walls, stairs and cliffs as one mesh. Marks the stairs in the grid as spawned.
engine::Mesh BuildStone(world::RoomGrid& grid, config::Theme theme, engine::Random& random);
// How each wall sinks when it would hide the hero, in the order of the mesh's parts. Part 0, the floor, is left out.
std::vector<engine::RoomWall> SinkingWalls(const world::RoomGrid& grid);

}  // namespace rooms
