#pragma once
#include <memory>

#include "game/combat/Area.h"
#include "game/combat/Attack.h"
#include "game/world/rooms/Room.h"

namespace world {

// A payload that has been launched. The `combat::Payload` only defines what it does. `Hit` does this to the targets: it
// damages them, pushes them back and applies side effects such as a stun.
//
// A blow is launched, hits once, and is deleted. Arrows, auras and the like are subclasses, which stay in the world:
// they move, and call `Hit` whenever they reach someone.
class SpawnedPayload {
 public:
  SpawnedPayload(std::shared_ptr<const combat::Strike> strike, engine::Vector2 origin, engine::Vector2 direction);
  virtual ~SpawnedPayload() = default;

  // Hits the first of these targets, up to the maximum number of the payload, and returns them. Those that have died in
  // the meantime are returned as well, but nothing happens to them.
  combat::Area::Targets Hit(combat::Area::Targets targets);

 protected:
  const combat::Payload& Definition() const { return *strike->payload; }
  combat::ICombatant& Sender() const;  // the attacker
  engine::Vector2 PositionOf(const combat::ITargetable& target) const;
  void EnterRoom(Room& next);

  // The payload's definition, the damage it does this time, and the attack that it belongs to.
  const std::shared_ptr<const combat::Strike> strike;

  // All positions and directions are in the frame of this room.
  engine::Ref<Room> room;
  engine::Vector2 origin;    // where the payload was launched
  engine::Vector2 position;  // where it is now; a blow stays at its origin
  engine::Vector2 facing;    // the direction of its area, as at the launch

 private:
  void HitTarget(combat::ITargetable& target);
  void ApplyEffectsToSender() const;
  void ApplyEffectsTo(combat::ICombatant& target) const;
  void ShowHitOn(engine::Object& object, const std::string& visualEffect) const;
};

}  // namespace world
