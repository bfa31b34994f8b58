#include "game/config/AttackRows.h"

#include "game/config/AttackDefinitions.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/StuffTables.h"

namespace config {

namespace {

void CheckArea(AreaTypeEnum type) {
  if (type >= AreaTypeEnum::Dot && type <= AreaTypeEnum::Trapezium) return;
  const std::string_view name = engine::NameOf(type);
  throw std::invalid_argument(
      fmt::format("Unsupported area type {}", name.empty() ? std::to_string(static_cast<int>(type)) : name));
}

template <class Section>
void ReadEffectGroup(StuffTables& stuff, Section& section, const PlayerSkillEffectGroupsMap& row) {
  PlayerSkillEffectGroup& group = section.SkillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.Assign(row);
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

template <class Section>
void ReadEffect(Section& section, const PlayerSkillEffectsMap& row) {
  PlayerSkillEffectGroup& group = section.SkillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.Effects.GetOrCreate(row.SkillGroupID).Levels[row.SkillLevel].Assign(row);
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
  CheckArea(row.AreaType);
  stuff.MonsterAttacks.AutoAttacks.GetOrCreate(row.Id).Assign(row);
}

void ReadMonsterSkillGroup(StuffTables& stuff, const MonsterSkillGroupsMap& row) {
  MonsterSkillGroup& group = stuff.MonsterAttacks.SkillGroups.GetOrCreate(row.Id);
  group.Assign(row);
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

void ReadMonsterSkill(StuffTables& stuff, const MonsterSkillsMap& row) {
  CheckArea(row.AreaType);
  stuff.MonsterAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Levels[row.Level].Assign(row);
}

// Heroes

void ReadAnimation(StuffTables& stuff, const PlayerAttackAnimationsMap& row) {
  stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID).Assign(row);
}

void ReadResource(StuffTables& stuff, const PlayerAttackResourcesMap& row) {
  const auto targeting = engine::TryParse<ProjectileTargetingEnum>(row.ProjectileType);
  stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID) = {
      .ResourceID = row.ResourceID,
      .CasterEffects = {row.Cast, row.Hit, row.Hold},
      .TargetEffects = {"", row.Target_Hit, row.Target_Hold},
      .Projectile = row.Projectile,
      .ProjectileTargeting = targeting.value_or(ProjectileTargetingEnum::NotAssigned),
      .IsAssigned = true,
  };
}

void ReadPlayerAttack(StuffTables& stuff, PlayerAttacksMap row) {
  CheckArea(row.AreaType);
  row.Reach() = std::max(row.Reach(), minHeroReach);

  PlayerAttack& attack = stuff.PlayerAttacks.AutoAttacks.GetOrCreate(row.AttackID);
  attack.Assign(row);
  attack.Animation = &stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  attack.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

void ReadPlayerSkillGroup(StuffTables& stuff, const PlayerSkillGroupsMap& row) {
  PlayerSkillGroup& group = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID);
  group.Assign(row);
  group.Animation = &stuff.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  group.Resource = &stuff.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

void ReadSkillInfo(StuffTables& stuff, const PlayerSkillInfoMap& row) {
  stuff.PlayerAttacks.SkillInfos.push_back(row);
}

void ReadSkillLeveling(StuffTables& stuff, const PlayerSkillLevelingMap& row) {
  PlayerSkill& skill = stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Levels[row.Level];
  skill.UnlockLevel = row.UnlockLevel;
  skill.UnlockPrice = row.UnlockPrice;
}

void ReadPlayerSkill(StuffTables& stuff, const PlayerSkillsMap& row) {
  CheckArea(row.AreaType);
  stuff.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Levels[row.SkillLevel].Assign(row);
}

}  // namespace config
