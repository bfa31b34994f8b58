#include "game/model/modes/OfflineEarnings.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "game/app/Gates.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/items/Workshop.h"
#include "game/model/loot/LootManager.h"
#include "game/model/save/Save.h"

namespace model {

using config::RarityEnum;

namespace {

constexpr const char* reason = "offline_loot";

const config::DungeonLocation& DungeonOf(const Character& hero) {
  return hero.Context().stuff.Dungeons.At(hero.CurrentLocation());
}

// Each level between the hero and their dungeon costs a fifth of the earnings, whether the hero is too weak for it or
// too strong. At least 5% remain.
double Efficiency(const Character& hero) {
  const int levelsBetween = std::abs(hero.Level() - DungeonOf(hero).Level);
  return std::max(0.05, std::pow(0.8, levelsBetween));
}

// Gives the hero the gear that they have found. There may be hundreds of pieces, and most are sold or recycled. So at
// first they are only numbers, and a piece is created once it is clear that the hero keeps it.
class FoundGear {
 public:
  FoundGear(Player& account, LootManager& loot, const LootRecipient& recipient, OfflineResult& result)
      : account(account), hero(account.GetSelectedCharacter()), loot(loot), recipient(recipient), result(result) {}

  void Collect(int pieces) {
    result.TotalGearObtained = pieces;
    std::vector<RarityEnum> wanted = SellOrRecycleUnwanted(pieces);
    PutIntoBag(std::move(wanted));
  }

 private:
  // The player can choose rarities that are always sold or recycled. Returns the rarity of each of the other pieces.
  std::vector<RarityEnum> SellOrRecycleUnwanted(int pieces) {
    using Action = AutoOperationLootSetting::ActionType;
    std::vector<RarityEnum> wanted;
    const ItemFactory items(hero.Context().stuff);
    for (const auto& [rarity, count] : items.SplitByRarity(pieces)) {
      if (count == 0) continue;
      switch (account.AutoOperationLootSetting.GetSetting(rarity)) {
        case Action::Sell:
          Sell(OfflineResult::AutoOperationType::AutoSell, rarity, count);
          break;
        case Action::Recycle:
          Recycle(rarity, count);
          break;
        case Action::None:
          wanted.insert(wanted.end(), static_cast<size_t>(count), rarity);
          break;
      }
    }
    return wanted;
  }

  // The best pieces come first. Those that don't fit are sold.
  void PutIntoBag(std::vector<RarityEnum> wanted) {
    std::ranges::sort(wanted, std::greater());
    const auto freeSpace = static_cast<size_t>(std::max(0, hero.Inventory.FreeSpace()));
    std::map<RarityEnum, int> overflow;
    for (size_t i = 0; i < wanted.size(); ++i) {
      if (i < freeSpace)
        result.Loot.push_back(loot.GetRandomGearLoot(wanted[i], recipient));
      else
        ++overflow[wanted[i]];
    }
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

  Player& account;
  Character& hero;
  LootManager& loot;
  const LootRecipient& recipient;
  OfflineResult& result;
};

}  // namespace

void OfflineResult::Add(OfflineResult more) {
  Minutes += more.Minutes;
  Experience += more.Experience;
  Soft += more.Soft;
  Kills += more.Kills;
  TotalGearObtained += more.TotalGearObtained;
  std::ranges::move(more.Loot, std::back_inserter(Loot));
  for (const auto& [type, added] : more.AutoActionedGear) {
    Operation& total = AutoActionedGear.GetOrCreate(type);
    total.Pieces += added.Pieces;
    total.Gold += added.Gold;
  }
}

float GetWorthPerMin(const Character& hero) {
  const config::StuffTables& stuff = hero.Context().stuff;
  const auto& monsters = stuff.MonstersBases.At(DungeonOf(hero).Level);
  const auto experience = [&monsters](config::MonsterType type) {
    return std::trunc(monsters.At(type).Experience);  // as for real kills
  };
  // The table says how many monsters of each type the hero kills per minute.
  using enum config::MonsterType;
  const config::OfflineModeParametersMap& kills = stuff.OfflineModeParameters;
  return kills.ExperienceMultiplier * (kills.Heavy * experience(Heavy) + kills.Melee * experience(Melee) +
                                       kills.Zerg * experience(Zerg) + kills.Range * experience(Range));
}

OfflineResult EarnOffline(double minutes, Player& account, const app::Gates& gates, const LootRecipient& recipient) {
  Character& hero = account.GetSelectedCharacter();
  const config::StuffTables& stuff = hero.Context().stuff;
  const config::DungeonLocation& dungeon = DungeonOf(hero);
  const int worth = static_cast<int>(Efficiency(hero) * GetWorthPerMin(hero) * minutes);
  OfflineResult result{.Dungeon = hero.CurrentLocation(),
                       .Minutes = minutes,
                       .Kills = static_cast<int>(stuff.OfflineModeParameters.KillsPerMin * minutes)};

  // The worth of all killed monsters pays for gear and gold. Once the gear is taken, only gold is left.
  LootManager loot(stuff, hero.Context().random);
  loot.SetLevel(std::min(dungeon.Level, hero.Level()));
  loot.AppendKilledMonsterWorth(worth, recipient);
  const int pieces = loot.TakeUndistributedGearCount();
  result.Loot = loot.GetUndistributedLoot(LootManager::Rest::PaidInGold, recipient);
  for (const LootInfo& gold : result.Loot) result.Soft += gold.Amount;

  // Early in the tutorial, heroes only earn gold.
  const bool isGoldOnly = !gates.IsOpen(app::Gate::IsSpawnMobLoot);
  if (!isGoldOnly && pieces > 0) FoundGear(account, loot, recipient, result).Collect(pieces);
  Grant(result.Loot, account, reason);

  if (!isGoldOnly) {
    constexpr int maxLevels = 1;  // that the hero can rise
    const int previousExperience = hero.Experience;
    const int experience = static_cast<int>(recipient.ExperienceMultiplier * static_cast<float>(worth));
    hero.AddExperienceLevelClamped(experience, maxLevels, reason);
    result.Experience = hero.Experience - previousExperience;
    account.Record().AwayExperience += result.Experience;
  }

  hero.Context().analytics.ReportEvent("offline_result", {{"time_offline", static_cast<int>(minutes * 60)},
                                                          {"location", dungeon.Id},
                                                          {"experience", result.Experience},
                                                          {"gold", result.Soft}});
  return result;
}

}  // namespace model
