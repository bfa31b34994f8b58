#pragma once
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

// The common monster of the packs, and the boss.
class OrdinaryMonster : public BaseMonster {
 public:
  static void Describe(engine::Description<OrdinaryMonster>& d);
};

}  // namespace creatures
