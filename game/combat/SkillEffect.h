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

  float Amount = 0;     // its meaning depends on the type of effect
  float Duration = 0;   // seconds
  float Flat = 0;       // added to the parameter
  bool IsSelf = false;  // affects the sender, not the targets
  std::string UIID;     // ID of the text shown to the player
  std::string SfxID;    // ID of its looping sound
  const config::AttackVisuals* Visuals = nullptr;
  bool ShowNotification = false;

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
  config::ParameterEnum Type{};  // parameter that becomes (value + Flat) × Amount
};
std::shared_ptr<ParameterEffect> Healing();  // the hero's potion

struct MovementSpeedEffect : BuffEffect {};  // speed × Amount

struct DamageOverTimeEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
  float DamagePerSecond() const { return Amount; }
  config::DamageType DamageType = config::DamageType::Physical;
};

struct StunEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
};

// Pushes the target by Amount units over its duration, and stuns it.
struct KnockbackEffect : SkillEffect {
  void Apply(ICombatant& target, engine::Vector2 direction) const override;
  float StunDuration = 0;  // seconds from the start of the push
};

}  // namespace combat
