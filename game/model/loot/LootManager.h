#pragma once
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootInfo.h"

namespace engine {
class Random;
}

namespace model {

// The hero who finds something. Gear is made for them, and some heroes find more.
struct Finder {
  model::Wearer Wearer;
  int Level = 1;
  float GearMultiplier = 1, GoldMultiplier = 1, ExperienceMultiplier = 1;
};

// Turns the worth of killed monsters and opened chests into gold and gear, half and half. Gear drops when there is
// enough for a piece, gold when there is as much as a monster is worth. One point of experience is worth one gold.
class LootManager {
 public:
  LootManager(const config::StuffTables& stuff, engine::Random& random, float lootPortion = 0.5f);

  void SetLevel(int level);  // of the dungeon, or of the hero if that is lower

  void AppendKilledMonsterWorth(int monsterWorth, const Finder& finder) { Append(monsterWorth, finder); }
  void AppendOpenedChestWorth(const Finder& finder);
  bool ReadyToSpawnUndistributed() const;
  Loot GetUndistributedLoot(bool forced, const Finder& finder);  // `forced` pays the rest of the gear's share in gold
  int TakeUndistributedGear();                                   // only returns their number; no gear is created

  // Random gear as dropped by monsters, or only its level
  LootInfo GetRandomGearLoot(config::RarityEnum rarity, const Finder& finder);
  int GetRandomEquipmentLevel() { return GetRandomEquipmentLevel(level); }

  // Rewards at the end of a fight or in a chest, including loot not handed out yet
  Loot GetLootFirstBoss(const Finder& finder);  // rewards only; one piece to wear and one to sell in the tutorial
  Loot GetDungeonBossLoot(const config::DungeonLocation& location, const Finder& finder);
  Loot GetMazeBossLoot(const config::MazeBossInfo& boss, const Finder& finder);
  Loot GetTowerLoot(const config::TowerRewards& floor, const Finder& finder);
  Loot GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards, const Finder& finder);  // rewards only
  Loot GetChestLoot(const Finder& finder);
  static LootView GetLootViewForTower(const config::TowerRewards& floor, const Finder& finder);
  LootView GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const Finder& finder) const;

  // Destructible items
  bool IsDestructibleHasLoot(engine::Random& gameRnd) const;
  LootInfo GetDestructiblesGold(const Finder& finder, engine::Random& gameRnd) const;

  static Loot CompactLoot(const Loot& loot);  // merges gold and identical resources

  float UndistributedLootWorth = 0, UndistributedGoldWorth = 0;

 private:
  using Chests = std::vector<const config::RewardChestItem*>;

  void Append(int worth, const Finder& finder);
  void AddRewards(Loot& loot, const Chests& chests, int souls, const Finder& finder);
  LootInfo GetRandomGearLoot(const Finder& finder);
  LootInfo GetBossGear(const Finder& finder);
  int GetRandomEquipmentLevel(int around);
  float CalculateMeanWorthByEquipmentLevel(int itemLevel) const;
  float CalculateMeanWorthByPlayerLevel(int heroLevel) const;

  const config::StuffTables& stuff;
  const ItemFactory items;
  engine::Random& random;
  const float lootPortion;

  int level = 0;
  float lootMeanWorth = 0, goldMeanWorth = 0;  // of a piece of gear and of a gold drop
  const config::DestructiblesLootMap* destructibles = nullptr;
};

}  // namespace model
