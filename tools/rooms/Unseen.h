#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomGrid.h"

namespace rooms {

// Takes out of a room's stone what nobody can see: the inside of the walls, and what looks down. The camera is always
// above.
void LeaveOutUnseen(engine::Mesh& stone, const world::RoomGrid& grid);

}  // namespace rooms
