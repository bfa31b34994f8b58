#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomGrid.h"

namespace rooms {

// Removes everything from a room's stone that can never be seen: the inside of the walls, and whatever faces down. The
// camera is always above.
void RemoveHiddenTriangles(engine::Mesh& stone, const world::RoomGrid& grid);

}  // namespace rooms
