#pragma once
#include <memory>
#include <string>

#include "engine/core/Vector.h"
#include "game/config/DamageType.h"
#include "game/config/Parameters.h"

namespace config {
struct AttackVisuals;
}

// What a hit does besides its damage, for a limited time. All targets share one effect object; each creature keeps
// track of the time itself. Receiving the same effect again only extends it.
namespace combat {

struct ICombatant;

struct SkillEffect : std::enable_shared_from_this<SkillEffect> {
  virtual ~SkillEffect() = default;
  // `direction` is that of the hit, in the room's frame; only a knockback needs it.
  virtual void Apply(ICombatant& target, engine::Vector2 direction) const = 0;

  float amount = 0;     // its meaning depends on the type of effect
  float duration = 0;   // seconds
  float flat = 0;       // added to the parameter
  bool isSelf = false;  // affects the sender, not the targets
  std::string uiid;     // ID of the text shown to the player
  std::string sfxID;    // ID of its looping sound
  const config::AttackVisuals* visuals = nullptr;
  bool showNotification = false;

 protected:
  template <class Effect>
  static std::shared_ptr<const Effect> Shared(const Effect& effect) {
    return std::static_pointer_cast<const Effect>(effect.shared_from_this());
  }
};

// Changes stats while it lasts.
struct BuffEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
};

struct ParameterEffect : BuffEffect {
  config::ParameterEnum type{};  // parameter that becomes (value + Flat) × Amount
};
std::shared_ptr<ParameterEffect> Healing();  // the hero's potion

struct MovementSpeedEffect : BuffEffect {};  // speed × Amount

struct DamageOverTimeEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
  float DamagePerSecond() const { return amount; }
  config::DamageType damageType = config::DamageType::Physical;
};

struct StunEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
};

// Pushes the target by Amount units over its duration, and stuns it.
struct KnockbackEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
  float stunDuration = 0;  // seconds from the start of the push
};

}  // namespace combat
