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

// Hurt, healed, and dead once.
class Health {
 public:
  explicit Health(BaseCreature& creature) : creature(creature) {}

  // A blow: what it does by the creature's own numbers, and what comes back to the attacker.
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* owner, engine::Vector2 gotHitVector);
  void Change(float delta);  // below 0 is damage

  float CurrentHp() const;

 private:
  BaseCreature& creature;
};

}  // namespace creatures
