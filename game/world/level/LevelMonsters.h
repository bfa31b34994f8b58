#pragma once
#include "engine/core/Random.h"
#include "engine/scene/Routine.h"
#include "game/config/Locations.h"
#include "game/world/level/LevelContext.h"

namespace creatures {
class BaseMonster;
}

namespace world {

class Room;

// Makes the monsters of a run: of the kinds of its location, with the numbers of its level. Positions are in the frame
// of the room. An alarmed monster knows of the hero at once.
class LevelMonsters {
 public:
  explicit LevelMonsters(const LevelContext& context);

  creatures::BaseMonster& Spawn(config::MonsterType type, Room& room, engine::Vector2 position, engine::Random& random);
  creatures::BaseMonster& SpawnElite(config::MonsterType type, Room& room, engine::Vector2 position,
                                     engine::Random& random);

 private:
  struct Kind {
    std::string id;
    creatures::BaseMonster& monster;
  };
  Kind Get(config::MonsterType type);

  LevelContext context;
  std::vector<config::MonsterSignature> signatures;
};

// The location's, if it has one, at the first place for monsters. It comes a little later.
void SpawnBoss(Room& room, const LevelContext& context);

}  // namespace world
