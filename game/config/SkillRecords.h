#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/DamageType.h"
#include "game/config/PlayerClass.h"
#include "game/config/SkillClass.h"

namespace config {

// All basic attacks of heroes reach at least this far. Heroes rely on it when they choose their distance from a boss.
constexpr float minHeroReach = 2;

// A basic attack of a hero.
struct PlayerAttacksRow {
  float& Reach() { return Range > 0 ? Range : AreaParam0; }  // raised to `minHeroReach` when the game reads the table

  std::string AttackID;
  config::PlayerClass PlayerClass{};
  config::DamageType DamageType{};
  bool Interuptable = false, Targetable = false;
  float Range = 0;
  AreaTypeEnum AreaType{};
  float AreaParam0 = 0, AreaParam1 = 0, AreaParam2 = 0, AttackSpeed = 0;
  std::string AnimationID, ResourceID;
  MEMBERS(AttackID, PlayerClass, DamageType, Interuptable, Targetable, Range, AreaType, AreaParam0, AreaParam1,
          AreaParam2, AttackSpeed, AnimationID, ResourceID)
};

struct PlayerAttackAnimationsRow {
  std::string AnimationID;
  config::PlayerClass PlayerClass{};
  float ControlTime = 0, Time = 0;  // seconds until the hit, and seconds in total
  int Threshold = 0;                // see combat::Attack::animationType
  ComboType Type{};
  ComboPose StartPose{}, EndPose{};
  bool IsAlternative = false;  // plays the weapon's alternative sound
  float Knockback = 0;
  MEMBERS(AnimationID, PlayerClass, ControlTime, Time, Threshold, Type, StartPose, EndPose, IsAlternative, Knockback)
};

// The visuals of an attack or skill, for heroes and monsters.
struct PlayerAttackResourcesRow {
  std::string ResourceID, Cast, Hit, Hold, Target_Hit, Target_Hold, Projectile, ProjectileType;
  MEMBERS(ResourceID, Cast, Hit, Hold, Target_Hit, Target_Hold, Projectile, ProjectileType)
};

// A hero's skill. The stats of its levels are in PlayerSkillsRow.
struct PlayerSkillGroupsRow {
  std::string SkillGroupID;
  config::PlayerClass PlayerClass{};
  config::DamageType DamageType{};
  SkillClassEnum SkillClass{};
  bool Interuptable = false, Targetable = false;
  int UnlockLevel = 0, UnlockPrice = 0;
  std::string LocaleID, UIID, SfxID, AnimationID, ResourceID;  // UIID names the icon
  MEMBERS(SkillGroupID, PlayerClass, DamageType, SkillClass, Interuptable, Targetable, UnlockLevel, UnlockPrice,
          LocaleID, UIID, SfxID, AnimationID, ResourceID)
};

struct PlayerSkillsRow {
  std::string SkillGroupID;
  int SkillLevel = 0;
  float DamageAmount = 0, CastSpeed = 0, Cooldown = 0, Duration = 0, Range = 0;
  AreaTypeEnum AreaType{};
  float AreaParam0 = 0, AreaParam1 = 0, AreaParam2 = 0, SpreadingRange = 0;
  int SpreadingCount = 0, SpreadingLength = 0;
  MEMBERS(SkillGroupID, SkillLevel, DamageAmount, CastSpeed, Cooldown, Duration, Range, AreaType, AreaParam0,
          AreaParam1, AreaParam2, SpreadingRange, SpreadingCount, SpreadingLength)
};

// The hero level and price required for a skill level.
struct PlayerSkillLevelingRow {
  std::string SkillGroupID;
  int Level = 0, UnlockLevel = 0, UnlockPrice = 0;
  MEMBERS(SkillGroupID, Level, UnlockLevel, UnlockPrice)
};

// A line in the description of a skill, such as "Damage: 120". Parameter names the number, here "DamageAmount".
struct PlayerSkillInfoRow {
  std::string SkillGroupID, EffectGroupID, LocaleID, Parameter;
  MEMBERS(SkillGroupID, EffectGroupID, LocaleID, Parameter)
};

// What a skill does to its targets or its caster besides damage: a buff, a curse, a stun.
struct PlayerSkillEffectGroupsRow {
  std::string EffectGroupID;
  SkillEffectType Type{};
  bool IsSelf = false;
  std::string LocaleID, UIID, SfxID, ResourceID;
  MEMBERS(EffectGroupID, Type, IsSelf, LocaleID, UIID, SfxID, ResourceID)
};

// The strength of an effect at one level of the skill that applies it.
struct PlayerSkillEffectsRow {
  std::string SkillGroupID, EffectGroupID;
  int SkillLevel = 0;
  float Chance = 0, Duration = 0, Amount = 0, Flat = 0;  // a buffed parameter becomes (value + Flat) × Amount
  MEMBERS(SkillGroupID, EffectGroupID, SkillLevel, Chance, Duration, Amount, Flat)
};

struct MonsterAttacksRow {
  std::string Id, MonsterId;
  config::DamageType DamageType{};
  SkillClassEnum SkillClass{};
  bool Interuptable = false, Targetable = false;
  float Time = 0, DamageDelay = 0, Range = 0;
  AreaTypeEnum AreaType{};
  float AreaParam0 = 0, AreaParam1 = 0, AreaParam2 = 0;
  MEMBERS(Id, MonsterId, DamageType, SkillClass, Interuptable, Targetable, Time, DamageDelay, Range, AreaType,
          AreaParam0, AreaParam1, AreaParam2)
};

struct MonsterSkillGroupsRow {
  std::string Id, MonsterId;
  config::DamageType DamageType{};
  SkillClassEnum SkillClass{};
  float Time = 0, DamageDelay = 0;
  bool Interuptable = false, Targetable = false;
  int Threshold = 0;  // see combat::Attack::animationType
  std::string ResourceID;
  bool IsBoss = false;
  float InitialCooldown = 0;  // seconds after the monster first notices the hero
  float LifeTreshhold = 0;    // not used by the game
  std::string SfxID;
  std::string Mark;  // colour of the mark on the floor that announces it, such as "E2281E"; empty if there is none
  MEMBERS(Id, MonsterId, DamageType, SkillClass, Time, DamageDelay, Interuptable, Targetable, Threshold, ResourceID,
          IsBoss, InitialCooldown, LifeTreshhold, SfxID, Mark)
};

struct MonsterSkillsRow {
  std::string SkillGroupID;
  int Level = 0;
  float DamageMultiplier = 0, CastSpeed = 0, Cooldown = 0, Duration = 0, Range = 0;
  AreaTypeEnum AreaType{};
  float AreaParam0 = 0, AreaParam1 = 0, AreaParam2 = 0;
  MEMBERS(SkillGroupID, Level, DamageMultiplier, CastSpeed, Cooldown, Duration, Range, AreaType, AreaParam0, AreaParam1,
          AreaParam2)
};

}  // namespace config
