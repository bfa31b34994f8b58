#pragma once
#include <map>
#include <memory>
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

// The numbers of a skill from one of its levels on.
struct CreatureSkill : AreaPlaceable {
  int SkillLevel = 0;
  float CastSpeed = 0, Cooldown = 0, Duration = 0;
  SkillSpreading Spreading;  // monsters' skills never spread
  bool IsAssigned = false;   // only such levels count
};

struct PlayerSkill : CreatureSkill {
  PlayerSkill() { SkillLevel = 1; }

  float DamageAmount = 0;
  int UnlockLevel = 0, UnlockPrice = 0;  // what raising the skill to this level asks of the hero
};

struct MonsterSkill : CreatureSkill {
  float DamageMultiplier = 0;
};

// A skill as the player knows it, apart from its level.
struct CreatureSkillGroup {
  std::string GroupID;
  config::DamageType DamageType{};
  SkillClassEnum SkillClass{};
  bool Interuptable = false, Targetable = false;
  const PlayerAttackAnimation* Animation = nullptr;
  const PlayerAttackResource* Resource = nullptr;  // may be none
  std::string SfxID;
  bool IsAssigned = false;
};

struct PlayerSkillGroup : CreatureSkillGroup {
  config::PlayerClass PlayerClass{};
  int UnlockLevel = 0, UnlockPrice = 0;
  std::map<int, PlayerSkill> Skills;  // by skill level, from 1
  std::string LocaleID, UIID;
};

struct MonsterSkillGroup : CreatureSkillGroup {
  std::string MonsterId;
  bool IsBoss = false;
  float InitialCooldown = 0, LifeThreshold = 0;
  std::map<int, MonsterSkill> Skills;  // by the monster's level
  std::unique_ptr<PlayerAttackAnimation> OwnAnimation;
};

// A line of a skill's description: Parameter names the number to show.
struct PlayerSkillInfo {
  std::string SkillGroupID, EffectGroupID, LocaleID, Parameter;
};

// Such a line at one level of the skill.
struct SkillFigure {
  std::string LocaleID;
  float Value = 0;
  bool IsTime = false;    // seconds
  bool IsDamage = false;  // which the hero's ability power raises
};

struct PlayerSkillEffectLevel {
  std::string EffectGroupID, SkillGroupID;
  int SkillLevel = 0;
  float Chance = 0, Duration = 0, Amount = 0, Flat = 0;
  bool IsAssigned = false;
};

// The effect as one skill brings it.
struct PlayerSkillEffect {
  std::string SkillGroupID;
  std::map<int, PlayerSkillEffectLevel> Levels;  // by skill level
  bool IsAssigned = false;
};

// Something a skill does beside its damage: a buff, a stun, a push.
struct PlayerSkillEffectGroup {
  std::string EffectGroupID;
  SkillEffectType Type{};
  bool IsSelf = false;                                         // the caster gets it
  engine::OrderedMap<std::string, PlayerSkillEffect> Effects;  // by the skill that brings it
  std::string LocaleID, UIID, SfxID;
  const PlayerAttackResource* Resource = nullptr;
  bool IsAssigned = false;
};

// The number that a PlayerSkillInfo names; throws std::out_of_range for a name that is none.
float SkillValue(const PlayerSkill& skill, const std::string& parameter);
float EffectValue(const PlayerSkillEffectLevel& effect, const std::string& parameter);

}  // namespace config
