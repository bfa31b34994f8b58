#pragma once
#include "engine/core/Random.h"
#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomFile.h"

namespace rooms {

// The stone of a room: its floor, walls, stairs and cliffs as one mesh.
engine::Mesh BuildStone(world::RoomGrid& grid, config::LevelClass theme, engine::Random& random);
// Its parts after the floor, in their order.
std::vector<engine::StoneView::Wall> SinkingWalls(const world::RoomGrid& grid);

}  // namespace rooms
