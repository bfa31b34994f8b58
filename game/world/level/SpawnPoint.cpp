/*
 * Converts positions between a spawn point's room and the world, and lets a main spawn point alarm
 * its pack and tell which doors it suits.
 */
#include "game/world/level/SpawnPoint.h"

#include <algorithm>

#include "game/creatures/monsters/BaseMonster.h"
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

void MainMonsterSpawnPoint::AlarmPack() {
  const auto alarm = [&](const std::vector<engine::Ref<creatures::BaseMonster>>& pack) {
    for (auto& monster : pack) {
      if (monster && monster->IsAlive()) monster->NoticeHero();
    }
  };
  alarm(enemies);
  const Room& room = *CurrentRoom();
  // Additional spawn points name their main one by its index in room.spawns; a negative index
  // belongs to none.
  for (auto& additional : room.additionalSpawns) {
    const int main = additional->MainSpawnId();
    if (main >= 0 && room.spawns[static_cast<size_t>(main)].get() == this) alarm(additional->enemies);
  }
}

// A point that depends on the entrance rejects door -1 unless its list contains it.
bool MainMonsterSpawnPoint::FitsDoor(int door) const {
  return !spawn.dependsOnEntrance || std::ranges::find(spawn.entrances, door) != spawn.entrances.end();
}

}  // namespace world
