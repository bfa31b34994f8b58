#pragma once
#include "game/level/pools/InactiveCopies.h"
#include "game/level/pools/MonstersResourceHolder.h"

namespace level {

// A pool of preloaded monsters, so that none has to be created when a pack appears. Monsters are inactive when they are
// taken out, and must be inactive when they are put back.
class MonstersResourcePool : public engine::Component {
 public:
  // `counts` is how many monsters of each type the packs in the rooms around the hero can have.
  engine::Routine MakeCopies(std::map<config::MonsterType, int> counts);

  creatures::BaseMonster& GetMonster(MonsterKind kind);
  void Put(creatures::BaseMonster& monster);

 private:
  engine::Ref<MonstersResourceHolder> resourceHolder;
  std::map<MonsterKind, InactiveCopies<creatures::BaseMonster>> monsters;
};

}  // namespace level
