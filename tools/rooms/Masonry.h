#pragma once
#include "engine/core/Random.h"
#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomFile.h"

namespace rooms {

// The room's floor, walls, stairs and cliffs as one mesh.
engine::Mesh BuildStone(world::RoomGrid& grid, config::LevelClass theme, engine::Random& random);
// The parts of that mesh after the floor, in order.
std::vector<engine::RoomModelView::Wall> SinkingWalls(const world::RoomGrid& grid);

}  // namespace rooms
