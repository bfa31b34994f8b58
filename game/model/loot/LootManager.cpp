/*
 * Rolls the gear, gold and other rewards for monsters, bosses, chests, tower floors and portals.
 * SetLevel has to come first, as it sets the prices in Savings and the level around which ordinary
 * gear is rolled. Rewards of bosses, tower floors and dungeon chests begin with CashInSavings and
 * then add entries of their own. Where gold or stacks could then appear twice, CompactLoot merges
 * them as the last step. Views and the gold of destructible items leave Savings alone.
 */
#include "game/model/loot/LootManager.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/config/CurrencyItems.h"
#include "game/config/GameConstants.h"
#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/StuffTables.h"
#include "game/foundation/Weights.h"
#include "game/model/loot/CompactLoot.h"

namespace model {

using config::RarityEnum;

// Rounds down: 15 gold with a multiplier of 1.5 are 22.5, which gives 22.
static int Multiplied(int amount, float multiplier) {
  return static_cast<int>(static_cast<float>(amount) * multiplier);
}

// The tables and the random numbers are kept by reference, so both must outlive the manager.
LootManager::LootManager(const config::StuffTables& stuff, engine::Random& random)
    : Savings(stuff), stuff(stuff), items(stuff), random(random) {}

void LootManager::SetLevel(int value) {
  // Clamped first, because Savings looks up this level in the tables.
  level = stuff.Levels.Clamp(value);
  Savings.SetLevel(level);
}

// Savings

Loot LootManager::SpendSavings(const LootRecipient& recipient) {
  // Each piece lowers the credit by its price until the credit no longer exceeds it. With a price
  // of 40, savings of 100 give two pieces and leave 20, but savings of 80 give only one, as the
  // remaining 40 don't exceed 40.
  Loot loot;
  while (Savings.PayForGear()) loot.push_back(GetRandomGearLoot(items.GetRandomRarity(random), recipient));
  if (const int gold = Savings.TakeGold()) AddGold(loot, gold);
  return loot;
}

// The order matters: only what is left after buying gear turns into gold. A rest of 20.6 adds 20
// gold, and 0.6 stays saved. Gold savings too small for a heap stay saved as well.
Loot LootManager::CashInSavings(const LootRecipient& recipient) {
  Loot loot = SpendSavings(recipient);
  if (const int rest = Savings.TakeGearRest()) AddGold(loot, rest);
  return loot;
}

// Random gear. The order of the random numbers decides what drops, so don't change it.

LootInfo LootManager::GetRandomGearLoot(RarityEnum rarity, const LootRecipient& recipient) {
  const int gearLevel = GetRandomEquipmentLevel();
  return MakeGear(rarity, gearLevel, recipient);
}

LootInfo LootManager::GetBossGear(const LootRecipient& recipient) {
  constexpr bool isBoss = true;
  // The level is drawn before the rarity here, while ordinary gear gets its rarity first.
  const int gearLevel = RandomLevelNear(recipient.Level);
  const RarityEnum rarity = items.GetRandomRarity(random, isBoss);
  return MakeGear(rarity, gearLevel, recipient);
}

LootInfo LootManager::MakeGear(RarityEnum rarity, int gearLevel, const LootRecipient& recipient) {
  // Drawn in a statement of its own, so that the type surely comes before the random numbers used
  // inside GetRandomGear.
  const config::GearTypeEnum type = items.GetRandomGearType(random);
  return GearLootInfo(items.GetRandomGear(type, rarity, gearLevel, recipient.Wearer, random));
}

int LootManager::RandomLevelNear(int averageLevel) {
  // LootCredit weights its average price with the same offsets, so the price of a piece fits the
  // gear that drops.
  const auto& offsets = config::GameConstants::itemDropWeightByLevelOffset;
  const int offset = foundation::WeightedRandom<int>({offsets.begin(), offsets.end()}, random);
  // An offset of -2 turns level 10 into 8. Near the ends of the range, the result is clamped to a
  // level that items can have.
  return items.ClampItemLevel(averageLevel + offset);
}

// Rewards

void LootManager::AddRewardChests(Loot& loot, const std::vector<const config::RewardChestItem*>& chests,
                                  const LootRecipient& recipient) {
  for (const config::RewardChestItem* chest : chests)
    loot.push_back(LootInfo::FromItem(items.GetRewardFromChest(*chest, recipient.Wearer, random)));
}

void LootManager::AddSouls(Loot& loot, int amount) const {
  // Keeps empty stacks out of the loot when a boss has no souls.
  if (amount <= 0) return;
  loot.push_back(LootInfo::FromItem(items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, amount)));
}

Loot LootManager::GetDungeonBossLoot(const config::Location& location, const LootRecipient& recipient) {
  // Pays out first, so the gear from savings also takes its random numbers before the boss's
  // rewards do.
  Loot loot = CashInSavings(recipient);
  if (location.BossChests.empty())
    loot.push_back(GetBossGear(recipient));
  else
    AddRewardChests(loot, location.BossChests, recipient);
  AddSouls(loot, location.BossSouls);
  // Comes last because it moves items between the shared stacks. The uncompacted list must not be
  // used afterwards.
  return CompactLoot(loot);
}

