#pragma once
#include "game/creatures/BaseCreature.h"

namespace creatures {

// Whoever fights the hero.
class BaseMonster : public BaseCreature {
 public:
  bool IsBoss = false;
};

}  // namespace creatures
