#include "tools/tables/Curves.h"

#include <algorithm>
#include <cmath>

namespace tables {

Curves::Curves(const Numbers& numbers, std::vector<FirstLevel> firstLevels, std::vector<CurveChange> changes)
    : numbers(numbers), firstLevels(std::move(firstLevels)), changes(std::move(changes)) {}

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
  return numbers.MonsterLife * Difficulty(level) * Grown(numbers.MonsterLifeGrowth, level);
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

// Longer fights must not cost the hero more life, so the damage is divided by the same factor as the life.
float Curves::MonsterDamage(int level) const {
  const float difficulty = Difficulty(level) + At(Curve::MonsterDifficulty, level);
  return Damage(difficulty, level) / At(Curve::FightLength, level);
}

float Curves::BossLife(int level) const {
  return At(Curve::BossLife, level) * Life(level);
}

float Curves::BossDamage(int level) const {
  return Damage(Difficulty(level) + At(Curve::BossDifficulty, level), level);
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

float Curves::DungeonsPerLevel(int level) const {
  return MinutesPerLevel(level) / At(Curve::VictoryMinutes, level);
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
