#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "game/model/loot/LootInfo.h"

namespace app {
class Gates;
}
namespace config {
struct DungeonLocation;
}

namespace model {

class Character;
class LootManager;
struct LootRecipient;

// Earnings from while the player was away. The hero already has them.
struct OfflineResult {
  enum class AutoOperationType { AutoSell, AutoRecycle, OverflowSell };  // what happened to gear that wasn't kept
  struct Operation {
    int Pieces = 0, Gold = 0;
  };

  int Dungeon = 0;  // where the hero fought; they may have moved on since
  double Minutes = 0;
  int Experience = 0, Soft = 0, Kills = 0, TotalGearObtained = 0;
  model::Loot Loot;
  engine::OrderedMap<AutoOperationType, Operation> AutoActionedGear;

  void Add(OfflineResult more);
};

// While the player is away, the hero fights on in their current dungeon. The save has the time up to which the hero was
// played or paid. Time since then is paid once, when the player returns; nothing if the clock was set back.
class OfflineMode {
 public:
  OfflineMode(Player& account, const app::Gates& gates);  // the player still counts as away

  void UpdateLastPlayed();  // call every frame; does nothing until time away is paid
  void StartTimeAway();     // the player is away from now on
  bool ShowView() const;    // true if there is enough to show the player
  OfflineResult ApplyOfflineResult(const LootRecipient& recipient);
  // Pays for the same time again until the total is `multiplier` times as much. The result then shows the total.
  void MultiplyOfflineResult(OfflineResult& result, float multiplier, const LootRecipient& recipient);

  float GetWorthPerMin() const;  // experience per minute in the current dungeon

 private:
  using OperationType = OfflineResult::AutoOperationType;

  const config::DungeonLocation& Dungeon() const;
  double PassedMinutes() const;
  OfflineResult ApplyPassedMinutes(double minutes, const LootRecipient& recipient);
  void ApplyLoot(int worth, const LootRecipient& recipient, OfflineResult& result);
  void CollectGear(int pieces, LootManager& loot, const LootRecipient& recipient, OfflineResult& result);
  std::vector<config::RarityEnum> SellOrRecycleUnwanted(int pieces, LootManager& loot, OfflineResult& result);
  void Sell(OperationType type, config::RarityEnum rarity, int count, LootManager& loot, OfflineResult& result);

  Player& account;
  Character& hero;
  const app::Gates& gates;
  engine::DateTime& lastUpdate;
  bool isAway = true;
};

}  // namespace model
