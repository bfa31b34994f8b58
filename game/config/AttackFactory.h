#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "game/config/StuffTables.h"

namespace combat {
class Attack;
}

namespace config {

// Gives creatures what they attack with. Each call builds it anew.
class AttackFactory {
 public:
  using Attacks = std::vector<std::shared_ptr<const combat::Attack>>;
  using Skills = std::vector<std::shared_ptr<const combat::PlayerSkill>>;

  explicit AttackFactory(const StuffTables& stuff) : stuff(stuff) {}

  Attacks GetPlayerAutoAttacks(PlayerClass playerClass) const;
  Attacks GetMonsterAutoAttacks(const std::string& monsterId) const;
  Skills GetMonsterActiveSkills(const std::string& monsterId, int monsterLevel) const;

  // What the parameters mean depends on the shape: a radius and an opening, or two widths and a length.
  static std::shared_ptr<const combat::Area> GetArea(AreaTypeEnum type, const std::array<float, 3>& parameters);

 private:
  const StuffTables& stuff;
};

}  // namespace config
