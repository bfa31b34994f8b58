#include "game/server/FairFight.h"

#include <algorithm>
#include <functional>

#include "game/combat/Duel.h"
#include "game/combat/HeroStats.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/HeroLookups.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/OpponentGear.h"

namespace server {

using config::AttributeEnum;
using online::CharacterType;

namespace {

// How long the hero would last, in seconds. Real fights take longer, as `SecondsToDefeat` explains.
constexpr double heroLasts = 8.3;

// How many times as long an opponent lasts as one for a hero with 20 stars. From 40 stars on, this rises faster and
// faster. Otherwise, heroes with the best skills and gear would keep winning until they have the first place.
double DurationForStars(int stars) {
  constexpr double perStar = 0.01, perSquare = 0.002;
  const int starsAbove40 = std::max(0, stars - 40);
  return 1 + perStar * (stars - 20) + perSquare * starsAbove40 * starsAbove40;
}

// How long the opponent lasts, relative to the hero. With these values, typical heroes with 20 stars win 70 % of their
// fights. Drow already shoot while their enemy is still on the way. That helps them both as heroes and as opponents.
//
// If `runs_tool arena` reports unfair fights, adjust the values. That should only be necessary if heroes or opponents
// behave differently than before, for example if they walk faster. Changes of their stats are already included.
double RelativeDuration(const Matchup& matchup) {
  const bool isAgainstDwarf = matchup.opponent == CharacterType::Dwarf;
  const double ofDwarf = isAgainstDwarf ? 0.90 : 0.82;
  const double ofDrow = isAgainstDwarf ? 1.06 : 1.04;
  return (matchup.hero == CharacterType::Dwarf ? ofDwarf : ofDrow) * DurationForStars(matchup.stars);
}

std::shared_ptr<combat::HeroStats> StatsOf(CharacterType type, int level, const std::vector<online::SkillDto>& skills,
                                           const model::Equipment& gear, const config::Tables& tables) {
  auto stats = combat::StatsFactory(tables).CreateHero(online::ToId(type), level);
  for (const auto& [id, skillLevel] : skills)
    stats->skills.push_back(combat::AttackFactory(tables).GetGameSkill(id, skillLevel));
  stats->UpdateGear(gear);
  return stats;
}

// Puts the gear of a typical hero into `gear`, and returns their stats.
std::shared_ptr<combat::HeroStats> TypicalHero(CharacterType type, int level, model::Equipment& gear,
                                               const config::Tables& tables) {
  const config::HeroLookups heroes(tables);
  const std::string id = online::ToId(type);
  const model::Wearer wearer{heroes.GetPlayerClass(id), heroes.GetPlayerGender(id)};
  model::EquipTypicalGear(gear, wearer, level, tables);
  std::vector<online::SkillDto> skills;
  for (const std::string& skill : model::TypicalSkills(wearer.playerClass, tables))
    skills.push_back({skill, model::HighestSkillLevel(skill, level, tables)});
  return StatsOf(type, level, skills, gear, tables);
}

// Raises an attribute from 0 until the condition is met, and returns how much of it the gear must provide. This is
// negative if the opponent has too much of it even without any gear. The result is less than 1 point too low.
float Adjust(combat::HeroStats& stats, AttributeEnum type, const std::function<bool()>& isEnough) {
  const float withoutGear = stats.GetAttributeBaseValue(type, stats.level);
  const auto set = [&](float value) {
    stats.AddAttributeBaseValue(type, stats.level, value);
    stats.UpdateValues();
  };
  float value = 0;
  constexpr float firstStep = 1 << 19;
  for (float step = firstStep; step >= 1; step /= 2) {
    set(value + step);
    if (!isEnough()) value += step;
  }
  set(value);
  return value - withoutGear;
}

// Divides it equally among all gear.
void AddToGear(online::ArenaBotDto& opponent, AttributeEnum type, float value) {
  const auto pieces =
      std::ranges::count_if(opponent.Slots, [](const online::SlotDto& slot) { return slot.Gear.has_value(); });
  for (online::SlotDto& slot : opponent.Slots)
    if (slot.Gear) slot.Gear->Attributes.push_back({type, value / static_cast<float>(pieces)});
}

}  // namespace

void MakeFair(online::ArenaBotDto& opponent, const Matchup& matchup, const config::Tables& tables) {
  model::Equipment heroGear(tables), opponentGear(tables);  // must outlive the stats
  const auto hero = TypicalHero(matchup.hero, matchup.level, heroGear, tables);
  model::EquipOpponent(opponentGear, opponent.Slots, tables);
  const auto stats = StatsOf(opponent.Type, opponent.Level, opponent.Skills, opponentGear, tables);

  const auto isStrongEnough = [&] { return SecondsToDefeat(*hero, *stats) <= heroLasts; };
  AddToGear(opponent, AttributeEnum::Strength, Adjust(*stats, AttributeEnum::Strength, isStrongEnough));

  // With some skills, the opponent is too strong even without any strength. It then lasts less long, too.
  const double opponentLasts = SecondsToDefeat(*hero, *stats) * RelativeDuration(matchup);
  const auto isToughEnough = [&] { return SecondsToDefeat(*stats, *hero) >= opponentLasts; };
  AddToGear(opponent, AttributeEnum::Endurance, Adjust(*stats, AttributeEnum::Endurance, isToughEnough));
}

}  // namespace server
