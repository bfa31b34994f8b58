#include "tools/tables/Curves.h"

#include <algorithm>
#include <cmath>

namespace tables {

namespace {

// Monsters are weaker until new heroes have filled their slots.
float Difficulty(int level) {
  constexpr float first[] = {.40f, .45f, .48f, .50f, .55f, .61f, .72f, .84f, .92f, .97f, 1};
  return level <= static_cast<int>(std::size(first)) ? first[level - 1] : 1.04f;
}

float Damage(float difficulty, int level) {
  return 2.8f * difficulty * Grown(1.155f, level);
}

// How many levels after `first` this is; 0 for earlier ones.
float LevelsAfter(int first, int level, int most = monsterLevels) {
  return static_cast<float>(std::clamp(level - first, 0, most));
}

constexpr int levelBeforeGems = 24;  // the first sockets open at the next one

// How much more life ordinary monsters have in return for their weakness to skills. The damage they deal is divided by
// the same factor: the longer fights must not cost more life. New heroes still have few skills.
float Toughness(int level) {
  const float most = level < gemMonsterLevel ? .45f : .7f;
  return 1 + most * std::clamp(static_cast<float>(level - 3) / 6, 0.0f, 1.0f);
}

// Of all monsters, including bosses. Heroes get stronger by the same factor with each level: 13 % comes from gear, the
// rest from rarity and sharpening.
float Life(int level) {
  const float gems = .01f * LevelsAfter(30, level, 10);  // in the weapon and armour of heroes
  return 105 * (Difficulty(level) + gems) * Grown(1.16f, level);
}

}  // namespace

float Grown(float rate, int level) {
  return static_cast<float>(std::pow(rate, level - 1));
}

float GearPower(int level) {
  return Grown(1.13f, level);
}

float KillExperience(int level) {
  return 6 * Grown(1.10f, level);
}

float MonsterLife(int level) {
  return Toughness(level) * Life(level);
}

// Makes up for the extra life that gems give heroes. The slams of heavy monsters get stronger while players learn to
// answer them. In return, all other attacks get a little weaker, so that heroes who fight alone don't die all the time.
float MonsterDamage(int level) {
  const float gems = .07f * LevelsAfter(27, level, 7) + .06f * LevelsAfter(34, level);
  const float slams = .05f * LevelsAfter(skilledHeroLevel, level, 3);
  return (1 - slams) * Damage(Difficulty(level) + gems, level) / Toughness(level);
}

float SkillWeakness(int level) {
  if (level < skilledHeroLevel) return .35f;
  return level < gemMonsterLevel ? .8f : 1.7f;
}

float BossLife(int level) {
  const float gems = .08f * LevelsAfter(levelBeforeGems, level, 3) + .055f * LevelsAfter(29, level, 5);
  const float skills = .09f * LevelsAfter(42, level, 4);  // makes up for SkillDamage
  const float mercy = .15f * LevelsAfter(49, level, 1);   // heroes of the last level can't upgrade their skills further
  return (1 + gems + skills - mercy) * Life(level);
}

// The first two gems hardly make heroes stronger. From level 28 on, more slots open at each level. After level 36, gems
// add a little more with each level.
float BossDamage(int level, int gemBossLevel) {
  if (level < gemBossLevel) return Damage(Difficulty(level), level);
  const float firstGems = .25f - .034f * static_cast<float>(std::max(0, 32 - level));
  const float gems = firstGems + .09f * LevelsAfter(27, level, 7) + .04f * LevelsAfter(36, level);
  return Damage(Difficulty(level) + gems, level);
}

// The first levels are short, because each teaches something new. Later ones take longer and longer, and something
// unlocks every few hours: the portals at level 20, the maze at 25 and the tower at 30.
float MinutesPerLevel(int level) {
  constexpr float first[] = {3, 3, 3, 3, 2.6f, 3.5f, 4.6f, 6, 10.5f, 14, 20};
  constexpr int count = std::size(first);
  return level <= count ? first[level - 1] : 25 * Grown(1.06f, level - count);
}

float KillsPerMinute(int level) {
  return static_cast<float>(std::clamp(level + 6, 16, 22) + std::clamp(level - 29, 0, 4));
}

float GoldPerMinute(int level) {
  return 12 * KillExperience(level);
}

float GoldPerLevel(int level) {
  return GoldPerMinute(level) * MinutesPerLevel(level);
}

float GoldForUpgrades(int level) {
  constexpr float fullyCounted = 14;  // minutes that the longest level of the first hour takes
  const float minutes = MinutesPerLevel(level);
  return GoldPerMinute(level) * (std::min(minutes, fullyCounted) + .25f * std::max(0.0f, minutes - fullyCounted));
}

// The last levels deal more damage, because gems make the attacks much stronger that a skill replaces.
float SkillDamage(int skillLevel) {
  const float gems = .2f * static_cast<float>(std::max(0, skillLevel - 22));
  return 12 * (1 + gems) * Grown(1.16f * 1.16f, skillLevel);
}

float PercentBase(int level) {
  return Grown(1.155f, level);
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
