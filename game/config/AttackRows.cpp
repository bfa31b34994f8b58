#include "game/config/AttackRows.h"

#include "game/config/StuffTables.h"

namespace config {

namespace {

template <class Section>
void ReadEffectGroup(StuffTables& stuff, Section& section, const PlayerSkillEffectGroupsMap& row) {
  PlayerSkillEffectGroup& group = section.SkillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.EffectGroupID = row.EffectGroupID;
  group.Type = row.Type;
  group.IsSelf = row.IsSelf;
  group.LocaleID = row.LocaleID;
  group.UIID = row.UIID;
  group.SfxID = row.SfxID;
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  group.IsAssigned = true;
}

template <class Section>
void ReadEffect(Section& section, const PlayerSkillEffectsMap& row) {
  PlayerSkillEffect& effect =
      section.SkillEffectGroups.GetOrCreate(row.EffectGroupID).Effects.GetOrCreate(row.SkillGroupID);
  effect.SkillGroupID = row.SkillGroupID;
  effect.IsAssigned = true;
  effect.Levels[row.SkillLevel] = {
      .EffectGroupID = row.EffectGroupID,
      .SkillGroupID = row.SkillGroupID,
      .SkillLevel = row.SkillLevel,
      .Chance = row.Chance,
      .Duration = row.Duration,
      .Amount = row.Amount,
      .Flat = row.Flat,
      .IsAssigned = true,
  };
}

template <class Definition, class Row>
void GiveAnimation(Definition& definition, const Row& row, int threshold) {
  definition.OwnAnimation = std::make_unique<PlayerAttackAnimation>();
  definition.OwnAnimation->ControlTime = row.DamageDelay;
  definition.OwnAnimation->Time = row.Time;
  definition.OwnAnimation->Threshold = threshold;
  definition.OwnAnimation->IsAssigned = true;
  definition.Animation = definition.OwnAnimation.get();
}

// What the levels of heroes' and monsters' skills have in common.
template <class Row>
void ReadSkill(CreatureSkill& skill, const Row& row) {
  skill.CastSpeed = row.CastSpeed;
  skill.Cooldown = row.Cooldown;
  skill.Duration = row.Duration;
  skill.Range = row.Range;
  skill.Area = AreaShape(row.AreaType, {row.AreaParam0, row.AreaParam1, row.AreaParam2});
  skill.IsAssigned = true;
}

ProjectileTargetingEnum GetTargeting(const std::string& text) {
  return engine::TryParse<ProjectileTargetingEnum>(text).value_or(ProjectileTargetingEnum::NotAssigned);
}

}  // namespace

void ReadEffectGroups(StuffTables& stuff, const PlayerSkillEffectGroupsMap& row) {
  ReadEffectGroup(stuff, stuff.PlayerAttacks, row);
  ReadEffectGroup(stuff, stuff.MonsterAttacks, row);
}

void ReadMonsterEffect(StuffTables& stuff, const PlayerSkillEffectsMap& row) {
  ReadEffect(stuff.MonsterAttacks, row);
}

void ReadPlayerEffect(StuffTables& stuff, const PlayerSkillEffectsMap& row) {
  ReadEffect(stuff.PlayerAttacks, row);
}

// Monsters

void ReadMonsterAttack(StuffTables& stuff, const MonsterAttacksMap& row) {
  MonsterAttack& attack = stuff.MonsterAttacks.AutoAttacks.GetOrCreate(row.Id);
  attack.AttackID = row.Id;
  attack.MonsterId = row.MonsterId;
  attack.DamageType = row.DamageType;
  attack.Interuptable = row.Interuptable;
  attack.Targetable = row.Targetable;
  GiveAnimation(attack, row, 0);
  attack.Range = row.Range;
  attack.Area = AreaShape(row.AreaType, {row.AreaParam0, row.AreaParam1, row.AreaParam2});
  attack.IsAssigned = true;
}

void ReadMonsterSkillGroup(StuffTables& stuff, const MonsterSkillGroupsMap& row) {
  MonsterSkillGroup& group = stuff.MonsterAttacks.SkillGroups.GetOrCreate(row.Id);
  group.GroupID = row.Id;
  group.MonsterId = row.MonsterId;
  group.DamageType = row.DamageType;
  group.SkillClass = row.SkillClass;
  group.Interuptable = row.Interuptable;
  group.Targetable = row.Targetable;
  group.IsBoss = row.IsBoss;
  group.InitialCooldown = row.InitialCooldown;
  group.LifeThreshold = row.LifeTreshhold;
  GiveAnimation(group, row, row.Threshold);
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  group.SfxID = row.SfxID;
  group.IsAssigned = true;
}

void ReadMonsterSkill(StuffTables& stuff, const MonsterSkillsMap& row) {
  MonsterSkill& skill = stuff.MonsterAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Skills[row.Level];
  skill.SkillLevel = row.Level;
  skill.DamageMultiplier = row.DamageMultiplier;
  ReadSkill(skill, row);
}

// Heroes

void ReadAnimation(StuffTables& stuff, const PlayerAttackAnimationsMap& row) {
  stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID) = {
      .AnimationID = row.AnimationID,
      .PlayerClass = row.PlayerClass,
      .ControlTime = row.ControlTime,
      .Time = row.Time,
      .Threshold = row.Threshold,
      .Type = row.Type,
      .StartPose = row.StartPose,
      .EndPose = row.EndPose,
      .IsAlternative = row.IsAlternative,
      .Knockback = row.Knockback,
      .IsAssigned = true,
  };
}

