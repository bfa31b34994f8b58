#pragma once
#include <memory>

#include "game/combat/Attack.h"
#include "game/combat/payloads/PlacedArea.h"
#include "game/world/rooms/Room.h"

namespace combat {

// A payload that has been launched: where it hits, and what that causes. Positions and directions are in the frame of
// the room where it was launched, or into which it has followed its target.
class SpawnedPayload {
 public:
  SpawnedPayload(std::shared_ptr<const Strike> strike, const PlacedArea& area);
  virtual ~SpawnedPayload() = default;

  // Hits the first targets, up to the maximum number. Returns them, including those that were no longer available.
  virtual Area::Targets Hit(Area::Targets targets);

 protected:
  const Payload& Definition() const { return *strike->Payload; }
  creatures::BaseCreature& Sender() const;
  engine::Vector2 PositionOf(const world::ITargetable& target) const;

  const std::shared_ptr<const Strike> strike;
  engine::Ref<world::Room> room;
  engine::Vector2 origin;
  PlacedArea area;

 private:
  void HitTarget(world::ITargetable& target);
  void ApplyEffects(creatures::BaseCreature& target) const;
  void ShowEffectsOnSender() const;
  void ShowEffectsOn(creatures::BaseCreature& target) const;
  void SpawnParticleOn(engine::Object& target, const std::string& particleID) const;
  engine::Vector2 CalculateGotHitVector(const world::ITargetable& target) const;
  float GetPushInCombo(engine::Vector2 position, engine::Vector2 direction) const;
};

}  // namespace combat
