#pragma once
#include <string>

#include "game/config/SkillRecords.h"

// The building blocks of attacks: table rows and the definitions they refer to.
namespace config {

// A table row that other tables may refer to before it is read. The first reference creates it empty, and its own row
// fills it in later. Without such a row it stays empty.
template <class Row>
struct Definition : Row {
  bool IsAssigned = false;  // true once its own row has been read

  void Assign(const Row& row) {
    static_cast<Row&>(*this) = row;
    IsAssigned = true;
  }
};

struct ResourceNames {
  std::string Cast, Hit, Hold;
};

// Asset names for the visuals of an attack, skill or effect.
struct AttackVisuals {
  std::string ResourceID;
  ResourceNames CasterEffects, TargetEffects;
  std::string Projectile;
  ProjectileTargetingEnum ProjectileTargeting = ProjectileTargetingEnum::FromSender;
  bool IsAssigned = false;
};

struct PlayerAttackAnimation : Definition<PlayerAttackAnimationsRow> {};

struct PlayerAttack : Definition<PlayerAttacksRow> {
  const PlayerAttackAnimation* Animation = nullptr;
  const AttackVisuals* Visuals = nullptr;  // may be null
};

struct MonsterAttack : Definition<MonsterAttacksRow> {};

}  // namespace config
