#pragma once
#include "engine/core/Random.h"
#include "engine/render/Mesh.h"
#include "game/world/rooms/RoomFile.h"

namespace rooms {

// The stone of a room: its floor, walls, stairs and cliffs as one mesh.
engine::Mesh BuildStone(world::RoomGrid& grid, config::LevelClass theme, engine::Random& random);

}  // namespace rooms
