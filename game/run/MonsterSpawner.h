#pragma once
#include "engine/core/Random.h"
#include "engine/scene/Routine.h"
#include "game/config/Locations.h"
#include "game/run/RunContext.h"

namespace creatures {
class BaseMonster;
}
namespace world {
class Room;
}

namespace run {

// Creates the monsters of a run: the kinds found in its location, with the stats of its level. Positions are in the
// room's frame. Elite monsters notice the hero as soon as they have spawned.
class MonsterSpawner {
 public:
  explicit MonsterSpawner(const RunContext& context);

  creatures::BaseMonster& Spawn(config::MonsterType type, world::Room& room, engine::Vector2 position,
                                engine::Random& random);
  creatures::BaseMonster& SpawnElite(config::MonsterType type, world::Room& room, engine::Vector2 position,
                                     engine::Random& random);

 private:
  struct PooledMonster {
    std::string id;  // in the monster tables
    creatures::BaseMonster& monster;
  };
  PooledMonster TakeFromPool(config::MonsterType type);

  RunContext context;
  std::vector<config::MonsterSignature> signatures;
};

// Spawns the location's boss or arena opponent, if it has one, at the room's first spawn point. It appears a little
// later, once it is loaded.
void SpawnBoss(world::Room& room, const RunContext& context);

}  // namespace run
