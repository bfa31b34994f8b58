#pragma once
#include <memory>

#include "game/combat/Area.h"
#include "game/combat/Attack.h"
#include "game/world/rooms/Room.h"

namespace combat {

// A payload that has been launched. Its function Hit does to the targets whatever the payload does: damage, the push of
// a basic attack, and side effects such as a stun.
//
// A blow is launched, hits once, and is forgotten. Arrows, auras and the like are subclasses, which live on: they move,
// and call Hit whenever they reach someone.
//
// It gets all its data from its strike: the definition of the payload, the damage it does this time, and the attack and
// the creature that it comes from.
class SpawnedPayload {
 public:
  SpawnedPayload(std::shared_ptr<const Strike> strike, engine::Vector2 origin, engine::Vector2 direction);
  virtual ~SpawnedPayload() = default;

  // Hits the first of these targets, up to the maximum number of the payload, and returns them. Those that have died in
  // the meantime are returned as well, but nothing happens to them.
  virtual Area::Targets Hit(Area::Targets targets);

 protected:
  const Payload& Definition() const { return *strike->Payload; }
  creatures::BaseCreature& Sender() const;
  engine::Vector2 PositionOf(const world::ITargetable& target) const;

  const std::shared_ptr<const Strike> strike;

  // All positions and directions are in the frame of this room.
  engine::Ref<world::Room> room;
  engine::Vector2 origin;    // where the payload was launched
  engine::Vector2 position;  // where it is now; a blow stays at its origin
  engine::Vector2 facing;    // the direction of its area

 private:
  void HitTarget(world::ITargetable& target);
  void ApplyEffectsToSender() const;
  void ApplyEffectsTo(creatures::BaseCreature& target) const;
  void ShowHitOn(engine::Object& object, const std::string& visualEffect) const;

  engine::Vector2 CalculatePush(const world::ITargetable& target) const;
  float FullPush(engine::Vector2 target, engine::Vector2 direction) const;
  engine::Vector2 SenderPositionAfterAttack() const;
};

}  // namespace combat
