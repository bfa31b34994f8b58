#include "tools/tables/Curves.h"

#include <algorithm>
#include <cmath>

#include "tools/tables/TableFile.h"

namespace tables {

namespace {

template <class... Args>
[[noreturn]] void Reject(std::string_view file, int line, fmt::format_string<Args...> problem, Args&&... args) {
  throw std::runtime_error(fmt::format("{}:{}: {}", file, line, fmt::format(problem, std::forward<Args>(args)...)));
}

void CheckFirstLevels(const std::vector<FirstLevel>& rows) {
  if (rows.empty()) throw std::runtime_error("FirstLevels.txt: it needs at least one level");
  FirstLevel last;
  for (const FirstLevel& row : rows) {
    const auto require = [&](bool holds, std::string_view problem) {
      if (!holds) Reject("FirstLevels.txt", row.line, "{}", problem);
    };
    require(row.Level == last.Level + 1, fmt::format("this must be level {}", last.Level + 1));
    require(row.Difficulty > 0 && row.Difficulty >= last.Difficulty, "Difficulty must be above 0, and never fall");
    require(row.Minutes > 0, "Minutes must be above 0");
    require(!row.Experience || row.Level == 1 || *row.Experience > last.Experience.value_or(0),
            "Experience must be higher than at the level before");
    last = row;
  }
  if (rows[0].Experience != 0) Reject("FirstLevels.txt", rows[0].line, "Experience must be 0 at level 1");
}

void CheckChanges(const std::vector<CurveChange>& rows) {
  for (const CurveChange& row : rows) {
    if (row.From < 1 || row.From > row.To || row.To > monsterLevels)
      Reject("Curves.txt", row.line, "From and To must be levels between 1 and {}, the lower one first", monsterLevels);
    if (row.Change == 0) Reject("Curves.txt", row.line, "Change is 0, so this row does nothing");
  }
}

}  // namespace

Curves::Curves(const Numbers& numbers, const std::filesystem::path& lists)
    : numbers(numbers),
      firstLevels(ReadTable<FirstLevel>(lists / "FirstLevels.txt")),
      changes(ReadTable<CurveChange>(lists / "Curves.txt")) {
  CheckFirstLevels(firstLevels);
  CheckChanges(changes);
  CheckFactors();
  CheckGrowth();
}

void Curves::CheckFactors() const {
  constexpr Curve added[] = {Curve::Life, Curve::MonsterDamage, Curve::BossDamage};  // to the difficulty
  for (const auto& [name, curve] : engine::Members<Curve>()) {
    if (std::ranges::count(added, curve) > 0) continue;
    int line = 0;  // of the last change
    for (int level = 1; level <= monsterLevels; ++level) {
      for (const CurveChange& change : changes) {
        if (change.Curve == curve && change.From <= level) line = change.line;
      }
      if (line == 0) throw std::runtime_error(fmt::format("Curves.txt: {} needs a row for level 1", name));
      if (At(curve, level) <= 0)
        Reject("Curves.txt", line, "{} is {:.3g} at level {}, but must stay above 0", name, At(curve, level), level);
    }
  }
}

// Monsters and bosses must get stronger with each level. The difficulty of the first levels never falls, and neither
// does the steady growth, so only a row that applies at this level can be wrong.
void Curves::CheckGrowth() const {
  const struct {
    std::string_view name;
    float (Curves::*value)(int) const;
    std::vector<Curve> curves;
  } results[] = {
      {"life of monsters", &Curves::MonsterLife, {Curve::Life, Curve::FightLength}},
      {"life of bosses", &Curves::BossLife, {Curve::Life, Curve::BossLife}},
      {"damage of monsters", &Curves::MonsterDamage, {Curve::MonsterDamage, Curve::MonsterAttacks, Curve::FightLength}},
      {"damage of bosses", &Curves::BossDamage, {Curve::BossDamage}},
  };
  for (const auto& [name, value, curves] : results) {
    for (int level = 2; level <= monsterLevels; ++level) {
      if ((this->*value)(level) > (this->*value)(level - 1)) continue;
      int line = 0;
      float most = 0;
      for (const CurveChange& change : changes) {
        const bool applies = std::ranges::count(curves, change.Curve) > 0 && change.From <= level && level <= change.To;
        if (!applies || std::abs(change.Change) <= most) continue;
        most = std::abs(change.Change);
        line = change.line;
      }
      Reject("Curves.txt", line, "the {} doesn't rise from level {} to {}", name, level - 1, level);
    }
  }
}

float Curves::At(Curve curve, int level) const {
  double value = 0;
  for (const CurveChange& change : changes) {
    if (change.Curve == curve && change.From <= level)
      value += change.Change * static_cast<float>(std::min(level, change.To) - change.From + 1);
  }
  return static_cast<float>(value);
}

float Curves::Difficulty(int level) const {
  const size_t row = std::min(static_cast<size_t>(level), firstLevels.size()) - 1;
  return firstLevels[row].Difficulty;
}

float Curves::Damage(float difficulty, int level) const {
  return numbers.MonsterDamage * difficulty * Grown(numbers.MonsterDamageGrowth, level);
}

float Curves::Life(int level) const {
  return numbers.MonsterLife * (Difficulty(level) + At(Curve::Life, level)) * Grown(numbers.MonsterLifeGrowth, level);
}

float Curves::GearPower(int level) const {
  return Grown(numbers.GearGrowth, level);
}

float Curves::KillExperience(int level) const {
  return numbers.KillExperience * Grown(numbers.KillExperienceGrowth, level);
}

float Curves::MonsterLife(int level) const {
  return At(Curve::FightLength, level) * Life(level);
}

float Curves::MonsterDamage(int level) const {
  const float difficulty = Difficulty(level) + At(Curve::MonsterDamage, level);
  return At(Curve::MonsterAttacks, level) * Damage(difficulty, level) / At(Curve::FightLength, level);
}

float Curves::BossLife(int level) const {
  return At(Curve::BossLife, level) * Life(level);
}

float Curves::BossDamage(int level) const {
  return Damage(Difficulty(level) + At(Curve::BossDamage, level), level);
}

float Curves::SkillDamage(int skillLevel) const {
  const float growth = numbers.SkillDamageGrowth * numbers.SkillDamageGrowth;  // a skill level takes two hero levels
  return numbers.SkillDamage * At(Curve::SkillDamage, skillLevel) * Grown(growth, skillLevel);
}

float Curves::PercentBase(int level) const {
  return Grown(numbers.PercentGrowth, level);
}

float Curves::MinutesPerLevel(int level) const {
  const int count = static_cast<int>(firstLevels.size());
  if (level <= count) return firstLevels[static_cast<size_t>(level) - 1].Minutes;
  return firstLevels.back().Minutes * Grown(numbers.MinutesGrowth, level - count + 1);
}

std::optional<int> Curves::FirstExperience(int level) const {
  return level <= static_cast<int>(firstLevels.size()) ? firstLevels[static_cast<size_t>(level) - 1].Experience
                                                       : std::nullopt;
}

float Curves::GoldPerMinute(int level) const {
  return numbers.GoldKills * KillExperience(level);
}

float Curves::GoldPerLevel(int level) const {
  return GoldPerMinute(level) * MinutesPerLevel(level);
}

// Later levels take longer and longer, but upgrades don't get stronger. So only a part of the additional time counts.
float Curves::GoldForUpgrades(int level) const {
  const float minutes = MinutesPerLevel(level);
  const float additional = std::max(0.0f, minutes - numbers.UpgradeMinutes);
  return GoldPerMinute(level) * (std::min(minutes, numbers.UpgradeMinutes) + numbers.UpgradeShare * additional);
}

float Grown(float rate, int level) {
  return static_cast<float>(std::pow(rate, level - 1));
}

int Rounded(float value) {
  return static_cast<int>(std::floor(value + .5f));
}

float Decimals(float value, int decimals) {
  const double unit = std::pow(10, decimals);
  return static_cast<float>(std::floor(value * unit + .5) / unit);
}

int Price(float value) {
  const float unit = value < 100 ? 1 : std::pow(10.0f, std::floor(std::log10(value)) - 1);
  return std::max(1, Rounded(value / unit) * Rounded(unit));
}

}  // namespace tables
