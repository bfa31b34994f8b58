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
// Ordinary monsters don't drop something each time. Instead, their worth is saved up, one half for gear and the other
// half for gold. The worth of a monster is the experience it gives.
// - As soon as the savings for gear exceed the price of an average piece, a random piece drops.
// - As soon as the savings for gold exceed the worth of an average monster, they drop as gold, one for each point.
// Bosses, chests and tower floors pay out the savings in the same way, and add rewards of their own.
class LootManager {
 public:
  LootManager(const config::StuffTables& stuff, engine::Random& random);

  // Call this first in each dungeon, with the level of the dungeon, or of the hero if that is lower. Gear that drops
  // has about this level, unless a function below says otherwise.
  void SetLevel(int level);

  void AppendKilledMonsterWorth(int worth, const LootRecipient& recipient);
  float SavedForGear = 0;
  float SavedForGold = 0;

  // Pays out the savings. What is saved for gear is rarely enough for an exact number of pieces. The rest of it stays
  // saved, or is paid in gold.
  enum class Rest { Stays, PaidInGold };
  Loot GetUndistributedLoot(Rest rest, const LootRecipient& recipient);
  // Only uses up what is saved for gear. Returns how many pieces it pays for, without creating them.
  int TakeUndistributedGearCount();

  // Random gear, or only its level. Neither uses up savings.
  LootInfo GetRandomGearLoot(config::RarityEnum rarity, const LootRecipient& recipient);
  int GetRandomEquipmentLevel() { return RandomLevelNear(level); }

  // Rewards that also pay out the savings. Gear of a dungeon's boss has about the hero's own level.
  Loot GetDungeonBossLoot(const config::DungeonLocation& location, const LootRecipient& recipient);
  Loot GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient);
  Loot GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient);
  Loot GetChestLoot(const LootRecipient& recipient);  // of a chest in the dungeon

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
  LootInfo GetBossGear(const LootRecipient& recipient);
  LootInfo MakeGear(config::RarityEnum rarity, int gearLevel, const LootRecipient& recipient);  // of a random type
  int RandomLevelNear(int averageLevel);
  void AddRewardChests(Loot& loot, const std::vector<const config::RewardChestItem*>& chests,
                       const LootRecipient& recipient);
  void AddSouls(Loot& loot, int amount) const;

  const config::StuffTables& stuff;
  const ItemFactory items;
  engine::Random& random;

  // All of these depend on the level.
  int level = 0;
  float gearPrice = 0;     // of an average piece
  float monsterWorth = 0;  // of an average monster
  const config::DestructiblesLootMap* destructibles = nullptr;
};

}  // namespace model
