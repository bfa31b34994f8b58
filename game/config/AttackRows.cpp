/*
 * Stores table rows as linked definitions, one function per kind of row. Each row is filed under
 * its ID, and references to animations and visuals become pointers to entries that may still be
 * empty. The rows of those entries fill them in place later, so tables can be read in any order,
 * but the entries must not move in memory while others point to them. Rows with an area are
 * checked before anything is stored.
 */
#include "game/config/AttackRows.h"

#include "game/config/AttackDefinitions.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"

namespace config {

namespace {

// Relies on Dot and Trapezium being the lowest and highest valid values of the enum; a new shape
// outside them would be rejected here.
void CheckArea(AreaTypeEnum type) {
  if (type >= AreaTypeEnum::Dot && type <= AreaTypeEnum::Trapezium) return;
  const std::string_view name = engine::NameOf(type);
  throw std::invalid_argument(
      fmt::format("Unsupported area type {}", name.empty() ? std::to_string(static_cast<int>(type)) : name));
}

template <class Section>
void ReadEffectGroup(Tables& tables, Section& section, const PlayerSkillEffectGroupsRow& row) {
  PlayerSkillEffectGroup& group = section.skillEffectGroups.GetOrCreate(row.EffectGroupID);
  group.Assign(row);
  // Visuals are shared: monster groups also point into the resources kept with the player attacks.
  group.visuals = &tables.playerAttacks.resources.GetOrCreate(row.ResourceID);
}

template <class Section>
void ReadEffect(Section& section, const PlayerSkillEffectsRow& row) {
  PlayerSkillEffectGroup& group = section.skillEffectGroups.GetOrCreate(row.EffectGroupID);
  // An effect is found by effect group, then skill group, then level. The effect group may not
  // have had its own row yet.
  group.effects.GetOrCreate(row.SkillGroupID).levels[row.SkillLevel].Assign(row);
}

}  // namespace

// Heroes and monsters each keep their own copy of every group, because their effect rows are filed
// separately and look for the group in their own section.
void ReadEffectGroups(Tables& tables, const PlayerSkillEffectGroupsRow& row) {
  ReadEffectGroup(tables, tables.playerAttacks, row);
  ReadEffectGroup(tables, tables.monsterAttacks, row);
}

void ReadMonsterEffect(Tables& tables, const PlayerSkillEffectsRow& row) {
  ReadEffect(tables.monsterAttacks, row);
}

void ReadPlayerEffect(Tables& tables, const PlayerSkillEffectsRow& row) {
  ReadEffect(tables.playerAttacks, row);
}

// Monsters

void ReadMonsterAttack(Tables& tables, const MonsterAttacksRow& row) {
  CheckArea(row.AreaType);
  tables.monsterAttacks.autoAttacks.GetOrCreate(row.Id).Assign(row);
}

void ReadMonsterSkillGroup(Tables& tables, const MonsterSkillGroupsRow& row) {
  MonsterSkillGroup& group = tables.monsterAttacks.skillGroups.GetOrCreate(row.Id);
  group.Assign(row);
  group.visuals = &tables.playerAttacks.resources.GetOrCreate(row.ResourceID);
}

void ReadMonsterSkill(Tables& tables, const MonsterSkillsRow& row) {
  CheckArea(row.AreaType);
  tables.monsterAttacks.skillGroups.GetOrCreate(row.SkillGroupID).levels[row.Level].Assign(row);
}

// Heroes

void ReadAnimation(Tables& tables, const PlayerAttackAnimationsRow& row) {
  tables.playerAttacks.animations.GetOrCreate(row.AnimationID).Assign(row);
}

void ReadResource(Tables& tables, const PlayerAttackResourcesRow& row) {
  const auto targeting = engine::TryParse<ProjectileTargetingEnum>(row.ProjectileType);
  // This replaces the whole entry but keeps its address, so pointers taken earlier see the new
  // data. Text that can't be parsed gives NotAssigned, while an entry without a row keeps the
  // default FromSender. Targets have no cast effect, hence the empty name.
  tables.playerAttacks.resources.GetOrCreate(row.ResourceID) = {
      .resourceID = row.ResourceID,
      .casterEffects = {row.Cast, row.Hit, row.Hold},
      .targetEffects = {"", row.Target_Hit, row.Target_Hold},
      .projectile = row.Projectile,
      .projectileTargeting = targeting.value_or(ProjectileTargetingEnum::NotAssigned),
      .isAssigned = true,
  };
}

void ReadPlayerAttack(Tables& tables, PlayerAttacksRow row) {
  CheckArea(row.AreaType);
  // Raises a shorter reach to the minimum before the row is stored. The row is taken by value, so
  // the caller's copy stays as it was.
  row.Reach() = std::max(row.Reach(), minHeroReach);

  PlayerAttack& attack = tables.playerAttacks.autoAttacks.GetOrCreate(row.AttackID);
  attack.Assign(row);
  attack.animation = &tables.playerAttacks.animations.GetOrCreate(row.AnimationID);
  attack.visuals = &tables.playerAttacks.resources.GetOrCreate(row.ResourceID);
}

void ReadPlayerSkillGroup(Tables& tables, const PlayerSkillGroupsRow& row) {
  PlayerSkillGroup& group = tables.playerAttacks.skillGroups.GetOrCreate(row.SkillGroupID);
  group.Assign(row);
  group.animation = &tables.playerAttacks.animations.GetOrCreate(row.AnimationID);
  group.visuals = &tables.playerAttacks.resources.GetOrCreate(row.ResourceID);
}

void ReadSkillInfo(Tables& tables, const PlayerSkillInfoRow& row) {
  // Unlike rows filed by ID, a repeated one is added again instead of replacing the first.
  tables.playerAttacks.skillInfos.push_back(row);
}

void ReadSkillLeveling(Tables& tables, const PlayerSkillLevelingRow& row) {
  // This is the same entry that ReadPlayerSkill fills, found by group and level. Only the two
  // unlock fields are set here.
  PlayerSkill& skill = tables.playerAttacks.skillGroups.GetOrCreate(row.SkillGroupID).levels[row.Level];
  skill.unlockLevel = row.UnlockLevel;
  skill.unlockPrice = row.UnlockPrice;
}

void ReadPlayerSkill(Tables& tables, const PlayerSkillsRow& row) {
  CheckArea(row.AreaType);
  tables.playerAttacks.skillGroups.GetOrCreate(row.SkillGroupID).levels[row.SkillLevel].Assign(row);
}

}  // namespace config
