#pragma once
#include <string>

#include "game/config/SkillRecords.h"

// What attacks are built from: the rows of the tables, and what these refer to.
namespace config {

// A definition exists as soon as another table names it, and its own row fills it later. One that has no row stays
// empty.
template <class Row>
struct Definition : Row {
  bool IsAssigned = false;  // it has its row

  void Take(const Row& row) {
    static_cast<Row&>(*this) = row;
    IsAssigned = true;
  }
};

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

using PlayerAttackAnimation = Definition<PlayerAttackAnimationsMap>;

struct PlayerAttack : Definition<PlayerAttacksMap> {
  const PlayerAttackAnimation* Animation = nullptr;
  const PlayerAttackResource* Resource = nullptr;  // may be none
};

using MonsterAttack = Definition<MonsterAttacksMap>;

}  // namespace config
