#include "game/model/modes/OfflineEarnings.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "game/config/Bases.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/items/Workshop.h"
#include "game/model/loot/LootRules.h"
#include "game/model/save/Save.h"

namespace model {

using config::RarityEnum;

namespace {

const config::Location& DungeonOf(const Hero& hero) {
  return hero.Context().tables.Dungeons.At(hero.CurrentDungeon());
}

// Each level between the hero and their dungeon costs a fifth of the earnings, whether the hero is too weak for it or
// too strong. At least 5% remain.
double Efficiency(const Hero& hero) {
  const int levelsBetween = std::abs(hero.Level() - DungeonOf(hero).Level);
  return std::max(0.05, std::pow(0.8, levelsBetween));
}

// Decides what happens to the gear that the hero has found. There may be hundreds of pieces, and most are sold or
// recycled. So these are only counted, and a piece is created once it is clear that the hero keeps it.
class FoundGear {
 public:
  FoundGear(Account& account, LootRules& loot, const LootRecipient& recipient, OfflineResult& result)
      : account(account), hero(account.SelectedHero()), loot(loot), recipient(recipient), result(result) {}

  // Adds the gear that the hero keeps to the loot of the result.
  void KeepSellOrRecycle(int pieces) {
    result.TotalGearObtained = pieces;
    std::vector<RarityEnum> wanted = SellOrRecycleUnwanted(pieces);
    KeepBest(std::move(wanted));
  }

 private:
  // The player can choose rarities that are always sold or recycled. Returns the rarity of each of the other pieces.
  std::vector<RarityEnum> SellOrRecycleUnwanted(int pieces) {
    using Action = AutoOperationLootSetting::ActionType;
    std::vector<RarityEnum> wanted;
    const ItemFactory items(hero.Context().tables);
    for (const auto& [rarity, count] : items.SplitByRarity(pieces)) {
      if (count == 0) continue;
      const Action action = account.AutoOperationLootSetting.GetSetting(rarity);
      if (action == Action::Sell)
        Sell(OfflineResult::AutoOperationType::AutoSell, rarity, count);
      else if (action == Action::Recycle)
        Recycle(rarity, count);
      else  // None, or an unknown number from a damaged save
        wanted.insert(wanted.end(), static_cast<size_t>(count), rarity);
    }
    return wanted;
  }

  // Keeps as many pieces as there is space for in the bag, the rarest first. The others are sold.
  void KeepBest(std::vector<RarityEnum> wanted) {
    std::ranges::sort(wanted, std::greater());
    const auto freeSpace = static_cast<size_t>(std::max(0, hero.Inventory.FreeSpace()));
    const size_t kept = std::min(wanted.size(), freeSpace);
    for (size_t i = 0; i < kept; ++i) result.Loot.push_back(loot.GetRandomGearLoot(wanted[i], recipient));

    std::map<RarityEnum, int> overflow;
    for (size_t i = kept; i < wanted.size(); ++i) ++overflow[wanted[i]];
    for (const auto& [rarity, count] : overflow) Sell(OfflineResult::AutoOperationType::OverflowSell, rarity, count);
  }

  void Sell(OfflineResult::AutoOperationType type, RarityEnum rarity, int count) {
    OfflineResult::Operation& sold = result.AutoActionedGear.GetOrCreate(type);
    sold.Pieces += count;
    sold.Gold += Workshop(hero).SellNonExistentItems(rarity, loot.GetRandomEquipmentLevel(), count);
  }

  void Recycle(RarityEnum rarity, int count) {
    result.AutoActionedGear.GetOrCreate(OfflineResult::AutoOperationType::AutoRecycle).Pieces += count;
    Workshop(hero).RecycleNonExistentItems(rarity, loot.GetRandomEquipmentLevel(), count);
  }

  Account& account;
  Hero& hero;
  LootRules& loot;
  const LootRecipient& recipient;
  OfflineResult& result;
};

}  // namespace

void OfflineResult::Add(OfflineResult more) {
  Minutes += more.Minutes;
  Experience += more.Experience;
  Gold += more.Gold;
  Kills += more.Kills;
  TotalGearObtained += more.TotalGearObtained;
  std::ranges::move(more.Loot, std::back_inserter(Loot));
  for (const auto& [type, added] : more.AutoActionedGear) {
    Operation& total = AutoActionedGear.GetOrCreate(type);
    total.Pieces += added.Pieces;
    total.Gold += added.Gold;
  }
}

double ExperiencePerMinute(const Hero& hero) {
  const config::Tables& tables = hero.Context().tables;
  const auto& monsters = tables.MonstersBases.At(DungeonOf(hero).Level);
  const auto experience = [&monsters](config::MonsterType type) {
    return std::trunc(monsters.At(type).Experience);  // as for real kills
  };
  // The table says how many monsters of each type the hero kills per minute.
  using enum config::MonsterType;
  const config::OfflineModeParametersRow& kills = tables.OfflineModeParameters;
  const float highest =
      kills.ExperienceMultiplier * (kills.Heavy * experience(Heavy) + kills.Melee * experience(Melee) +
                                    kills.Zerg * experience(Zerg) + kills.Range * experience(Range));
  return Efficiency(hero) * highest;
}

OfflineResult EarnOffline(double minutes, engine::TimeSpan timeAway, Account& account, bool isGoldOnly,
                          const LootRecipient& recipient) {
  Hero& hero = account.SelectedHero();
  const config::Tables& tables = hero.Context().tables;
  const config::Location& dungeon = DungeonOf(hero);
  OfflineResult result{.Dungeon = hero.CurrentDungeon(),
                       .TimeAway = timeAway,
                       .Minutes = minutes,
                       .Kills = static_cast<int>(tables.OfflineModeParameters.KillsPerMin * minutes)};

  // The experience that all beaten monsters give. It also measures the worth of their loot.
  const int monsterExperience = static_cast<int>(ExperiencePerMinute(hero) * minutes);
  LootRules loot(tables, hero.Context().random);
  loot.SetLevel(std::min(dungeon.Level, hero.Level()));
  loot.Credit.Add(monsterExperience, recipient);

  // One part of the worth pays for gear. Everything else is gold, also what isn't enough for another piece of gear.
  const int gearCount = loot.Credit.PayForAllGear();
  result.Loot = loot.CashIn(recipient);
  for (const LootPiece& gold : result.Loot) result.Gold += gold.Amount;

  if (!isGoldOnly && gearCount > 0) FoundGear(account, loot, recipient, result).KeepSellOrRecycle(gearCount);
  const online::Reason reason{"offline_loot",
                              {{"time_offline", engine::TotalSeconds(timeAway)}, {"location", dungeon.Id}}};
  Grant(result.Loot, account, reason);

  if (!isGoldOnly) {
    constexpr int maxLevels = 1;  // that the hero can rise
    const int previousExperience = hero.Experience;
    const float experience = recipient.ExperienceMultiplier * static_cast<float>(monsterExperience);
    hero.AddExperienceLevelClamped(static_cast<int>(experience), maxLevels, reason);
    result.Experience = hero.Experience - previousExperience;
    account.Away().Add(result.Experience);
  }
  return result;
}

}  // namespace model
