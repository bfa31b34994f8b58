#pragma once
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootInfo.h"

namespace engine {
class Random;
}

namespace model {

// Who finds something: it is made for him, and some find more.
struct Finder {
  model::Wearer Wearer;
  int Level = 1;
  float GearMultiplier = 1, GoldMultiplier = 1, ExperienceMultiplier = 1;
};

// Turns the worth of what was killed and opened into gold and gear. Half of it goes to each; gear drops when there is
// enough for a piece, gold when it is worth a monster. Worth is counted in experience: a point of it is one gold.
class LootManager {
 public:
  LootManager(const config::StuffTables& stuff, engine::Random& random, float lootPortion = 0.5f);

  void SetLevel(int level);  // that of the place, or of the hero where he is below it

  void AppendKilledMonsterWorth(int monsterWorth, const Finder& finder) { Append(monsterWorth, finder); }
  void AppendOpenedChestWorth(const Finder& finder);
  bool ReadyToSpawnUndistributed() const;
  Loot GetUndistributedLoot(bool forced, const Finder& finder);  // forced, the rest of the gear's share becomes gold
  int TakeUndistributedGear();                                   // so many pieces, for those who need not make them all

  // A piece as monsters have it, or only its level
  LootInfo GetRandomGearLoot(config::RarityEnum rarity, const Finder& finder);
  int GetRandomEquipmentLevel() { return GetRandomEquipmentLevel(level); }

  // What is won at the end of a fight, or found, with all that was not yet handed out
  Loot GetLootFirstBoss(const Finder& finder);  // a lesson shows how it is worn, and how the rest is sold
  Loot GetDungeonBossLoot(const config::DungeonLocation& location, const Finder& finder);
  Loot GetMazeBossLoot(const config::MazeBossInfo& boss, const Finder& finder);
  Loot GetTowerLoot(const config::TowerRewards& floor, const Finder& finder);
  Loot GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards, const Finder& finder);  // that alone
  Loot GetChestLoot(const Finder& finder);
  static LootView GetLootViewForTower(const config::TowerRewards& floor, const Finder& finder);
  LootView GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const Finder& finder) const;

  // Things that break
  bool IsDestructibleHasLoot(engine::Random& gameRnd) const;
  LootInfo GetDestructiblesGold(const Finder& finder, engine::Random& gameRnd) const;

  static Loot CompactLoot(const Loot& loot);  // gold and equal resources come once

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
  float lootMeanWorth = 0, goldMeanWorth = 0;  // of a piece of gear, and of a heap of gold
  const config::DestructiblesLootMap* destructibles = nullptr;
};

}  // namespace model
