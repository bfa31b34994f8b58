#pragma once
#include <map>
#include <string>

#include "engine/core/OrderedMap.h"
#include "game/config/AttackDefinitions.h"

// Skills, as they are built from the rows of several tables:
//
//   PlayerSkillGroup            a skill, with everything that doesn't depend on its level
//     PlayerSkill               its stats from a certain level on
//   PlayerSkillEffectGroup      an effect, which is something that skills do besides damage, such as a stun
//     PlayerSkillEffect         the effect as applied by one of the skills
//       PlayerSkillEffectLevel  its stats from a certain level on
//
// All of them inherit the columns of their tables. For example, `PlayerSkill` has a `DamageAmount` from
// `PlayerSkillsRow`.
namespace config {

// How a skill hits several targets: each hit jumps on to others nearby. If `length` is 0, hits don't jump, and the
// skill is launched at `count` targets at once.
struct SkillSpreading {
  float range = 0;
  int count = 0;   // targets per jump
  int length = 0;  // number of jumps
};

struct PlayerSkill : Definition<PlayerSkillsRow> {
  int unlockLevel = 0, unlockPrice = 0;  // hero level and price for raising the skill to this level

  SkillSpreading Spreading() const { return {SpreadingRange, SpreadingCount, SpreadingLength}; }
};

struct MonsterSkill : Definition<MonsterSkillsRow> {};  // monster skills never spread

template <class Row, class Skill>
struct CreatureSkillGroup : Definition<Row> {
  const AttackVisuals* visuals = nullptr;  // may be null
  std::map<int, Skill> levels;  // the stats, by the level from which they apply: of the skill, or of the monster
};

struct PlayerSkillGroup : CreatureSkillGroup<PlayerSkillGroupsRow, PlayerSkill> {
  const std::string& GroupID() const { return SkillGroupID; }

  const PlayerAttackAnimation* animation = nullptr;
};

struct MonsterSkillGroup : CreatureSkillGroup<MonsterSkillGroupsRow, MonsterSkill> {
  const std::string& GroupID() const { return Id; }
};

// A line of a skill's description, such as "Damage: 120", with its value at one skill level.
struct SkillStat {
  std::string localeID;
  float value = 0;
  bool isTime = false;    // in seconds
  bool isDamage = false;  // raised by the hero's ability power
};

struct PlayerSkillEffectLevel : Definition<PlayerSkillEffectsRow> {};

struct PlayerSkillEffect {
  std::map<int, PlayerSkillEffectLevel> levels;  // by the level from which they apply
};

struct PlayerSkillEffectGroup : Definition<PlayerSkillEffectGroupsRow> {
  engine::OrderedMap<std::string, PlayerSkillEffect> effects;  // by id of the skill that applies it
  const AttackVisuals* visuals = nullptr;
};

// Return the value of the parameter that a `PlayerSkillInfoRow` names. Throw std::out_of_range for an unknown name.
float SkillValue(const PlayerSkill& skill, const std::string& parameter);
float EffectValue(const PlayerSkillEffectLevel& effect, const std::string& parameter);

}  // namespace config
