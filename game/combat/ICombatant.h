#pragma once
#include <memory>
#include <string>

#include "game/combat/Area.h"
#include "game/combat/ITargetable.h"

namespace combat {

class Attack;
struct BuffEffect;
struct DamageOverTimeEffect;
struct KnockbackEffect;
struct StunEffect;

// A creature, as far as attacks know it: either it carries them out, or they hit it.
struct ICombatant : ITargetable {
  // Appends everything that it could hit within a radius of a position on the floor plane. For the hero, these are
  // monsters and destructible items. For a monster, it is the hero, even if they are already dead or in the next room.
  virtual void AddTargetsNear(Area::Targets& found, engine::Vector2 worldPos, float radius) = 0;
  virtual engine::Vector3 ProjectileStart() = 0;  // where its projectiles start, in world space
  // Returns the point that it reaches if it moves straight to this one. A wall may stop it on the way. Both are in the
  // frame of its room.
  virtual engine::Vector2 ClampPosition(engine::Vector2 point) const = 0;
  virtual bool IsAnnouncingHeavyBlow() const = 0;  // it is about to strike, unless something stops it

  // Side effects of hits
  virtual void ApplyBuff(std::shared_ptr<const BuffEffect> effect) = 0;
  virtual void TakeDamageOverTime(std::shared_ptr<const DamageOverTimeEffect> effect) = 0;
  virtual void Stun(std::shared_ptr<const StunEffect> effect) = 0;
  virtual void Knockback(std::shared_ptr<const KnockbackEffect> effect, engine::Vector2 direction) = 0;
  virtual void ShowEffect(const std::string& visualEffect, float duration) = 0;  // particles on its body
};

// Returns everything that the attack could hit from where the attacker is now.
Area::Targets FindTargetsInReach(ICombatant& attacker, const Attack& attack);

}  // namespace combat
