#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

namespace {

std::vector<config::AttributesBaseMap> Attributes() {
  const config::AttributesBaseMap heroes[] = {
      {.Class = config::PlayerClass::Dwarf, .Strength = 12, .Endurance = 14, .Intelligence = 6, .Dexterity = 6},
      {.Class = config::PlayerClass::Drow, .Strength = 13, .Endurance = 10, .Intelligence = 8, .Dexterity = 10},
  };
  const auto at = [](float value, int level) { return static_cast<float>(Rounded(value * GearSize(level))); };

  std::vector<config::AttributesBaseMap> rows;
  for (const config::AttributesBaseMap& hero : heroes) {
    for (int level = 1; level <= heroLevels; ++level) {
      rows.push_back({
          .Level = level,
          .Class = hero.Class,
          .Strength = at(hero.Strength, level),
          .Endurance = at(hero.Endurance, level),
          .Intelligence = at(hero.Intelligence, level),
          .Dexterity = at(hero.Dexterity, level),
      });
    }
  }
  return rows;
}

// The first levels are over in minutes. From then on a level asks for what is really earned in its time.
std::vector<config::LevelingMap> Leveling() {
  constexpr int first[] = {0, 60, 240, 320};
  std::vector<config::LevelingMap> rows;
  int total = 0;
  for (int level = 1; level <= heroLevels; ++level) {
    total =
        level <= 4 ? first[level - 1] : total + Price(killsPerMinute * KillExperience(level - 1) * Minutes(level - 1));
    rows.push_back({
        .Level = level,
        .Total = static_cast<float>(total),
        .MaxExpPerMin = 40 * KillExperience(level),
    });
  }
  return rows;
}

std::vector<config::ParameterMaxMap> ParameterMax() {
  std::vector<config::ParameterMaxMap> rows;
  for (int level = 1; level <= monsterLevels; ++level) {
    const float grown = ShareMax(level);
    rows.push_back({
        .Level = level,
        .Evasion = 110 * grown,
        .CriticalStrikeChance = 100 * grown,
        .MagicResistance = 90 * grown,
        .PhysicalResistance = 160 * grown,
        .Accuracy = 60 * grown,
        .Resilience = 100 * grown,
        .CooldownReduction = 130 * grown,
        .AbilityPower = 70 * grown,
        .Haste = 90 * grown,
        .Armour = 70 * grown,
    });
  }
  return rows;
}

}  // namespace

void MakeHeroes(config::StuffStorageData& tables) {
  tables.AttributesBase = Attributes();
  tables.Leveling = Leveling();
  tables.ParameterMax = ParameterMax();
}

}  // namespace tables
