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

// Damage, healing and death of a creature.
class Health {
 public:
  explicit Health(BaseCreature& creature) : creature(creature) {}

  // Applies a hit, reduced by the creature's defences. `source` is the attacker, or null. If it is a creature, it may
  // take reflected damage or leech life. `gotHitVector` is the push of the hit, room-local.
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector);
  void Change(float delta);  // negative for damage

  float CurrentHp() const;

 private:
  BaseCreature& creature;
};

}  // namespace creatures
