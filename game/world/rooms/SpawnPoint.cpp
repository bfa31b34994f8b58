/*
 * Converts positions between a spawn point and the world through its room, and decides which
 * entrances a main spawn point is used for.
 */
#include "game/world/rooms/SpawnPoint.h"

#include <algorithm>

#include "game/world/rooms/Room.h"

namespace world {

engine::Vector3 SpawnPoint::Position() const {
  return room->LocalToWorld(position);
}
engine::Vector2 SpawnPoint::WorldToLocal(engine::Vector3 world) {
  return room->WorldToLocal(world);
}
engine::Vector3 SpawnPoint::LocalToWorld(engine::Vector2 local) {
  return room->LocalToWorld(local);
}

// If the spawn depends on the entrance, an empty list means that no door matches.
bool MainMonsterSpawnPoint::IsUsedWhenEntering(int door) const {
  return !spawn.dependsOnEntrance || std::ranges::find(spawn.entrances, door) != spawn.entrances.end();
}

}  // namespace world
