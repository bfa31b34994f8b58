/*
 * Finds what a player class or a monster attacks with in the configuration tables and has
 * AttackBuilder build it. For a skill it first picks the row for the given level, then gathers the
 * side effects belonging to that row. Afterwards it adds what the builder does not set, such as
 * LocaleID or the limits of monster skills.
 */
#include "game/combat/making/AttackFactory.h"

#include "game/combat/making/AttackBuilder.h"

namespace combat {

AttackFactory::Attacks AttackFactory::GetPlayerAutoAttacks(config::PlayerClass playerClass) const {
  Attacks attacks;
  for (const auto& [id, attack] : stuff.PlayerAttacks.AutoAttacks) {
    // Goes through GetAttack rather than building from the row at hand, so that the attack also
    // gets its LocaleID.
    if (attack.PlayerClass == playerClass) attacks.push_back(GetAttack(id));
  }
  return attacks;
}

AttackFactory::Attacks AttackFactory::GetMonsterAutoAttacks(const std::string& monsterId) const {
  Attacks attacks;
  for (const config::MonsterAttack* definition : stuff.Monsters.At(monsterId).Attacks) {
    attacks.push_back(BuildAttack(*definition));
  }
  return attacks;
}

AttackFactory::Skills AttackFactory::GetMonsterActiveSkills(const std::string& monsterId, int monsterLevel) const {
  Skills skills;
  for (const config::MonsterSkillGroup* group : stuff.Monsters.At(monsterId).Skills) {
    // Checked before a row is looked up for this level; skills that are not available are left
    // out.
    if (!config::MonsterAttacksStuff::IsSkillAvailable(*group, monsterLevel)) continue;
    skills.push_back(GetGameSkill(*group, monsterLevel));
  }
  return skills;
}

std::shared_ptr<const PlayerAttack> AttackFactory::GetAttack(const std::string& attackID) const {
  const config::PlayerAttack& definition = stuff.PlayerAttacks.GetModelAttack(attackID);
  auto attack = BuildAttack(definition);
  // All attacks of one class share this LocaleID.
  attack->LocaleID = fmt::format("{}_autoattack", engine::NameOf(definition.PlayerClass));
  return attack;
}

std::shared_ptr<const PlayerSkill> AttackFactory::GetGameSkill(const std::string& skillID, int skillLevel) const {
  const config::PlayerAttacksStuff& tables = stuff.PlayerAttacks;
  const config::PlayerSkillGroup& group = tables.GetSkillGroup(skillID);
  const config::PlayerSkill& skill = tables.GetModelSkill(group, skillLevel);
  std::vector<EffectAtLevel> effects;
  for (const std::string& effectID : tables.GetSkillEffectIDs(skillID)) {
    // Asks for the level of the row that was picked, not for skillLevel, so effects and skill stay
    // in step.
    effects.push_back({tables.SkillEffectGroups.At(effectID), *tables.GetEffect(skillID, effectID, skill.SkillLevel)});
  }
  auto built = BuildSkill(group, skill, skill.DamageAmount, BuildEffects(effects));
  built->LocaleID = group.LocaleID;
  return built;
}

std::shared_ptr<const PlayerSkill> AttackFactory::GetGameSkill(const config::MonsterSkillGroup& group,
                                                               int monsterLevel) const {
  const config::MonsterAttacksStuff& tables = stuff.MonsterAttacks;
  const config::MonsterSkill& skill = tables.GetModelSkill(group, monsterLevel);
  std::vector<EffectAtLevel> effects;
  for (const std::string& effectID : tables.GetSkillEffectIDs(group.GroupID)) {
    // A monster's level is not a skill level: if level 12 picks a row with SkillLevel 3, the
    // effects are those of level 3.
    effects.push_back(
        {tables.SkillEffectGroups.At(effectID), tables.GetEffect(group.GroupID, effectID, skill.SkillLevel)});
  }
  auto built = BuildSkill(group, skill, skill.DamageMultiplier, BuildEffects(effects));
  // It lands before the hero: on its way behind him it would go through him.
  AttackPart& move = built->Parts.front();
  // WindUpAndHit sets Closest only on the part that hits, so a first part that moves needs it
  // here.
  if (move.Movement > 0) move.TargetingType = AttackPart::TargetingTypes::Closest;
  built->IsBoss = group.IsBoss;
  built->InitialCooldown = group.InitialCooldown;
  built->LifeThreshold = group.LifeThreshold;
  return built;
}

std::shared_ptr<const Area> AttackFactory::GetArea(const config::AreaShape& shape) {
  // The parameters are read by position, and only as many as the type needs.
  const auto& p = shape.Parameters;
  switch (shape.Type) {
    case config::AreaTypeEnum::Circular:
      return std::make_shared<CircularArea>(p[0]);
    case config::AreaTypeEnum::Sector:
      return std::make_shared<SectorArea>(p[0], p[1]);
    case config::AreaTypeEnum::Trapezium:
      return std::make_shared<TrapeziumArea>(p[0], p[1], p[2]);
    default:
      // A type without a case is no error here: it becomes a point and its parameters are ignored.
      return std::make_shared<PointArea>();
  }
}

}  // namespace combat
