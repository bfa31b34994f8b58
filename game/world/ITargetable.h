#pragma once
#include "engine/core/Event.h"
#include "game/foundation/IPlaceable.h"

namespace combat {
struct Strike;
}
namespace engine {
class Object;
}

namespace world {

// Whatever can be aimed at and hit: creatures, and things that break.
struct ITargetable : virtual foundation::IPlaceable {
  virtual engine::Object& Transform() const = 0;
  virtual bool IsAvailable() const = 0;
  virtual bool IsCreature() const { return false; }
  virtual float Height() const = 0;
  // The vector is the push, in the room's own frame. The owner may be gone by the time its blow lands.
  virtual void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* owner,
                          engine::Vector2 gotHitVector) = 0;

  engine::Event<> OnAvailabilityChanged;
};

}  // namespace world
