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

// The attacks and skills of a kind of creature, by their ids.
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
  // What holds at a level of the skill. An effect id that is empty has none.
  const PlayerSkill& GetModelSkill(const PlayerSkillGroup& group, int skillLevel) const;
  const PlayerSkillEffectLevel* GetEffect(const std::string& skillID, const std::string& effectID,
                                          int skillLevel) const;

  // Of a class and element, in the order in which they unlock.
  std::vector<const PlayerSkillGroup*> GetSkill(PlayerClass playerClass, DamageType damageType) const;
  std::string GetStartingSkillID(PlayerClass playerClass) const;  // its first fire skill; empty if none is free
  std::vector<std::string> GetArenaOpponentSkillIDs(PlayerClass playerClass, int level, engine::Random& random) const;

  // What the next level of a skill asks of the hero.
  int GetSkillMaxLevel(const std::string& skillID) const;
  int GetSkillUpgradeLevel(const std::string& skillID, int skillLevel) const;
  int GetSkillUpgradePrice(const std::string& skillID, int skillLevel) const;

  std::vector<SkillFigure> GetSkillInfos(const std::string& skillID, int skillLevel) const;

  engine::OrderedMap<std::string, PlayerAttackAnimation> Animations;
  engine::OrderedMap<std::string, PlayerAttackResource> Resources;  // those of monsters too
  std::vector<PlayerSkillInfo> SkillInfos;

 private:
  const PlayerSkill& GetUpgradableSkill(const std::string& skillID, int skillLevel) const;
  SkillFigure GetSkillInfo(const PlayerSkillInfo& info, int skillLevel) const;
};

struct MonsterAttacksStuff : CreatureAttackStuff<MonsterAttack, MonsterSkillGroup> {
  static bool IsSkillAvailable(const MonsterSkillGroup& group, int monsterLevel);
  static const MonsterSkill& GetModelSkill(const MonsterSkillGroup& group, int monsterLevel);
  const PlayerSkillEffectLevel* GetEffect(const std::string& skillID, const std::string& effectID,
                                          int monsterLevel) const;
};

}  // namespace config
