#include "game/model/modes/OfflineEarnings.h"

#include <algorithm>
#include <cmath>

#include "game/config/Bases.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/loot/LootRules.h"
#include "game/model/save/Save.h"

namespace model {

namespace {

const config::Location& DungeonOf(const Hero& hero) {
  return hero.Context().tables.dungeons.At(hero.CurrentDungeon());
}

// The share of the highest earnings that the hero gets. Each level between them and their dungeon costs a fifth,
// whether they are too weak for it or too strong. At least 5% remain.
double Efficiency(const Hero& hero) {
  // Monsters in the last dungeons have higher levels than heroes can reach. The highest one is enough there.
  const int wantedLevel = hero.Context().tables.levels.Clamp(DungeonOf(hero).level);
  const int levelsBetween = std::abs(hero.Level() - wantedLevel);
  return std::max(0.05, std::pow(0.8, levelsBetween));
}

// Returns the rarest pieces first, because the bag may not have room for all of them.
Loot FindGear(int pieces, LootRules& rules, const config::Tables& tables, const LootRecipient& recipient) {
  Loot found;
  if (pieces == 0) return found;
  for (const auto& [rarity, count] : ItemFactory(tables).SplitByRarity(pieces)) {
    for (int i = 0; i < count; ++i) found.push_back(rules.GetRandomGearLoot(rarity, recipient));
  }
  std::ranges::reverse(found);  // the most common ones came first
  return found;
}

}  // namespace

void OfflineResult::Add(OfflineResult more) {
  absence.minutes += more.absence.minutes;
  absence.worth += more.absence.worth;
  experience += more.experience;
  gold += more.gold;
  kills += more.kills;
  gear += more.gear;
  std::ranges::move(more.loot, std::back_inserter(loot));
}

double ExperiencePerMinute(const Hero& hero) {
  const config::Tables& tables = hero.Context().tables;
  const auto& monsters = tables.monstersBases.At(DungeonOf(hero).level);
  const auto experience = [&monsters](config::MonsterType type) {
    return std::trunc(monsters.At(type).experience);  // as for real kills
  };
  // The table says how many monsters of each type the hero kills per minute.
  using enum config::MonsterType;
  const config::OfflineModeParametersRow& kills = tables.offlineModeParameters;
  const float highest =
      kills.ExperienceMultiplier * (kills.Heavy * experience(Heavy) + kills.Melee * experience(Melee) +
                                    kills.Zerg * experience(Zerg) + kills.Range * experience(Range));
  return Efficiency(hero) * highest;
}

Absence AbsenceOf(const Hero& hero, double minutes, engine::TimeSpan timeAway) {
  return {.minutes = minutes, .worth = static_cast<int>(ExperiencePerMinute(hero) * minutes), .timeAway = timeAway};
}

OfflineResult EarnOffline(const Absence& absence, int experience, Account& account, bool isGoldOnly,
                          const LootRecipient& recipient) {
  Hero& hero = account.SelectedHero();
  const config::Tables& tables = hero.Context().tables;
  const config::Location& dungeon = DungeonOf(hero);
  OfflineResult result{.dungeon = hero.CurrentDungeon(),
                       .absence = absence,
                       .kills = static_cast<int>(tables.offlineModeParameters.KillsPerMin * absence.minutes)};

  LootRules rules(tables, hero.Context().random);
  rules.SetLevel(std::min(dungeon.level, hero.Level()));
  rules.credit.Add(absence.worth, recipient);

  // One part of the worth pays for gear. Everything else is gold, also what isn't enough for another piece of gear.
  // Heroes who don't get any gear yet don't get more gold instead.
  int affordable = 0;
  while (rules.credit.PayForGear()) ++affordable;
  result.gear = isGoldOnly ? 0 : affordable;
  result.loot = FindGear(result.gear, rules, tables, recipient);
  for (LootPiece& gold : rules.CashIn(recipient)) {
    result.gold += gold.amount;
    result.loot.push_back(std::move(gold));
  }
  const online::Reason reason{"offline_loot",
                              {{"time_offline", engine::TotalSeconds(absence.timeAway)}, {"location", dungeon.id}}};
  for (LootPiece& found : result.loot) found.PickUp(account, reason);

  if (!isGoldOnly) {
    constexpr int maxLevels = 1;  // that the hero can rise
    const int previousExperience = hero.Experience();
    hero.AddExperienceLevelClamped(experience, maxLevels, reason);
    result.experience = hero.Experience() - previousExperience;
    hero.Record().awayExperience += result.experience;
  }
  return result;
}

}  // namespace model
