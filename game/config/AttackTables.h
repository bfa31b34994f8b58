#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/DamageType.h"
#include "game/config/PlayerClass.h"

namespace engine {
class Random;
}

namespace config {

struct MonsterAttack;
struct MonsterSkill;
struct MonsterSkillGroup;
struct PlayerAttack;
struct PlayerAttackAnimation;
struct AttackVisuals;
struct PlayerSkill;
struct PlayerSkillEffectGroup;
struct PlayerSkillEffectLevel;
struct PlayerSkillGroup;
struct PlayerSkillInfoRow;
struct SkillStat;

// The attacks and skills of heroes, or those of monsters. This is how their tables hang together, with an example:
//
//   autoAttacks         "sword"        what a creature does between its skills
//   SkillGroups         "fireball"     a skill, with everything that doesn't depend on its level
//     .Levels           1: 100 damage, 3: 150 damage    its stats from levels 1 and 3 on
//   skillEffectGroups   "burning"      an effect, which is something that skills do besides damage
//     .Effects          "fireball"     the effect as applied by this skill
//       .Levels         1: for 2 seconds, 4: for 3 seconds
//
// The functions take the ids of a group ("fireball", "burning") as `skillID` and `effectID`. The level is that of the
// skill for heroes, and that of the monster for monsters.
template <class Attack, class SkillGroup>
struct AttackTables {
  static constexpr std::array skillTypes{DamageType::Air, DamageType::Earth, DamageType::Fire, DamageType::Water};

  const Attack& GetAttack(const std::string& attackID) const;
  const SkillGroup& GetSkillGroup(const std::string& skillID) const;
  std::vector<std::string> GetSkillEffectIDs(const std::string& skillID) const;  // the effects that the skill applies

  engine::OrderedMap<std::string, Attack> autoAttacks;
  engine::OrderedMap<std::string, SkillGroup> skillGroups;
  engine::OrderedMap<std::string, PlayerSkillEffectGroup> skillEffectGroups;
};

extern template struct AttackTables<PlayerAttack, PlayerSkillGroup>;
extern template struct AttackTables<MonsterAttack, MonsterSkillGroup>;

struct PlayerAttackTables : AttackTables<PlayerAttack, PlayerSkillGroup> {
  const PlayerSkill& GetSkillStats(const PlayerSkillGroup& skill, int skillLevel) const;
  // Null if the id is empty, or if no skill applies the effect.
  const PlayerSkillEffectLevel* GetEffectStats(const std::string& skillID, const std::string& effectID,
                                               int skillLevel) const;

  // The skills of a class and element, in the order in which they unlock.
  std::vector<const PlayerSkillGroup*> GetSkills(PlayerClass playerClass, DamageType damageType) const;
  // The first fire skill that unlocks at level 1. Empty if there is none.
  std::string GetStartingSkillID(PlayerClass playerClass) const;
  std::vector<std::string> GetArenaOpponentSkillIDs(PlayerClass playerClass, int level, engine::Random& random) const;

  bool Heals(const std::string& skillID) const;

  int GetSkillMaxLevel(const std::string& skillID) const;
  // The hero level and the price that it takes to raise a skill from this level to the next. Throw if there is none.
  int GetSkillUpgradeLevel(const std::string& skillID, int skillLevel) const;
  int GetSkillUpgradePrice(const std::string& skillID, int skillLevel) const;

  std::vector<SkillStat> GetSkillInfos(const std::string& skillID, int skillLevel) const;  // the skill's description

  engine::OrderedMap<std::string, PlayerAttackAnimation> animations;
  engine::OrderedMap<std::string, AttackVisuals> resources;  // shared with monsters
  std::vector<PlayerSkillInfoRow> skillInfos;

 private:
  const PlayerSkill& GetNextLevel(const std::string& skillID, int skillLevel) const;
  SkillStat GetSkillInfo(const PlayerSkillInfoRow& info, int skillLevel) const;
};

struct MonsterAttackTables : AttackTables<MonsterAttack, MonsterSkillGroup> {
  static bool IsSkillAvailable(const MonsterSkillGroup& group, int monsterLevel);
  static const MonsterSkill& GetSkillStats(const MonsterSkillGroup& skill, int monsterLevel);
  const PlayerSkillEffectLevel* GetEffectStats(const std::string& skillID, const std::string& effectID,
                                               int monsterLevel) const;  // never null
};

}  // namespace config
