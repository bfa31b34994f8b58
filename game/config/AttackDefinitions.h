#pragma once
#include <array>
#include <memory>
#include <string>

#include "game/config/DamageType.h"
#include "game/config/PlayerClass.h"
#include "game/config/SkillClass.h"

// What attacks are built from. A definition exists as soon as another table names it; its own row fills it later and
// sets IsAssigned. One that has no row stays empty.
namespace config {

struct ResourceNames {
  std::string Cast, Hit, Hold;
};

// The names of what is seen of an attack, a skill or an effect.
struct PlayerAttackResource {
  std::string ResourceID;
  ResourceNames CasterEffects, TargetEffects;
  std::string Projectile;
  ProjectileTargetingEnum ProjectileTargeting = ProjectileTargetingEnum::FromSender;
  bool IsAssigned = false;
};

struct PlayerAttackAnimation {
  std::string AnimationID;
  config::PlayerClass PlayerClass{};
  float ControlTime = 0;  // seconds from the start to the hit, at speed 1
  float Time = 0;         // and of the whole
  int Threshold = 0;
  ComboType Type{};
  ComboPose StartPose{}, EndPose{};
  bool IsAlternative = false;
  float Knockback = 0;
  bool IsAssigned = false;
};

// A shape on the floor. What the parameters mean depends on it: a radius and an opening, or two widths and a length.
struct AreaShape {
  AreaShape() = default;
  AreaShape(AreaTypeEnum type, const std::array<float, 3>& parameters);  // refuses those that no attack can have

  AreaTypeEnum Type{};
  std::array<float, 3> Parameters{};
};

struct AreaPlaceable {
  float Range = 0;  // above 0 the blow flies there
  AreaShape Area;
};

struct CreatureAttack : AreaPlaceable {
  std::string AttackID;
  config::DamageType DamageType{};
  bool Interuptable = false, Targetable = false;
  float AttackSpeed = 0;
  const PlayerAttackAnimation* Animation = nullptr;
  const PlayerAttackResource* Resource = nullptr;  // may be none
  bool IsAssigned = false;
};

struct PlayerAttack : CreatureAttack {
  config::PlayerClass PlayerClass{};
};

struct MonsterAttack : CreatureAttack {
  MonsterAttack() { AttackSpeed = 1; }

  std::string MonsterId;
  std::unique_ptr<PlayerAttackAnimation> OwnAnimation;  // monsters share none
};

}  // namespace config
