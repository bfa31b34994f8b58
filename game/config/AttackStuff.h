#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/SkillDefinitions.h"

namespace config {

// The attacks and skills of a kind of creature, by their ids.
template <class Attack, class SkillGroup>
struct CreatureAttackStuff {
  static constexpr std::array skillTypes{DamageType::Air, DamageType::Earth, DamageType::Fire, DamageType::Water};

  engine::OrderedMap<std::string, Attack> AutoAttacks;
  engine::OrderedMap<std::string, SkillGroup> SkillGroups;
  engine::OrderedMap<std::string, PlayerSkillEffectGroup> SkillEffectGroups;
};

struct PlayerAttacksStuff : CreatureAttackStuff<PlayerAttack, PlayerSkillGroup> {
  engine::OrderedMap<std::string, PlayerAttackAnimation> Animations;
  engine::OrderedMap<std::string, PlayerAttackResource> Resources;  // those of monsters too
  std::vector<PlayerSkillInfo> SkillInfos;
};

struct MonsterAttacksStuff : CreatureAttackStuff<MonsterAttack, MonsterSkillGroup> {};

}  // namespace config
