#pragma once
#include "engine/core/Event.h"

namespace creatures {

class BaseMonster;

// What happens to monsters. A service of the session.
struct MonsterEvents {
  engine::Event<BaseMonster&> OnKilled;    // by the hero. The level rewards them, and may end the fight
  engine::Event<BaseMonster&> OnBodyGone;  // a few seconds later. The level returns the monster to its pool
};

}  // namespace creatures
