/*
 * Looks up the rows for an attack or skill and passes them to AttackBuilder, which turns them into
 * objects. A basic attack needs one row. A skill needs its group, the stats for a level and its
 * side effects, which EffectsOf collects first. The methods that return lists go through the rows
 * of a class or a monster and build one object for each that applies.
 */
#include "game/combat/factories/AttackFactory.h"

#include "game/combat/factories/AttackBuilder.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"

namespace combat {

namespace {

// The side effects of a skill, at the level of the skill or of the monster.
template <class Section>
SideEffects EffectsOf(const std::string& skillID, int level, const Section& tables) {
  // Its elements hold references to table rows, which is enough because BuildEffects copies the
  // numbers and texts into new effects before this list is gone.
  std::vector<EffectAtLevel> effects;
  for (const std::string& effectID : tables.GetSkillEffectIDs(skillID)) {
    effects.push_back({tables.skillEffectGroups.At(effectID), *tables.GetEffectStats(skillID, effectID, level)});
  }
  return BuildEffects(effects);
}

}  // namespace

AttackFactory::Attacks AttackFactory::GetHeroAutoAttacks(config::PlayerClass playerClass) const {
  Attacks attacks;
  for (const auto& [id, attack] : tables.playerAttacks.autoAttacks) {
    if (attack.PlayerClass == playerClass) attacks.push_back(GetAttack(id));
  }
  return attacks;
}

AttackFactory::Attacks AttackFactory::GetMonsterAutoAttacks(const std::string& monsterId) const {
  Attacks attacks;
  for (const config::MonsterAttack* definition : tables.monsters.At(monsterId).attacks) {
    attacks.push_back(BuildAttack(*definition));
  }
  return attacks;
}

AttackFactory::Skills AttackFactory::GetMonsterActiveSkills(const std::string& monsterId, int monsterLevel) const {
  Skills skills;
  for (const config::MonsterSkillGroup* group : tables.monsters.At(monsterId).skills) {
    // Leaves out skills that aren't available at this level, so the list can be shorter than the
    // monster's row, or empty.
    if (!config::MonsterAttackTables::IsSkillAvailable(*group, monsterLevel)) continue;
    skills.push_back(GetGameSkill(*group, monsterLevel));
  }
  return skills;
}

std::shared_ptr<const BasicAttack> AttackFactory::GetAttack(const std::string& attackID) const {
  return BuildAttack(tables.playerAttacks.GetAttack(attackID));
}

std::shared_ptr<const Skill> AttackFactory::GetGameSkill(const std::string& skillID, int skillLevel) const {
  const config::PlayerAttackTables& attacks = tables.playerAttacks;
  const config::PlayerSkillGroup& group = attacks.GetSkillGroup(skillID);
  const config::PlayerSkill& skill = attacks.GetSkillStats(group, skillLevel);
  // The effects follow the level of the row that was found, not the requested one, so that damage
  // and side effects belong to the same level.
  return BuildSkill(group, skill, EffectsOf(skillID, skill.SkillLevel, attacks));
}

std::shared_ptr<const Skill> AttackFactory::GetGameSkill(const config::MonsterSkillGroup& group,
                                                         int monsterLevel) const {
  const config::MonsterAttackTables& attacks = tables.monsterAttacks;
  const config::MonsterSkill& skill = attacks.GetSkillStats(group, monsterLevel);
  // As for heroes, the level of the stats row decides, here instead of the monster's level.
  return BuildSkill(group, skill, EffectsOf(group.GroupID(), skill.Level, attacks));
}

}  // namespace combat
