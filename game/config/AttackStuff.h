#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/SkillDefinitions.h"

namespace engine {
class Random;
}

namespace config {

// Attacks and skills of one kind of creature, by id.
template <class Attack, class SkillGroup>
struct CreatureAttackStuff {
  static constexpr std::array skillTypes{DamageType::Air, DamageType::Earth, DamageType::Fire, DamageType::Water};

  const Attack& GetModelAttack(const std::string& attackID) const;
  const SkillGroup& GetSkillGroup(const std::string& skillID) const;
  std::vector<std::string> GetSkillEffectIDs(const std::string& skillID) const;

  engine::OrderedMap<std::string, Attack> AutoAttacks;
  engine::OrderedMap<std::string, SkillGroup> SkillGroups;
  engine::OrderedMap<std::string, PlayerSkillEffectGroup> SkillEffectGroups;
};

extern template struct CreatureAttackStuff<PlayerAttack, PlayerSkillGroup>;
extern template struct CreatureAttackStuff<MonsterAttack, MonsterSkillGroup>;

struct PlayerAttacksStuff : CreatureAttackStuff<PlayerAttack, PlayerSkillGroup> {
  // The stats that apply at a skill level. GetEffect returns null for an empty id, or if no skill has the effect.
  const PlayerSkill& GetModelSkill(const PlayerSkillGroup& group, int skillLevel) const;
  const PlayerSkillEffectLevel* GetEffect(const std::string& skillID, const std::string& effectID,
                                          int skillLevel) const;

  // Skills of a class and element, in the order in which they unlock.
  std::vector<const PlayerSkillGroup*> GetSkill(PlayerClass playerClass, DamageType damageType) const;
  // The first fire skill that unlocks at level 1. Empty if there is none.
  std::string GetStartingSkillID(PlayerClass playerClass) const;
  std::vector<std::string> GetArenaOpponentSkillIDs(PlayerClass playerClass, int level, engine::Random& random) const;

  int GetSkillMaxLevel(const std::string& skillID) const;
  // The hero level and the price for raising a skill from this level to the next.
  int GetSkillUpgradeLevel(const std::string& skillID, int skillLevel) const;
  int GetSkillUpgradePrice(const std::string& skillID, int skillLevel) const;

  std::vector<SkillStat> GetSkillInfos(const std::string& skillID, int skillLevel) const;

  engine::OrderedMap<std::string, PlayerAttackAnimation> Animations;
  engine::OrderedMap<std::string, PlayerAttackResource> Resources;  // shared with monsters
  std::vector<PlayerSkillInfo> SkillInfos;

 private:
  const PlayerSkill& GetUpgradableSkill(const std::string& skillID, int skillLevel) const;
  SkillStat GetSkillInfo(const PlayerSkillInfo& info, int skillLevel) const;
};

struct MonsterAttacksStuff : CreatureAttackStuff<MonsterAttack, MonsterSkillGroup> {
  static bool IsSkillAvailable(const MonsterSkillGroup& group, int monsterLevel);
  static const MonsterSkill& GetModelSkill(const MonsterSkillGroup& group, int monsterLevel);
  const PlayerSkillEffectLevel* GetEffect(const std::string& skillID, const std::string& effectID,
                                          int monsterLevel) const;
};

}  // namespace config
