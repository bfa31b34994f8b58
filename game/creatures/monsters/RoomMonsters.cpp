/*
 * Collects a room's monsters from its separate lists, and creates the component that holds them on
 * first use.
 */
#include "game/creatures/monsters/RoomMonsters.h"

#include "engine/scene/Object.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/world/rooms/Room.h"

namespace creatures {

std::vector<BaseMonster*> RoomMonsters::All() const {
  std::vector<BaseMonster*> all;
  for (const List* list : {&ordinaryMonsters, &zergMonsters, &arenaOpponents}) {
    for (const auto& monster : *list) {
      // Skips empty references, so that callers never get a null pointer.
      if (monster) all.push_back(monster.Get());
    }
  }
  return all;
}

void RoomMonsters::OnDisable() {
  for (List* list : {&ordinaryMonsters, &zergMonsters, &arenaOpponents}) list->clear();
}

RoomMonsters& MonstersIn(const world::Room& room) {
  // Looks first, so that later calls share the same lists.
  RoomMonsters* existing = room.Owner().Get<RoomMonsters>();
  return existing ? *existing : room.Owner().Add<RoomMonsters>();
}

}  // namespace creatures
