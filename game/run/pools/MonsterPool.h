#pragma once
#include <map>
#include <utility>

#include "engine/core/Operation.h"
#include "game/config/MonsterType.h"
#include "game/run/pools/LocationPool.h"

namespace config {
struct MonsterSignature;
}
namespace creatures {
class BaseMonster;
}

namespace run {

// The monsters of a location. There may be several looks for one kind.
class MonsterPool : public LocationPool {
 public:
  // `counts` is how many monsters of each type the packs in the rooms around the hero can have.
  engine::Routine Load(std::vector<config::MonsterSignature> signatures, std::map<config::MonsterType, int> counts);

  creatures::BaseMonster& GetMonster(config::MonsterClass monsterClass, config::MonsterType type);
  void Put(creatures::BaseMonster& monster);

  // Bosses aren't pooled: each is loaded by its address and unloaded with the location. It is inactive at first.
  using Boss = engine::Ref<creatures::BaseMonster>;
  engine::Operation<Boss> SpawnBoss(const std::string& address);

 private:
  engine::Routine CopyBoss(engine::Operation<engine::Ref<engine::Object>> original, engine::Operation<Boss> result);

  using Kind = std::pair<config::MonsterClass, config::MonsterType>;
  struct Monsters {
    std::vector<engine::Ref<creatures::BaseMonster>> templates;  // one for each look
    Copies<creatures::BaseMonster> copies;
  };
  std::map<Kind, Monsters> monsters;
};

}  // namespace run
