#pragma once
#include <map>
#include <utility>

#include "game/config/MonsterType.h"
#include "game/level/pools/LocationPool.h"

namespace config {
struct MonsterSignature;
}
namespace creatures {
class BaseMonster;
}

namespace level {

using MonsterKind = std::pair<config::MonsterClass, config::MonsterType>;

// The monsters of a location. There may be several looks for one kind.
class MonstersResourcePool : public LocationPool {
 public:
  // `counts` is how many monsters of each type the packs in the rooms around the hero can have.
  engine::Routine Load(std::vector<config::MonsterSignature> signatures, std::map<config::MonsterType, int> counts);

  // Monsters are inactive when they are taken out, and must be inactive when they are put back.
  creatures::BaseMonster& GetMonster(MonsterKind kind);
  void Put(creatures::BaseMonster& monster);

 private:
  struct Monsters {
    std::vector<engine::Ref<creatures::BaseMonster>> templates;  // one for each look
    Copies<creatures::BaseMonster> copies;
  };
  std::map<MonsterKind, Monsters> monsters;
};

}  // namespace level
