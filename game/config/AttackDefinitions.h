#pragma once
#include <string>

#include "game/config/SkillRecords.h"

// The building blocks of attacks: table rows and the definitions they refer to.
namespace config {

// A table row that other tables may refer to before it is read. The first reference creates it empty, and its own row
// fills it in later. Without such a row it stays empty.
template <class Row>
struct Definition : Row {
  bool isAssigned = false;  // true once its own row has been read

  void Assign(const Row& row) {
    static_cast<Row&>(*this) = row;
    isAssigned = true;
  }
};

struct ResourceNames {
  std::string cast, hit, hold;
};

// Asset names for the visuals of an attack, skill or effect.
struct AttackVisuals {
  std::string resourceID;
  ResourceNames casterEffects, targetEffects;
  std::string projectile;
  ProjectileTargetingEnum projectileTargeting = ProjectileTargetingEnum::FromSender;
  bool isAssigned = false;
};

struct PlayerAttackAnimation : Definition<PlayerAttackAnimationsRow> {};

struct PlayerAttack : Definition<PlayerAttacksRow> {
  const PlayerAttackAnimation* animation = nullptr;
  const AttackVisuals* visuals = nullptr;  // may be null
};

struct MonsterAttack : Definition<MonsterAttacksRow> {};

}  // namespace config
