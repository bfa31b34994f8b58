#pragma once
#include "game/world/pools/MonstersResourceHolder.h"
#include "game/world/pools/Waiting.h"

namespace world {

// Monsters that wait for their pack, so that none has to be made when one appears. What it hands out still sleeps, and
// so must what it takes back.
class MonstersResourcePool : public engine::Component {
 public:
  // As many of each type as the packs in the rooms around the hero may hold.
  engine::Routine PreloadPrefabs(std::map<config::MonsterType, int> counts);

  creatures::BaseMonster& GetMonster(MonsterKind kind);
  void Put(creatures::BaseMonster& monster);

 private:
  engine::Ref<MonstersResourceHolder> resourceHolder;
  std::map<MonsterKind, Waiting<creatures::BaseMonster>> monsters;
};

}  // namespace world
