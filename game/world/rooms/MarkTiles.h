#pragma once
#include <vector>

#include "engine/render/drawing/FloorMark.h"

namespace world {

class Room;

// Lays a mark on the ground of a room. Floors there can be at different levels, with stairs between them, so a flat
// mark would be partly hidden. This returns a tile of the mark for each cell of the room that it covers, at the height
// of that cell. On even ground, it just returns the mark.
std::vector<engine::FloorMark> TilesOf(const engine::FloorMark& mark, const Room& room);

}  // namespace world