Loot LootManager::GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient) {
  Loot loot = CashInSavings(recipient);
  AddRewardChests(loot, boss.RewardChests, recipient);
  AddSouls(loot, boss.BossSouls);
  AddGold(loot, Multiplied(boss.Gold, recipient.GoldMultiplier));
  return CompactLoot(loot);
}

Loot LootManager::GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient) {
  Loot loot = CashInSavings(recipient);
  AddRewardChests(loot, floor.RewardChests, recipient);
  // AddGold would append an entry even for 0, so a floor without gold skips it.
  if (floor.Gold > 0) AddGold(loot, Multiplied(floor.Gold, recipient.GoldMultiplier));
  return CompactLoot(loot);
}

Loot LootManager::GetChestLoot(const LootRecipient& recipient) {
  constexpr int chestWorth = 100;  // as if it were a monster
  // With multipliers of 1, this adds 50 points for gear and 50 for gold, which the next line pays
  // out together with earlier savings.
  Savings.Add(chestWorth, recipient);
  Loot loot = CashInSavings(recipient);
  // One piece is certain, however little was saved. CompactLoot isn't needed, as the list holds
  // only gear and at most one gold entry.
  loot.push_back(GetRandomGearLoot(items.GetRandomRarity(random), recipient));
  return loot;
}

Loot LootManager::GetLootFirstBoss(const LootRecipient& recipient) {
  const int lowestLevel = items.ClampItemLevel(1);
  Loot loot;
  // Both pieces are armguards, so the rare one competes with the common one for the same slot.
  for (const RarityEnum rarity : {RarityEnum::Rare, RarityEnum::Common})
    loot.push_back(GearLootInfo(
        items.GetRandomGear(config::GearTypeEnum::Armguard, rarity, lowestLevel, recipient.Wearer, random)));
  return loot;
}

Loot LootManager::GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards,
                                         const LootRecipient& recipient) {
  Loot loot;
  for (const config::ImprovedRewardChestMap* chest : rewards.Chests) {
    // Heroes of low levels get nothing from some chests.
    if (auto item = items.GetRewardFromChest(*chest, recipient.Wearer, recipient.Level, random))
      loot.push_back(LootInfo::FromItem(std::move(item)));
  }
  // The hero's multiplier raises gold but not crystals.
  if (rewards.Gold > 0) loot.push_back(SoftInfo(Multiplied(rewards.Gold, recipient.GoldMultiplier)));
  if (rewards.Crystals > 0) loot.push_back(HardInfo(rewards.Crystals));
  return loot;
}

// Rewards as shown before the fight. Chests are shown closed, as their contents are only rolled later.

static void AddToView(LootView& view, int gold, const std::vector<const config::RewardChestItem*>& chests) {
  if (gold > 0) view.push_back(std::make_shared<config::GoldItem>(gold));
  // The view gets copies of the chests, so it doesn't depend on the lifetime of the tables.
  for (const config::RewardChestItem* chest : chests) view.push_back(std::make_shared<config::RewardChestItem>(*chest));
}

LootView LootManager::GetLootViewForTower(const config::TowerRewards& floor, const LootRecipient& recipient) {
  LootView view;
  // Uses the same rounding as GetTowerLoot, so the gold shown matches the floor's own reward.
  // Savings may add more.
  AddToView(view, Multiplied(floor.Gold, recipient.GoldMultiplier), floor.RewardChests);
  return view;
}

LootView LootManager::GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const LootRecipient& recipient) const {
  LootView view{items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, boss.BossSouls)};
  AddToView(view, Multiplied(boss.Gold, recipient.GoldMultiplier), boss.RewardChests);
  return view;
}

// Destructible items

const config::DestructiblesLootMap* LootManager::DestructibleGold() const {
  const int lastLevel = static_cast<int>(stuff.DestructiblesLoot.Count());
  // Levels beyond the table use its last row: with 20 rows, level 30 reads row 20.
  return stuff.DestructiblesLoot.Find(std::min(level, lastLevel));
}

bool LootManager::HasDestructibleGold(engine::Random& gameRnd) const {
  const config::DestructiblesLootMap* gold = DestructibleGold();
  // If there is no row for the level, no random number is used up.
  return gold && gameRnd.NextFloat() < gold->Chance;
}

// Only call this after HasDestructibleGold has returned true at the same level, as the row is used
// without a check.
LootInfo LootManager::GetDestructibleGold(const LootRecipient& recipient, engine::Random& gameRnd) const {
  const config::DestructiblesLootMap& gold = *DestructibleGold();
  // The maximum itself is never rolled, unless it equals the minimum. From 5 to 8, the range is 3
  // and a random number of 10 gives 5 + 1 = 6. The lower limit of 1 prevents a division by zero
  // when both are equal.
  const int range = std::max(gold.AmountMax - gold.AmountMin, 1);
  const int amount = gold.AmountMin + gameRnd.Next() % range;
  return SoftInfo(Multiplied(amount, recipient.GoldMultiplier));
}

}  // namespace model
