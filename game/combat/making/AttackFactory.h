#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "game/config/StuffTables.h"

namespace combat {

class Area;
class Attack;
class PlayerAttack;
class PlayerSkill;

// Gives creatures what they attack with. Each call builds it anew.
class AttackFactory {
 public:
  using Attacks = std::vector<std::shared_ptr<const Attack>>;
  using Skills = std::vector<std::shared_ptr<const PlayerSkill>>;

  explicit AttackFactory(const config::StuffTables& stuff) : stuff(stuff) {}

  Attacks GetPlayerAutoAttacks(config::PlayerClass playerClass) const;
  Attacks GetMonsterAutoAttacks(const std::string& monsterId) const;
  Skills GetMonsterActiveSkills(const std::string& monsterId, int monsterLevel) const;

  std::shared_ptr<const PlayerAttack> GetAttack(const std::string& attackID) const;
  std::shared_ptr<const PlayerSkill> GetGameSkill(const std::string& skillID, int skillLevel) const;
  std::shared_ptr<const PlayerSkill> GetGameSkill(const config::MonsterSkillGroup& group, int monsterLevel) const;
  // A radius and an opening, or two widths and a length: what the parameters mean depends on the type.
  static std::shared_ptr<const Area> GetArea(config::AreaTypeEnum type, const std::array<float, 3>& parameters);

 private:
  const config::StuffTables& stuff;
};

}  // namespace combat
