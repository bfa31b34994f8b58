#pragma once
#include "engine/core/Event.h"
#include "game/foundation/IPlaceable.h"

namespace engine {
class Object;
}

namespace combat {

struct Strike;

// Anything that can be aimed at and hit: creatures and breakable items.
struct ITargetable : virtual foundation::IPlaceable {
  virtual engine::Object& Transform() const = 0;
  virtual bool IsAvailable() const = 0;
  virtual bool IsCreature() const { return false; }
  virtual float Height() const = 0;
  // How close creatures must be to begin an attack with this reach, from centre to centre. That is closer than
  // `HitDistance`, so the attack still hits if the target moves a little.
  virtual float AttackDistance(float reach) const { return reach; }
  virtual bool AttractsLeaps() const { return false; }  // whether evasive leaps prefer it to other targets
  // `source` is the attacker, or null. `push` is how far the hit pushes the target, in the room's frame.
  virtual void TakeDamage(const Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) = 0;

  engine::Event<> onAvailabilityChanged;
};

}  // namespace combat
