#pragma once
#include <memory>
#include <string>

#include "engine/core/Vector.h"
#include "game/config/DamageType.h"
#include "game/config/Parameters.h"

namespace config {
struct PlayerAttackResource;
}

// What a hit does beside its damage, for a time. One effect serves all who are hit: each creature keeps for itself
// since when it has it. Having an effect already, a creature only has it for longer.
namespace combat {

struct IAffectable;

struct SkillEffect : std::enable_shared_from_this<SkillEffect> {
  virtual ~SkillEffect() = default;
  // The direction is that of the hit, in the room's frame; only a push needs it.
  virtual void Apply(IAffectable& target, engine::Vector2 direction) const = 0;

  float Amount = 0;
  float Duration = 0;   // seconds
  float Flat = 0;       // added to the parameter
  bool IsSelf = false;  // for the sender, not for those it hits
  std::string UIID;     // of its text on the hero's screen
  std::string SfxID;    // of its looped sound
  const config::PlayerAttackResource* Resource = nullptr;
  bool ShowNotification = false;

 protected:
  template <class Effect>
  static std::shared_ptr<const Effect> Shared(const Effect& effect) {
    return std::static_pointer_cast<const Effect>(effect.shared_from_this());
  }
};

// Changes figures while it lasts.
struct BuffEffect : SkillEffect {
  void Apply(IAffectable& target, engine::Vector2 direction) const override;
};

struct ParameterEffect : BuffEffect {
  config::ParameterEnum Type{};  // its value × Amount + Flat
};
std::shared_ptr<ParameterEffect> Healing();  // by the hero's potion

struct MovementSpeedEffect : BuffEffect {};  // speed × Amount

struct DamageOverTimeEffect : SkillEffect {
  void Apply(IAffectable& target, engine::Vector2 direction) const override;
  float DamagePerSecond() const { return Amount; }
  config::DamageType DamageType = config::DamageType::Physical;
};

struct StunEffect : SkillEffect {
  void Apply(IAffectable& target, engine::Vector2 direction) const override;
};

// Pushes by Amount units within its duration, and stuns.
struct KnockbackEffect : SkillEffect {
  void Apply(IAffectable& target, engine::Vector2 direction) const override;
  float StunDuration = 0;  // counted from the push
};

// Whom effects befall.
struct IAffectable {
  virtual ~IAffectable() = default;
  virtual void ApplyBuff(std::shared_ptr<const BuffEffect> effect) = 0;
  virtual void TakeDamageOverTime(std::shared_ptr<const DamageOverTimeEffect> effect) = 0;
  virtual void Stun(std::shared_ptr<const StunEffect> effect) = 0;
  virtual void Knockback(std::shared_ptr<const KnockbackEffect> effect, engine::Vector2 direction) = 0;
};

}  // namespace combat
