#pragma once
#include "engine/core/Random.h"
#include "engine/navigation/NavMesh.h"
#include "tools/rooms/Blueprint.h"

namespace rooms {

// Gives each pack of the drawing its places, and the hero his.
void PlacePacks(const Blueprint& blueprint, const engine::NavMesh& mesh, world::RoomFile& room, engine::Random& random);

}  // namespace rooms