void ReadResource(StuffTables& stuff, const PlayerAttackResourcesMap& row) {
  stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID) = {
      .ResourceID = row.ResourceID,
      .CasterEffects = {row.Cast, row.Hit, row.Hold},
      .TargetEffects = {"", row.Target_Hit, row.Target_Hold},
      .Projectile = row.Projectile,
      .ProjectileTargeting = GetTargeting(row.ProjectileType),
      .IsAssigned = true,
  };
}

void ReadPlayerAttack(StuffTables& stuff, const PlayerAttacksMap& row) {
  // Heroes always reach 2 far: the blow's flight, or else the size of its area.
  const float range = row.Range > 0 ? std::max(row.Range, 2.0f) : row.Range;
  const float size = row.Range > 0 ? row.AreaParam0 : std::max(row.AreaParam0, 2.0f);

  PlayerAttack& attack = stuff.PlayerAttacks.AutoAttacks.GetOrCreate(row.AttackID);
  attack.AttackID = row.AttackID;
  attack.PlayerClass = row.PlayerClass;
  attack.DamageType = row.DamageType;
  attack.Interuptable = row.Interuptable;
  attack.Targetable = row.Targetable;
  attack.Range = range;
  attack.Area = AreaShape(row.AreaType, {size, row.AreaParam1, row.AreaParam2});
  attack.AttackSpeed = row.AttackSpeed;
  attack.Animation = &stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  attack.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  attack.IsAssigned = true;
}

void ReadPlayerSkillGroup(StuffTables& stuff, const PlayerSkillGroupsMap& row) {
  PlayerSkillGroup& group = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID);
  group.GroupID = row.SkillGroupID;
  group.PlayerClass = row.PlayerClass;
  group.DamageType = row.DamageType;
  group.SkillClass = row.SkillClass;
  group.Interuptable = row.Interuptable;
  group.Targetable = row.Targetable;
  group.UnlockLevel = row.UnlockLevel;
  group.UnlockPrice = row.UnlockPrice;
  group.LocaleID = row.LocaleID;
  group.UIID = row.UIID;
  group.SfxID = row.SfxID;
  group.Animation = &stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
  group.IsAssigned = true;
}

void ReadSkillInfo(StuffTables& stuff, const PlayerSkillInfoMap& row) {
  stuff.PlayerAttacks.SkillInfos.push_back({row.SkillGroupID, row.EffectGroupID, row.LocaleID, row.Parameter});
}

void ReadSkillLeveling(StuffTables& stuff, const PlayerSkillLevelingMap& row) {
  PlayerSkill& skill = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Skills[row.Level];
  skill.UnlockLevel = row.UnlockLevel;
  skill.UnlockPrice = row.UnlockPrice;
}

void ReadPlayerSkill(StuffTables& stuff, const PlayerSkillsMap& row) {
  PlayerSkill& skill = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Skills[row.SkillLevel];
  skill.SkillLevel = row.SkillLevel;
  skill.DamageAmount = row.DamageAmount;
  skill.Spreading = {row.SpreadingRange, row.SpreadingCount, row.SpreadingLength};
  ReadSkill(skill, row);
}

}  // namespace config
