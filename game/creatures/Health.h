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

  // Applies a hit, reduced by the creature's defences. The attacker may take reflected damage or leech life.
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* owner, engine::Vector2 gotHitVector);
  void Change(float delta);  // negative for damage

  float CurrentHp() const;

 private:
  BaseCreature& creature;
};

}  // namespace creatures
