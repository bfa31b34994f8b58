#pragma once
#include "game/model/loot/LootCredit.h"
#include "game/model/loot/LootPiece.h"

namespace config {
struct DestructiblesLootRow;
struct InvasionPortalsRewards;
struct Location;
struct MazeBossInfo;
struct RewardChestItem;
struct TowerRewards;
}  // namespace config
namespace engine {
class Random;
}

namespace model {

// Decides what the hero gets from monsters, chests and destructible items.
//
// Ordinary monsters don't drop something each time. Their worth is saved up until it is enough; see LootCredit.
// Bosses, chests and tower floors also pay out what is saved, and add rewards of their own.
class LootRules {
 public:
  LootRules(const config::Tables& tables, engine::Random& random);

  // Call this first in each dungeon, with the level of the dungeon, or of the hero if that is lower. Gear that drops
  // has about this level, unless a function below says otherwise.
  void SetLevel(int level);

  // Call Credit.Add for every monster that is killed.
  LootCredit credit;
  Loot TakeEarnedLoot(const LootRecipient& recipient);  // all gear and gold that the credit is enough for, if any
  Loot CashIn(const LootRecipient& recipient);          // the same, and what is then left for gear is paid in gold

  // Random gear, which doesn't cost any credit
  LootPiece GetRandomGearLoot(config::RarityEnum rarity, const LootRecipient& recipient);

  // Rewards that also cash in the credit. Gear of a dungeon's boss has about the hero's own level. Take the random
  // numbers from the hero's `Rolls`, so that players can't repeat a victory until they like its reward.
  Loot GetDungeonBossLoot(const config::Location& location, const LootRecipient& recipient, engine::Random roll);
  Loot GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient, engine::Random roll);
  Loot GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient, engine::Random roll);
  Loot GetChestLoot(const LootRecipient& recipient);  // of a chest in the dungeon

  // Rewards that leave the credit alone. In the tutorial, the first boss gives one piece to wear and one to sell.
  Loot GetLootFirstBoss(const LootRecipient& recipient);
  Loot GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards, const LootRecipient& recipient,
                              engine::Random roll);

  // Rewards as shown before the fight
  static ShownLoot GetLootViewForTower(const config::TowerRewards& floor, const LootRecipient& recipient);
  ShownLoot GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const LootRecipient& recipient) const;

  // Some destructible items contain gold. `gameRnd` has the random numbers of the run.
  bool HasDestructibleGold(engine::Random& gameRnd) const;
  LootPiece GetDestructibleGold(const LootRecipient& recipient, engine::Random& gameRnd) const;

 private:
  const config::DestructiblesLootRow* DestructibleGold() const;  // null before the first dungeon
  LootPiece GetBossGear(const LootRecipient& recipient, engine::Random& roll) const;
  LootPiece MakeGear(config::RarityEnum rarity, int gearLevel, const LootRecipient& recipient,
                     engine::Random& roll) const;  // of a random type
  int RandomLevelNear(int averageLevel, engine::Random& roll) const;
  void AddRewardChests(Loot& loot, const std::vector<const config::RewardChestItem*>& chests,
                       const LootRecipient& recipient, engine::Random& roll) const;
  void AddSouls(Loot& loot, int amount) const;

  const config::Tables& tables;
  const ItemFactory items;
  engine::Random& random;
  int level = 0;
};

}  // namespace model
