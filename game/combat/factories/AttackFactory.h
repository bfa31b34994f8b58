/*
 * Offers attacks and skills either as the full list for a hero class or a monster, or singly by ID
 * or group.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/PlayerClass.h"

namespace config {
struct MonsterSkillGroup;
struct Tables;
}  // namespace config

namespace combat {

class BasicAttack;
class Skill;

// Creates the attacks and skills of creatures from the tables. Every call creates new ones.
class AttackFactory {
 public:
  using Attacks = std::vector<std::shared_ptr<const BasicAttack>>;
  using Skills = std::vector<std::shared_ptr<const Skill>>;

  explicit AttackFactory(const config::Tables& tables) : tables(tables) {}

  Attacks GetHeroAutoAttacks(config::PlayerClass playerClass) const;
  Attacks GetMonsterAutoAttacks(const std::string& monsterId) const;
  // The level decides both which skills the monster has and how strong they are.
  Skills GetMonsterActiveSkills(const std::string& monsterId, int monsterLevel) const;

  std::shared_ptr<const BasicAttack> GetAttack(const std::string& attackID) const;
  // Throws std::runtime_error if the skill's group has no animation, because its timing comes from
  // there.
  std::shared_ptr<const Skill> GetGameSkill(const std::string& skillID, int skillLevel) const;
  std::shared_ptr<const Skill> GetGameSkill(const config::MonsterSkillGroup& group, int monsterLevel) const;

 private:
  // Not owned, so the tables must outlive the factory. Side effects also keep pointers to the
  // visuals that the rows refer to, even after the factory is gone.
  const config::Tables& tables;
};

}  // namespace combat
