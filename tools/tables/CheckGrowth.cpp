#include <algorithm>
#include <cmath>

#include "tools/tables/Check.h"

namespace tables {

namespace {

// The first levels must be complete and get harder.
void CheckFirstLevels(const List<FirstLevel>& rows, Faults& faults) {
  FirstLevel last;
  int experience = -1;  // the last one given
  for (const Listed<FirstLevel>& row : rows) {
    if (row.Level != last.Level + 1)
      return faults.Add("FirstLevels.txt:{}: Level must be {}", row.line, last.Level + 1);
    faults.Require(row.Difficulty >= last.Difficulty, "FirstLevels.txt:{}: Difficulty must not fall", row.line);
    faults.Require(row.Experience.value_or(experience + 1) > experience, "FirstLevels.txt:{}: Experience must rise",
                   row.line);
    experience = row.Experience.value_or(experience);
    last = row;
  }
  faults.Require(rows.front().Experience == 0, "FirstLevels.txt:{}: Experience must be 0", rows.front().line);
}

void CheckChanges(const List<CurveChange>& changes, Faults& faults) {
  for (const Listed<CurveChange>& change : changes) {
    const int last = change.Curve == Curve::SkillDamage ? skillLevels : monsterLevels;
    faults.Require(change.To <= last, "Curves.txt:{}: To must not be above {}, the last level", change.line, last);
    faults.Require(change.Change != 0, "Curves.txt:{}: Change is 0, so this row does nothing", change.line);
  }
}

// Returns the line of the greatest change that applies to one of the curves at this level; 0 if there is none.
int LineOfChange(int level, const std::vector<Curve>& curves, const List<CurveChange>& changes) {
  int line = 0;
  float greatest = 0;
  for (const Listed<CurveChange>& change : changes) {
    const bool applies = std::ranges::count(curves, change.Curve) > 0 && change.From <= level && level <= change.To;
    if (!applies || std::abs(change.Change) <= greatest) continue;
    greatest = std::abs(change.Change);
    line = change.line;
  }
  return line;
}

// Some curves are added to the difficulty. All others are factors or amounts.
void CheckFactors(const Lists& lists, Faults& faults) {
  constexpr Curve added[] = {Curve::MonsterDifficulty, Curve::BossDifficulty};
  for (const auto& [name, curve] : engine::Members<Curve>()) {
    if (std::ranges::count(added, curve) > 0) continue;
    if (LineOfChange(1, {curve}, lists.curveChanges) == 0) {
      faults.Add("Curves.txt: {} needs a row for level 1", name);
      continue;
    }
    int level = 1;
    while (level <= monsterLevels && lists.curves.At(curve, level) > 0) ++level;
    if (level <= monsterLevels)
      faults.Add("Curves.txt:{}: {} becomes {:.3g} at level {}, but must stay above 0",
                 LineOfChange(level, {curve}, lists.curveChanges), name, lists.curves.At(curve, level), level);
  }
}

// Monsters and bosses must get stronger with each level. The difficulty of the first levels never falls, and neither
// does the steady growth, so only a row that applies at this level can be wrong.
void CheckStrength(const Lists& lists, Faults& faults) {
  const struct {
    std::string_view name;
    float (Curves::*value)(int) const;
    std::vector<Curve> curves;
  } results[] = {
      {"life of monsters", &Curves::MonsterLife, {Curve::FightLength}},
      {"life of bosses", &Curves::BossLife, {Curve::BossLife}},
      {"damage of monsters", &Curves::MonsterDamage, {Curve::MonsterDifficulty, Curve::FightLength}},
      {"damage of bosses", &Curves::BossDamage, {Curve::BossDifficulty}},
  };
  for (const auto& [name, value, curves] : results) {
    for (int level = 2; level <= monsterLevels; ++level) {
      const bool rises = (lists.curves.*value)(level) > (lists.curves.*value)(level - 1);
      faults.Require(rises, "Curves.txt:{}: the {} doesn't rise from level {} to {}",
                     LineOfChange(level, curves, lists.curveChanges), name, level - 1, level);
    }
  }
}

}  // namespace

void CheckGrowth(const Lists& lists, Faults& faults) {
  // Each of these checks needs what the ones before have checked.
  const size_t count = faults.Texts().size();
  CheckFirstLevels(lists.firstLevels, faults);
  CheckChanges(lists.curveChanges, faults);
  if (faults.Texts().size() == count) CheckFactors(lists, faults);
  if (faults.Texts().size() == count) CheckStrength(lists, faults);
}

}  // namespace tables
