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

// Decides what the hero gets from monsters, chests and destructible items.
//
// Ordinary monsters don't drop something each time. Instead, their worth is saved up. The worth of a monster is the
// experience it gives. One half of it is saved for gear, the other half for gold:
// - As soon as the savings for gear exceed the price of an average piece, they pay for a random piece.
// - As soon as the savings for gold exceed the worth of an average monster, they drop as gold, one for each point.
// Bosses, chests and tower floors pay out the savings in the same way, and add rewards of their own.
//
// Some names say "loot" where they only mean gear: UndistributedLootWorth, lootPortion and lootMeanWorth.
class LootManager {
 public:
  LootManager(const config::StuffTables& stuff, engine::Random& random, float lootPortion = 0.5f);

  // Call this first in each dungeon, with the level of the dungeon, or of the hero if that is lower. Gear that drops
  // has about this level, unless a function below says otherwise.
  void SetLevel(int level);

  // Saving
  void AppendKilledMonsterWorth(int monsterWorth, const LootRecipient& recipient);
  void AppendOpenedChestWorth(const LootRecipient& recipient);
  float UndistributedLootWorth = 0;  // saved for gear
  float UndistributedGoldWorth = 0;  // saved for gold

  // Paying out. What is saved for gear is rarely enough for an exact number of pieces. The rest of it stays saved, or
  // is paid in gold.
  enum class Rest { Stays, PaidInGold };
  Loot GetUndistributedLoot(Rest rest, const LootRecipient& recipient);
  // Uses up what is saved for gear, but only returns how many pieces it pays for. They aren't created.
  int TakeUndistributedGearCount();

  // Random gear, or only its level. Neither uses up savings.
  LootInfo GetRandomGearLoot(config::RarityEnum rarity, const LootRecipient& recipient);
  int GetRandomEquipmentLevel() { return GetRandomEquipmentLevel(level); }

  // Rewards that also pay out the savings. Gear of a dungeon's boss has about the hero's own level.
  Loot GetDungeonBossLoot(const config::DungeonLocation& location, const LootRecipient& recipient);
  Loot GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient);
  Loot GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient);
  Loot GetChestLoot(const LootRecipient& recipient);

  // Rewards that leave the savings alone. In the tutorial, the first boss gives one piece to wear and one to sell.
  Loot GetLootFirstBoss(const LootRecipient& recipient);
  Loot GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards, const LootRecipient& recipient);

  // Rewards as shown before the fight
  static LootView GetLootViewForTower(const config::TowerRewards& floor, const LootRecipient& recipient);
  LootView GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const LootRecipient& recipient) const;

  // Destructible items may contain gold. They use the random numbers of the run, `gameRnd`.
  bool IsDestructibleHasLoot(engine::Random& gameRnd) const;
  LootInfo GetDestructiblesGold(const LootRecipient& recipient, engine::Random& gameRnd) const;

 private:
  void AddToSavings(int worth, const LootRecipient& recipient);
  LootInfo GetRandomGearLoot(const LootRecipient& recipient);  // of random rarity
  LootInfo GetBossGear(const LootRecipient& recipient);
  LootInfo MakeGear(config::RarityEnum rarity, int gearLevel, const LootRecipient& recipient);  // of a random type
  int GetRandomEquipmentLevel(int averageLevel);
  void AddChests(Loot& loot, const std::vector<const config::RewardChestItem*>& chests, const LootRecipient& recipient);
  void AddSouls(Loot& loot, int amount) const;

  const config::StuffTables& stuff;
  const ItemFactory items;
  engine::Random& random;
  const float lootPortion;  // the part of all worth that is saved for gear, from 0 to 1

  // All of these depend on the level.
  int level = 0;
  float lootMeanWorth = 0;  // the price of an average piece of gear
  float goldMeanWorth = 0;  // the worth of an average monster
  const config::DestructiblesLootMap* destructibles = nullptr;
};

}  // namespace model
