#pragma once
#include "engine/core/OrderedMap.h"
#include "game/model/loot/LootInfo.h"

namespace app {
class Gates;
}

namespace model {

class Character;
class Player;
struct LootRecipient;

// What a hero has earned while the player was away. They already have it; this is for the report.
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

// Calculates what the selected hero earns in this time if they fight in their current dungeon, and gives it to them.
OfflineResult EarnOffline(double minutes, Player& account, const app::Gates& gates, const LootRecipient& recipient);

// The experience that the hero would earn per minute if they had the level of their dungeon.
float GetWorthPerMin(const Character& hero);

}  // namespace model
