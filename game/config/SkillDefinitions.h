#pragma once
#include <map>
#include <string>

#include "engine/core/OrderedMap.h"
#include "game/config/AttackDefinitions.h"

namespace config {

// How a hit jumps on to others near by.
struct SkillSpreading {
  float Range = 0;
  int Count = 0;   // targets of one jump
  int Length = 0;  // jumps
};

// The numbers of a hero's skill from one of its levels on.
struct PlayerSkill : Definition<PlayerSkillsMap> {
  int UnlockLevel = 0, UnlockPrice = 0;  // what raising the skill to this level asks of the hero

  SkillSpreading Spreading() const { return {SpreadingRange, SpreadingCount, SpreadingLength}; }
};

using MonsterSkill = Definition<MonsterSkillsMap>;  // they never spread

// A skill as the player knows it, apart from its level.
template <class Row, class Skill>
struct CreatureSkillGroup : Definition<Row> {
  const PlayerAttackResource* Resource = nullptr;  // may be none
  std::map<int, Skill> Skills;                     // a hero's by skill level, from 1; a monster's by its own level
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

// Such a line at one level of the skill.
struct SkillFigure {
  std::string LocaleID;
  float Value = 0;
  bool IsTime = false;    // seconds
  bool IsDamage = false;  // which the hero's ability power raises
};

using PlayerSkillEffectLevel = Definition<PlayerSkillEffectsMap>;

// The effect as one skill brings it.
struct PlayerSkillEffect {
  std::map<int, PlayerSkillEffectLevel> Levels;  // by skill level
};

// Something a skill does beside its damage: a buff, a stun, a push.
struct PlayerSkillEffectGroup : Definition<PlayerSkillEffectGroupsMap> {
  engine::OrderedMap<std::string, PlayerSkillEffect> Effects;  // by the skill that brings it
  const PlayerAttackResource* Resource = nullptr;
};

// The number that a PlayerSkillInfo names; throws std::out_of_range for a name that is none.
float SkillValue(const PlayerSkill& skill, const std::string& parameter);
float EffectValue(const PlayerSkillEffectLevel& effect, const std::string& parameter);

}  // namespace config
