#pragma once
#include "game/config/Locations.h"
#include "game/world/pools/MonstersResourcePool.h"

namespace world {

// What a location asks for beside its rooms.
struct MonstersWanted {
  std::vector<config::MonsterSignature> signatures;
  std::map<config::MonsterType, int> counts;  // that may be met at the same time
};

// The monsters of the loaded location. What is handed out is active.
class MonstersLocalPool : public engine::Component {
 public:
  // The steps of a load, in this order
  void Init(const LocationContext& context, MonstersWanted value);
  engine::Routine LoadMonstersResourceHolder();
  engine::Routine LoadMonstersResourcePool();

  creatures::BaseMonster& GetMonster(config::MonsterClass monsterClass, config::MonsterType monsterType);
  void Put(creatures::BaseMonster& monster);

 private:
  MonstersWanted wanted;
};

}  // namespace world
