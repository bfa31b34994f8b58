#include "game/config/AttackRows.h"

#include "game/config/AttackDefinitions.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"

namespace config {

namespace {

void CheckArea(AreaTypeEnum type) {
  if (type >= AreaTypeEnum::Dot && type <= AreaTypeEnum::Trapezium) return;
  const std::string_view name = engine::NameOf(type);
  throw std::invalid_argument(
      fmt::format("Unsupported area type {}", name.empty() ? std::to_string(static_cast<int>(type)) : name));
}

template <class Section>
void ReadEffectGroup(Tables& tables, Section& section, const PlayerSkillEffectGroupsRow& row) {
  PlayerSkillEffectGroup& group = section.SkillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.Assign(row);
  group.Visuals = &tables.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

template <class Section>
void ReadEffect(Section& section, const PlayerSkillEffectsRow& row) {
  PlayerSkillEffectGroup& group = section.SkillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.Effects.GetOrCreate(row.SkillGroupID).Levels[row.SkillLevel].Assign(row);
}

}  // namespace

void ReadEffectGroups(Tables& tables, const PlayerSkillEffectGroupsRow& row) {
  ReadEffectGroup(tables, tables.PlayerAttacks, row);
  ReadEffectGroup(tables, tables.MonsterAttacks, row);
}

void ReadMonsterEffect(Tables& tables, const PlayerSkillEffectsRow& row) {
  ReadEffect(tables.MonsterAttacks, row);
}

void ReadPlayerEffect(Tables& tables, const PlayerSkillEffectsRow& row) {
  ReadEffect(tables.PlayerAttacks, row);
}

// Monsters

void ReadMonsterAttack(Tables& tables, const MonsterAttacksRow& row) {
  CheckArea(row.AreaType);
  tables.MonsterAttacks.AutoAttacks.GetOrCreate(row.Id).Assign(row);
}

void ReadMonsterSkillGroup(Tables& tables, const MonsterSkillGroupsRow& row) {
  MonsterSkillGroup& group = tables.MonsterAttacks.SkillGroups.GetOrCreate(row.Id);
  group.Assign(row);
  group.Visuals = &tables.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

void ReadMonsterSkill(Tables& tables, const MonsterSkillsRow& row) {
  CheckArea(row.AreaType);
  tables.MonsterAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Levels[row.Level].Assign(row);
}

// Heroes

void ReadAnimation(Tables& tables, const PlayerAttackAnimationsRow& row) {
  tables.PlayerAttacks.Animations.GetOrCreate(row.AnimationID).Assign(row);
}

void ReadResource(Tables& tables, const PlayerAttackResourcesRow& row) {
  const auto targeting = engine::TryParse<ProjectileTargetingEnum>(row.ProjectileType);
  tables.PlayerAttacks.Resources.GetOrCreate(row.ResourceID) = {
      .ResourceID = row.ResourceID,
      .CasterEffects = {row.Cast, row.Hit, row.Hold},
      .TargetEffects = {"", row.Target_Hit, row.Target_Hold},
      .Projectile = row.Projectile,
      .ProjectileTargeting = targeting.value_or(ProjectileTargetingEnum::NotAssigned),
      .IsAssigned = true,
  };
}

void ReadPlayerAttack(Tables& tables, PlayerAttacksRow row) {
  CheckArea(row.AreaType);
  row.Reach() = std::max(row.Reach(), minHeroReach);

  PlayerAttack& attack = tables.PlayerAttacks.AutoAttacks.GetOrCreate(row.AttackID);
  attack.Assign(row);
  attack.Animation = &tables.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  attack.Visuals = &tables.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

void ReadPlayerSkillGroup(Tables& tables, const PlayerSkillGroupsRow& row) {
  PlayerSkillGroup& group = tables.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID);
  group.Assign(row);
  group.Animation = &tables.PlayerAttacks.Animations.GetOrCreate(row.AnimationID);
  group.Visuals = &tables.PlayerAttacks.Resources.GetOrCreate(row.ResourceID);
}

void ReadSkillInfo(Tables& tables, const PlayerSkillInfoRow& row) {
  tables.PlayerAttacks.SkillInfos.push_back(row);
}

void ReadSkillLeveling(Tables& tables, const PlayerSkillLevelingRow& row) {
  PlayerSkill& skill = tables.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Levels[row.Level];
  skill.UnlockLevel = row.UnlockLevel;
  skill.UnlockPrice = row.UnlockPrice;
}

void ReadPlayerSkill(Tables& tables, const PlayerSkillsRow& row) {
  CheckArea(row.AreaType);
  tables.PlayerAttacks.SkillGroups.GetOrCreate(row.SkillGroupID).Levels[row.SkillLevel].Assign(row);
}

}  // namespace config
