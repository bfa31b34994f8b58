#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

namespace {

std::vector<config::AttributesBaseMap> Attributes(const Lists& lists) {
  const auto scaled = [](float value, int level) { return static_cast<float>(Rounded(value * GearPower(level))); };

  std::vector<config::AttributesBaseMap> rows;
  for (const config::AttributesBaseMap& hero : lists.heroes) {
    for (int level = 1; level <= heroLevels; ++level) {
      rows.push_back({
          .Level = level,
          .Class = hero.Class,
          .Strength = scaled(hero.Strength, level),
          .Endurance = scaled(hero.Endurance, level),
          .Intelligence = scaled(hero.Intelligence, level),
          .Dexterity = scaled(hero.Dexterity, level),
      });
    }
  }
  return rows;
}

// The first levels take only minutes. After that, a level requires as much experience as heroes really earn in its
// time.
std::vector<config::LevelingMap> Leveling(const Numbers& numbers) {
  constexpr int first[] = {0, 60, 240, 320, 560};
  constexpr int firstCount = std::size(first);
  std::vector<config::LevelingMap> rows;
  int total = 0;
  for (int level = 1; level <= heroLevels; ++level) {
    total = level <= firstCount
                ? first[level - 1]
                : total + Price(KillsPerMinute(level - 1) * KillExperience(level - 1) * MinutesPerLevel(level - 1));
    rows.push_back({
        .Level = level,
        .Total = static_cast<float>(total),
        .MaxExpPerMin = numbers.MaxKills * KillExperience(level),
    });
  }
  return rows;
}

std::vector<config::ParameterMaxMap> ParameterMax(const config::ParameterMaxMap& first) {
  std::vector<config::ParameterMaxMap> rows;
  for (int level = 1; level <= monsterLevels; ++level) {
    config::ParameterMaxMap& row = rows.emplace_back(first);
    config::ParameterMaxMap::Members(row, [&](std::string_view, auto& value) { value *= PercentBase(level); });
    row.Level = level;
  }
  return rows;
}

}  // namespace

void MakeHeroes(const Lists& lists, config::StuffStorageData& tables) {
  tables.AttributesBase = Attributes(lists);
  tables.Leveling = Leveling(lists.numbers);
  tables.ParameterMax = ParameterMax(lists.parameterMax.at(0));
}

}  // namespace tables
