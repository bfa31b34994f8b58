#pragma once
#include "game/config/Locations.h"
#include "game/level/pools/MonstersResourcePool.h"

namespace level {

// The monsters to load for a location.
struct MonstersToLoad {
  std::vector<config::MonsterSignature> signatures;
  std::map<config::MonsterType, int> counts;  // how many can be around at the same time
};

// The monsters of the loaded location, which are active when they are taken out.
class MonstersLocalPool : public engine::Component {
 public:
  // Loading steps, in this order
  void Init(const LocationContext& context, MonstersToLoad value);
  engine::Routine LoadMonsters();

  creatures::BaseMonster& GetMonster(config::MonsterClass monsterClass, config::MonsterType monsterType);
  void Put(creatures::BaseMonster& monster);

 private:
  MonstersToLoad toLoad;
};

}  // namespace level
