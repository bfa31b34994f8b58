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

// Saves at least once a minute. After a crash, at most one played minute counts as time away.
void OfflineMode::UpdateLastPlayed() {
  if (isAway) return;
  const engine::DateTime now = hero.Context().clock.Time();
  const bool isNewMinute = now.Minute() != lastUpdate.Minute();
  lastUpdate = now;
  if (isNewMinute) hero.Context().MarkChanged();
}

void OfflineMode::StartTimeAway() {
  if (!isAway) hero.Context().MarkChanged();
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

OfflineResult OfflineMode::ApplyOfflineResult(const LootRecipient& recipient) {
  const double minutes = PassedMinutes();
  isAway = false;
  lastUpdate = hero.Context().clock.Time();
  hero.Context().MarkChanged();
  const ActionPause pause(account);  // the player has done nothing for these gains
  return minutes > 0 ? ApplyPassedMinutes(minutes, recipient) : OfflineResult();
}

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

void OfflineMode::MultiplyOfflineResult(OfflineResult& result, float multiplier, const LootRecipient& recipient) {
  result.Add(ApplyPassedMinutes(result.Minutes * std::max(multiplier - 1, 0.0f), recipient));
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

// Each level between the hero and the dungeon costs a fifth of the earnings, down to 5%.
OfflineResult OfflineMode::ApplyPassedMinutes(double minutes, const LootRecipient& recipient) {
  const double efficiency = std::max(0.05, std::pow(0.8, std::abs(hero.Level() - Dungeon().Level)));
  const int killsPerMinute = hero.Context().stuff.OfflineModeParameters.KillsPerMin;
  OfflineResult result{
      .Dungeon = hero.CurrentLocation(), .Minutes = minutes, .Kills = static_cast<int>(killsPerMinute * minutes)};
  ApplyLoot(static_cast<int>(efficiency * GetWorthPerMin() * minutes), recipient, result);
  hero.Context().analytics.ReportEvent("offline_result", {{"time_offline", static_cast<int>(minutes * 60)},
                                                          {"location", Dungeon().Id},
                                                          {"experience", result.Experience},
                                                          {"gold", result.Soft}});
  return result;
}

void OfflineMode::ApplyLoot(int worth, const LootRecipient& recipient, OfflineResult& result) {
  constexpr const char* reason = "offline_loot";
  LootManager loot(hero.Context().stuff, hero.Context().random);
  loot.SetLevel(std::min(Dungeon().Level, hero.Level()));
  loot.AppendKilledMonsterWorth(worth, recipient);
  const int pieces = loot.TakeUndistributedGearCount();
  result.Loot = loot.GetUndistributedLoot(LootManager::Rest::PaidInGold, recipient);
  for (const LootInfo& gold : result.Loot) result.Soft += gold.Amount;  // without the gear, only gold is left

  const bool isLootUnlocked = gates.IsOpen(app::Gate::IsSpawnMobLoot);
  if (isLootUnlocked && pieces > 0) CollectGear(pieces, loot, recipient, result);
  Grant(result.Loot, account, reason);
  if (!isLootUnlocked) return;
  const int previousExperience = hero.Experience;
  hero.AddExperienceLevelClamped(static_cast<int>(recipient.ExperienceMultiplier * static_cast<float>(worth)), 1,
                                 reason);
  result.Experience = hero.Experience - previousExperience;
  account.Record().AwayExperience += result.Experience;
}

// Gear that the player wants sold or recycled takes up no space. The rest goes into the bag, best pieces first. What
// doesn't fit is sold.
void OfflineMode::CollectGear(int pieces, LootManager& loot, const LootRecipient& recipient, OfflineResult& result) {
  result.TotalGearObtained = pieces;
  std::vector<RarityEnum> kept = SellOrRecycleUnwanted(pieces, loot, result);
  std::ranges::sort(kept, std::greater());
  const auto freeSpace = static_cast<size_t>(std::max(0, hero.Inventory.FreeSpace()));
  std::map<RarityEnum, int> overflow;
  for (size_t i = 0; i < kept.size(); ++i) {
    if (i < freeSpace)
      result.Loot.push_back(loot.GetRandomGearLoot(kept[i], recipient));
    else
      ++overflow[kept[i]];
  }
  for (const auto& [rarity, count] : overflow) Sell(OperationType::OverflowSell, rarity, count, loot, result);
}

// Returns the rarities of the pieces to keep.
std::vector<RarityEnum> OfflineMode::SellOrRecycleUnwanted(int pieces, LootManager& loot, OfflineResult& result) {
  using Action = AutoOperationLootSetting::ActionType;
  std::vector<RarityEnum> kept;
  const ItemFactory items(hero.Context().stuff);
  for (const auto& [rarity, count] : items.GetRandomRarityKits(pieces)) {
    const Action action = account.AutoOperationLootSetting.GetSetting(rarity);
    if (count == 0) continue;
    if (action == Action::Sell) {
      Sell(OperationType::AutoSell, rarity, count, loot, result);
    } else if (action == Action::Recycle) {
      Workshop(hero).RecycleNonExistentItems(rarity, loot.GetRandomEquipmentLevel(), count);
      result.AutoActionedGear.GetOrCreate(OperationType::AutoRecycle).Pieces += count;
    } else {
      kept.insert(kept.end(), static_cast<size_t>(count), rarity);
    }
  }
  return kept;
}

void OfflineMode::Sell(OperationType type, RarityEnum rarity, int count, LootManager& loot, OfflineResult& result) {
  OfflineResult::Operation& sold = result.AutoActionedGear.GetOrCreate(type);
  sold.Pieces += count;
  sold.Gold += Workshop(hero).SellNonExistentItems(rarity, loot.GetRandomEquipmentLevel(), count);
}

}  // namespace model
