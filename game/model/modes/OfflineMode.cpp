#include "game/model/modes/OfflineMode.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "game/app/Gates.h"
#include "game/foundation/Weights.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/items/Workshop.h"
#include "game/model/loot/LootManager.h"
#include "game/model/save/Save.h"

namespace model {

using config::RarityEnum;

OfflineMode::OfflineMode(Player& account, const app::Gates& gates)
    : account(account), hero(account.GetSelectedCharacter()), gates(gates), lastUpdate(hero.Record().LastUpdate) {}

// Time away

// Saves at least once a minute, so that a crash can't get more than one played minute paid again.
void OfflineMode::KeepTime() {
  if (isAway) return;
  const engine::DateTime now = hero.Context().clock.Time();
  const bool isNewMinute = now.Minute() != lastUpdate.Minute();
  lastUpdate = now;
  if (isNewMinute) hero.Context().Changed();
}

void OfflineMode::Leave() {
  if (!isAway) hero.Context().Changed();
  isAway = true;
}

double OfflineMode::PassedMinutes() const {
  if (!isAway || lastUpdate == engine::DateTime()) return 0;
  const double minutes = engine::TotalSeconds(hero.Context().clock.Time() - lastUpdate) / 60;
  return std::clamp<double>(minutes, 0, hero.Context().stuff.OfflineModeParameters.ContinueTime);
}

bool OfflineMode::ShowView() const {
  return PassedMinutes() >= hero.Context().stuff.OfflineModeParameters.SimulationTime;
}

// Earnings

const config::DungeonLocation& OfflineMode::Dungeon() const {
  return hero.Context().stuff.Dungeons.At(hero.CurrentLocation());
}

OfflineResult OfflineMode::ApplyOfflineResult(const Finder& finder) {
  const double minutes = PassedMinutes();
  isAway = false;
  lastUpdate = hero.Context().clock.Time();
  hero.Context().Changed();
  return minutes > 0 ? ApplyPassedMinutes(minutes, finder) : OfflineResult();
}

void OfflineResult::Add(OfflineResult more) {
  Minutes += more.Minutes;
  Experience += more.Experience;
  Soft += more.Soft;
  Kills += more.Kills;
  TotalGearObtained += more.TotalGearObtained;
  std::ranges::move(more.Loot, std::back_inserter(Loot));
  for (const auto& [type, done] : more.AutoActionedGear) {
    Operation& all = AutoActionedGear.GetOrCreate(type);
    all.Pieces += done.Pieces;
    all.Gold += done.Gold;
  }
}

void OfflineMode::MultiplyOfflineResult(OfflineResult& result, float multiplier, const Finder& finder) {
  result.Add(ApplyPassedMinutes(result.Minutes * std::max(multiplier - 1, 0.0f), finder));
}

float OfflineMode::GetWorthPerMin() const {
  const config::StuffTables& stuff = hero.Context().stuff;
  const config::OfflineModeParametersMap& weights = stuff.OfflineModeParameters;
  const auto& monsters = stuff.MonstersBases.At(Dungeon().Level);
  // Rounded down, as for real kills.
  const auto worth = [&monsters](config::MonsterType type) { return std::trunc(monsters.At(type).Experience); };
  using enum config::MonsterType;
  return weights.ExperienceMultiplier * (weights.Heavy * worth(Heavy) + weights.Melee * worth(Melee) +
                                         weights.Zerg * worth(Zerg) + weights.Range * worth(Range));
}

OfflineResult OfflineMode::ApplyPassedMinutes(double minutes, const Finder& finder) {
  const double share = std::max(0.05, std::pow(0.8, std::abs(hero.Level() - Dungeon().Level)));
  const int killsPerMinute = hero.Context().stuff.OfflineModeParameters.KillsPerMin;
  OfflineResult result{
      .Dungeon = hero.CurrentLocation(), .Minutes = minutes, .Kills = static_cast<int>(killsPerMinute * minutes)};
  ApplyLoot(static_cast<int>(share * GetWorthPerMin() * minutes), finder, result);
  hero.Context().analytics.Did("offline_result", {{"time_offline", static_cast<int>(minutes * 60)},
                                                  {"location", Dungeon().Id},
                                                  {"experience", result.Experience},
                                                  {"gold", result.Soft}});
  return result;
}

void OfflineMode::ApplyLoot(int worth, const Finder& finder, OfflineResult& result) {
  constexpr const char* reason = "offline_loot";
  LootManager loot(hero.Context().stuff, hero.Context().random);
  loot.SetLevel(std::min(Dungeon().Level, hero.Level()));
  loot.AppendKilledMonsterWorth(worth, finder);
  const int pieces = loot.TakeUndistributedGear();
  result.Loot = loot.GetUndistributedLoot(true, finder);
  for (const LootInfo& gold : result.Loot) result.Soft += gold.Amount;

  const bool isTaught = gates.IsOpen(app::Gate::IsSpawnMobLoot);
  if (isTaught && pieces > 0) TakeGear(pieces, loot, finder, result);
  Grant(result.Loot, account, reason);
  if (!isTaught) return;
  const int before = hero.Experience;
  hero.AddExperienceLevelClamped(static_cast<int>(finder.ExperienceMultiplier * static_cast<float>(worth)), 1, reason);
  result.Experience = hero.Experience - before;
}

// Gear that the player wants sold or recycled takes up no space. Of the rest, the bag takes the best that fits.
void OfflineMode::TakeGear(int pieces, LootManager& loot, const Finder& finder, OfflineResult& result) {
  result.TotalGearObtained = pieces;
  std::vector<RarityEnum> wanted = SortOut(pieces, loot, result);
  std::ranges::sort(wanted, std::greater());
  const auto room = static_cast<size_t>(std::max(0, hero.Inventory.FreeSpace()));
  std::map<RarityEnum, int> left;
  for (size_t i = 0; i < wanted.size(); ++i) {
    if (i < room)
      result.Loot.push_back(loot.GetRandomGearLoot(wanted[i], finder));
    else
      ++left[wanted[i]];
  }
  for (const auto& [rarity, count] : left) Sell(Why::OverflowSell, rarity, count, loot, result);
}

// Returns the rarities of the pieces to keep.
std::vector<RarityEnum> OfflineMode::SortOut(int pieces, LootManager& loot, OfflineResult& result) {
  using Wish = AutoOperationLootSetting::ActionType;
  std::vector<RarityEnum> wanted;
  const ItemFactory items(hero.Context().stuff);
  for (const auto& [rarity, count] : items.GetRandomRarityKits(pieces)) {
    const Wish wish = account.AutoOperationLootSetting.GetSetting(rarity);
    if (count == 0) continue;
    if (wish == Wish::Sell) {
      Sell(Why::AutoSell, rarity, count, loot, result);
    } else if (wish == Wish::Recycle) {
      Workshop(hero).RecycleNonExistentItems(rarity, loot.GetRandomEquipmentLevel(), count);
      result.AutoActionedGear.GetOrCreate(Why::AutoRecycle).Pieces += count;
    } else {
      wanted.insert(wanted.end(), static_cast<size_t>(count), rarity);
    }
  }
  return wanted;
}

void OfflineMode::Sell(Why why, RarityEnum rarity, int count, LootManager& loot, OfflineResult& result) {
  OfflineResult::Operation& sold = result.AutoActionedGear.GetOrCreate(why);
  sold.Pieces += count;
  sold.Gold += Workshop(hero).SellNonExistentItems(rarity, loot.GetRandomEquipmentLevel(), count);
}

}  // namespace model
