/*
 * Collects what a hero class or a monster fights with from the config tables, and turns area types
 * into shapes. Hero attacks and monster skills come from getters of the tables, while a monster's
 * auto attacks are built here and can still be changed before they are handed out as const.
 */
#include "game/config/AttackFactory.h"

#include "game/config/AttackBuilder.h"

namespace config {

AttackFactory::Attacks AttackFactory::GetPlayerAutoAttacks(PlayerClass playerClass) const {
  Attacks attacks;
  for (const auto& [id, attack] : stuff.PlayerAttacks.AutoAttacks) {
    if (attack.PlayerClass == playerClass) attacks.push_back(stuff.PlayerAttacks.GetAttack(id));
  }
  return attacks;
}

AttackFactory::Attacks AttackFactory::GetMonsterAutoAttacks(const std::string& monsterId) const {
  Attacks attacks;
  for (const MonsterAttack* definition : stuff.Monsters.At(monsterId).Attacks) {
    const auto attack = BuildAttack(*definition);
    // Only an attack with range 0 gets this effect. It goes on the last part, so BuildAttack must
    // return at least one.
    if (definition->Range == 0) attack->Parts.back().CasterContinuousVisualEffect = "effect/swing/claw";
    attacks.push_back(attack);
  }
  return attacks;
}

AttackFactory::Skills AttackFactory::GetMonsterActiveSkills(const std::string& monsterId, int monsterLevel) const {
  Skills skills;
  for (const MonsterSkillGroup* group : stuff.Monsters.At(monsterId).Skills) {
    // A skipped group leaves no gap, so an index in the result need not match the monster's list.
    if (!MonsterAttacksStuff::IsSkillAwailable(*group, monsterLevel)) continue;
    skills.push_back(stuff.MonsterAttacks.GetGameSkill(*group, monsterLevel));
  }
  return skills;
}

std::shared_ptr<const combat::Area> AttackFactory::GetArea(AreaTypeEnum type, const std::array<float, 3>& p) {
  // Dot uses none of the parameters, Circular the first, Sector the first two and Trapezium all
  // three.
  switch (type) {
    case AreaTypeEnum::Dot:
      return std::make_shared<combat::PointArea>();
    case AreaTypeEnum::Circular:
      return std::make_shared<combat::CircularArea>(p[0]);
    case AreaTypeEnum::Sector:
      return std::make_shared<combat::SectorArea>(p[0], p[1]);
    case AreaTypeEnum::Trapezium:
      return std::make_shared<combat::TrapeziumArea>(p[0], p[1], p[2]);
    default:
      break;
  }
  const std::string_view name = engine::NameOf(type);
  throw std::invalid_argument(
      fmt::format("{} area type not found!", name.empty() ? std::to_string(static_cast<int>(type)) : name));
}

}  // namespace config
