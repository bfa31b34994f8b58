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
//
// Hits, burns, potions and regeneration all call `BaseCreature::ChangeHealth`. There, the hero and bosses add rules of
// their own. It ends in `Change`, which kills the creature when it has no life left.
class Health {
 public:
  explicit Health(BaseCreature& creature) : creature(creature) {}

  // The creature is hit by an attack. Its defences reduce the damage. `source` is the attacker, or null. `gotHitVector`
  // is how far the hit pushes the creature, room-local.
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector);
  void Change(float delta);  // negative for damage

  float CurrentHp() const;

 private:
  void RepayAttacker(BaseCreature& attacker, float damage);
  bool CanStagger(float damage) const;

  BaseCreature& creature;
};

}  // namespace creatures
