#pragma once
#include "game/config/MonsterType.h"
#include "game/creatures/BaseCreature.h"

namespace creatures {

// Whoever fights the hero.
class BaseMonster : public BaseCreature {
 public:
  static void Describe(engine::Description<BaseMonster>& d);

  // What its template says, and where its pool keeps it
  config::MonsterClass MonsterClass() const { return monsterClass; }
  config::MonsterType MonsterType() const { return type; }

  bool IsBoss = false;

 private:
  config::MonsterClass monsterClass{};
  config::MonsterType type{};
};

}  // namespace creatures
