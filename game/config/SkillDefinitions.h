#pragma once
#include <map>
#include <string>

#include "engine/core/OrderedMap.h"
#include "game/config/AttackDefinitions.h"

namespace config {

// How a hit jumps on to other targets nearby.
struct SkillSpreading {
  float Range = 0;
  int Count = 0;   // targets per jump
  int Length = 0;  // number of jumps
};

// The stats of a hero's skill from one of its levels on.
struct PlayerSkill : Definition<PlayerSkillsMap> {
  int UnlockLevel = 0, UnlockPrice = 0;  // hero level and price for raising the skill to this level

  SkillSpreading Spreading() const { return {SpreadingRange, SpreadingCount, SpreadingLength}; }
};

using MonsterSkill = Definition<MonsterSkillsMap>;  // monster skills never spread

// The properties of a skill that don't depend on its level.
template <class Row, class Skill>
struct CreatureSkillGroup : Definition<Row> {
  const PlayerAttackResource* Resource = nullptr;  // may be null
  std::map<int, Skill> Skills;                     // by skill level, from 1, for heroes; by monster level for monsters
};

struct PlayerSkillGroup : CreatureSkillGroup<PlayerSkillGroupsMap, PlayerSkill> {
  const std::string& GroupID() const { return SkillGroupID; }

  const PlayerAttackAnimation* Animation = nullptr;
};

struct MonsterSkillGroup : CreatureSkillGroup<MonsterSkillGroupsMap, MonsterSkill> {
  const std::string& GroupID() const { return Id; }
};

// A line of a skill's description: Parameter names the number to show.
using PlayerSkillInfo = PlayerSkillInfoMap;

// A line of a skill's description, with its value at one skill level.
struct SkillStat {
  std::string LocaleID;
  float Value = 0;
  bool IsTime = false;    // in seconds
  bool IsDamage = false;  // raised by the hero's ability power
};

using PlayerSkillEffectLevel = Definition<PlayerSkillEffectsMap>;

// An effect as applied by one skill.
struct PlayerSkillEffect {
  std::map<int, PlayerSkillEffectLevel> Levels;  // by skill level
};

// Something a skill does besides damage: a buff, a stun, a knockback.
struct PlayerSkillEffectGroup : Definition<PlayerSkillEffectGroupsMap> {
  engine::OrderedMap<std::string, PlayerSkillEffect> Effects;  // by id of the skill that applies it
  const PlayerAttackResource* Resource = nullptr;
};

// Return the value that a PlayerSkillInfo names. Throw std::out_of_range for an unknown name.
float SkillValue(const PlayerSkill& skill, const std::string& parameter);
float EffectValue(const PlayerSkillEffectLevel& effect, const std::string& parameter);

}  // namespace config
