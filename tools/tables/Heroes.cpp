/*
 * Computes the base attributes of each class, the experience that levels require and a table of
 * parameters scaled by level. MakeHeroes assigns the three results, which depend only on the lists
 * and their curves, not on each other. The first two stop at heroLevels, whereas the parameters go
 * on to monsterLevels.
 */
#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

namespace {

std::vector<config::AttributesBaseRow> Attributes(const Lists& lists) {
  // Rounding comes after the scaling, so the float columns hold whole numbers.
  const auto scaled = [&](float value, int level) {
    return static_cast<float>(Rounded(value * lists.curves.GearPower(level)));
  };

  std::vector<config::AttributesBaseRow> rows;
  for (const Hero& hero : lists.heroes) {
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

// Apart from the first levels, each requires as much experience as heroes really earn in the time of the one before.
std::vector<config::LevelingRow> Leveling(const Lists& lists) {
  const Curves& curves = lists.curves;
  const auto earned = [&](int level) {
    return Price(curves.At(Curve::KillsPerMinute, level) * curves.KillExperience(level) *
                 curves.MinutesPerLevel(level));
  };
  std::vector<config::LevelingRow> rows;
  int total = 0;
  for (int level = 1; level <= heroLevels; ++level) {
    const std::optional<int> first = curves.FirstExperience(level);
    // A given value replaces the sum, and later levels go on from it: with 100 given for level 2
    // and 40 earned during it, level 3 requires 140. Level 1 needs a given value, or the curves
    // would be asked for level 0.
    total = first ? *first : total + earned(level - 1);
    rows.push_back({
        .Level = level,
        .Total = static_cast<float>(total),
        .MaxExpPerMin = lists.numbers.MaxKills * curves.KillExperience(level),
    });
  }
  return rows;
}

std::vector<config::ParameterMaxRow> ParameterMax(const Lists& lists) {
  std::vector<config::ParameterMaxRow> rows;
  for (int level = 1; level <= monsterLevels; ++level) {
    // Copies the unscaled first row each time, so factors don't pile up from level to level. The
    // list must not be empty.
    config::ParameterMaxRow& row = rows.emplace_back(lists.parameterMax.front());
    config::ParameterMaxRow::Members(row,
                                     [&](std::string_view, auto& value) { value *= lists.curves.PercentBase(level); });
    // Assigned after the scaling, so that no factor can affect it.
    row.Level = level;
  }
  return rows;
}

}  // namespace

void MakeHeroes(const Lists& lists, config::TablesDocument& tables) {
  tables.AttributesBase = Attributes(lists);
  tables.Leveling = Leveling(lists);
  tables.ParameterMax = ParameterMax(lists);
}

}  // namespace tables
