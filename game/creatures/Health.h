#pragma once
#include "engine/core/Vector.h"

namespace foundation {
struct IPlaceable;
}
namespace combat {
struct Strike;
}

namespace creatures {

class BaseCreature;

// The life of a creature, and what a hit does to it.
//
// Hits, burns, potions and regeneration change the life in the same way: they call `BaseCreature::ChangeHealth`. By
// default, this only calls `Change`. The hero overrides it, because there are times when they can't die.
class Health {
 public:
  explicit Health(BaseCreature& creature) : creature(creature) {}

  float CurrentHp() const;

  // An attack hits the creature. `source` is the attacker, or null. `push` is how far the hit pushes the creature,
  // room-local.
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push);

  // Adds or, if negative, takes life. The creature dies when it has none left. Only `ChangeHealth` calls this.
  void Change(float delta);

 private:
  void RepayAttacker(BaseCreature& attacker, float damage);
  bool CanStagger(float damage) const;

  BaseCreature& creature;
};

}  // namespace creatures
