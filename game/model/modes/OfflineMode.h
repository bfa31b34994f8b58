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
struct Finder;

// What the hero has earned while nobody played. He has it already.
struct OfflineResult {
  enum class AutoOperationType { AutoSell, AutoRecycle, OverflowSell };  // of gear that he has not kept
  struct Operation {
    int Pieces = 0, Gold = 0;
  };

  int Dungeon = 0;  // where he fought: he may stand before the next one once this is read
  double Minutes = 0;
  int Experience = 0, Soft = 0, Kills = 0, TotalGearObtained = 0;
  model::Loot Loot;
  engine::OrderedMap<AutoOperationType, Operation> AutoActionedGear;

  void Add(OfflineResult more);
};

// While nobody plays, the hero fights on in his dungeon. Each save carries the moment until which he was played or
// paid. For the time since then he is paid once, when the player is back; a clock that was set back owes him nothing.
class OfflineMode {
 public:
  OfflineMode(Player& account, const app::Gates& gates);  // of a hero whom nobody plays yet

  void KeepTime();        // each frame; until he is paid, his time stands still
  void Leave();           // nobody plays from here on
  bool ShowView() const;  // whether he is owed so much that the player is told
  OfflineResult ApplyOfflineResult(const Finder& finder);
  // Pays the same time again, until he has so many times as much. The result tells it all.
  void MultiplyOfflineResult(OfflineResult& result, float multiplier, const Finder& finder);

  float GetWorthPerMin() const;  // the experience that his dungeon gives in a minute

 private:
  using Why = OfflineResult::AutoOperationType;

  const config::DungeonLocation& Dungeon() const;
  double PassedMinutes() const;
  OfflineResult ApplyPassedMinutes(double minutes, const Finder& finder);
  void ApplyLoot(int worth, const Finder& finder, OfflineResult& result);
  void TakeGear(int pieces, LootManager& loot, const Finder& finder, OfflineResult& result);
  std::vector<config::RarityEnum> SortOut(int pieces, LootManager& loot, OfflineResult& result);
  void Sell(Why why, config::RarityEnum rarity, int count, LootManager& loot, OfflineResult& result);

  Player& account;
  Character& hero;
  const app::Gates& gates;
  engine::DateTime& lastUpdate;
  bool isAway = true;
};

}  // namespace model
