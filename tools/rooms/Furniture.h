#pragma once
#include "engine/core/Random.h"
#include "tools/rooms/Blueprint.h"

namespace rooms {

// Puts posts and torches on the walls, and what the drawing names into its place.
void Furnish(const Blueprint& blueprint, world::RoomFile& room, engine::Random& random);

}  // namespace rooms
