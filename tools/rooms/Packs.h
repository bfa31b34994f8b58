#pragma once
#include "engine/core/Random.h"
#include "engine/navigation/NavMesh.h"
#include "tools/rooms/Blueprint.h"

namespace rooms {

// Finds positions for the monsters of each pack in the blueprint, and for the hero.
void PlacePacks(const Blueprint& blueprint, const engine::NavMesh& mesh, world::RoomFile& room, engine::Random& random);

}  // namespace rooms
