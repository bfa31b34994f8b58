#pragma once
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootInfo.h"

namespace engine {
class Random;
}

namespace model {

// The hero who finds something. Gear is made for them, and some heroes find more.
struct LootRecipient {
  model::Wearer Wearer;
  int Level = 1;
  float GearMultiplier = 1, GoldMultiplier = 1, ExperienceMultiplier = 1;
};

// Turns the worth of killed monsters and opened chests into gold and gear, half and half. Gear drops when there is
// enough for a piece, gold when there is as much as a monster is worth: one gold for each point of its experience.
class LootManager {
 public:
  LootManager(const config::StuffTables& stuff, engine::Random& random, float lootPortion = 0.5f);

  void SetLevel(int level);  // of the dungeon, or of the hero if that is lower

  void AppendKilledMonsterWorth(int monsterWorth, const LootRecipient& recipient) { Append(monsterWorth, recipient); }
  void AppendOpenedChestWorth(const LootRecipient& recipient);
  bool ReadyToSpawnUndistributed() const;
  // Takes the gear and gold for which enough worth has accumulated. The rest of the gear's share stays or is paid in
  // gold.
  enum class Rest { Stays, PaidInGold };
  Loot GetUndistributedLoot(Rest rest, const LootRecipient& recipient);
  int TakeUndistributedGearCount();  // only returns their number; no gear is created

  // Random gear as dropped by monsters, or only its level
  LootInfo GetRandomGearLoot(config::RarityEnum rarity, const LootRecipient& recipient);
  int GetRandomEquipmentLevel() { return GetRandomEquipmentLevel(level); }

  // Rewards without the undistributed loot. The first boss gives one piece to wear and one to sell in the tutorial.
  Loot GetLootFirstBoss(const LootRecipient& recipient);
  Loot GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards, const LootRecipient& recipient);
  // Rewards at the end of a fight or in a chest, together with the undistributed loot
  Loot GetDungeonBossLoot(const config::DungeonLocation& location, const LootRecipient& recipient);
  Loot GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient);
  Loot GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient);
  Loot GetChestLoot(const LootRecipient& recipient);
  static LootView GetLootViewForTower(const config::TowerRewards& floor, const LootRecipient& recipient);
  LootView GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const LootRecipient& recipient) const;

  // Destructible items. They use the random numbers of the run, `gameRnd`.
  bool IsDestructibleHasLoot(engine::Random& gameRnd) const;
  LootInfo GetDestructiblesGold(const LootRecipient& recipient, engine::Random& gameRnd) const;

  static Loot CompactLoot(const Loot& loot);  // merges gold and identical resources

  float UndistributedLootWorth = 0, UndistributedGoldWorth = 0;  // the shares of gear and gold

 private:
  using Chests = std::vector<const config::RewardChestItem*>;

  void Append(int worth, const LootRecipient& recipient);
  void AddRewards(Loot& loot, const Chests& chests, int souls, const LootRecipient& recipient);
  LootInfo GetRandomGearLoot(const LootRecipient& recipient);
  LootInfo GetBossGear(const LootRecipient& recipient);
  int GetRandomEquipmentLevel(int aroundLevel);
  float CalculateMeanWorthByEquipmentLevel(int itemLevel) const;
  float CalculateMeanWorthByPlayerLevel(int heroLevel) const;

  const config::StuffTables& stuff;
  const ItemFactory items;
  engine::Random& random;
  const float lootPortion;  // the share of gear, 0 to 1

  int level = 0;
  float lootMeanWorth = 0, goldMeanWorth = 0;  // of a piece of gear and of a gold drop
  const config::DestructiblesLootMap* destructibles = nullptr;
};

}  // namespace model
