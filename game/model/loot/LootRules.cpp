/*
 * Works out what kills, chests, bosses and tower floors pay, and how rewards look before a fight.
 * TakeEarnedLoot turns saved credit into gear and gold, CashIn builds on it, and the methods for
 * bosses, tower floors and dungeon chests start with CashIn before they add their own rewards.
 * What the credit pays for draws on the shared `random`, while methods with a `roll` parameter
 * draw their own rewards from that. `level` steers the gear bought with credit and the gold in
 * destructible items, so SetLevel has to come first.
 */
#include "game/model/loot/LootRules.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/config/CurrencyItems.h"
#include "game/config/GameConstants.h"
#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/Tables.h"
#include "game/foundation/Weights.h"
#include "game/model/loot/CompactLoot.h"

namespace model {

using config::RarityEnum;

static int Multiplied(int amount, float multiplier) {
  // The cast cuts off the fraction: 15 gold with a multiplier of 1.5 is 22.5, so the hero gets 22.
  // A float is exact for whole numbers up to about 16.7 million.
  return static_cast<int>(static_cast<float>(amount) * multiplier);
}

LootRules::LootRules(const config::Tables& tables, engine::Random& random)
    : credit(tables), tables(tables), items(tables), random(random) {}

void LootRules::SetLevel(int value) {
  // The credit gets the clamped level as well, so that both work with the same one.
  level = tables.levels.Clamp(value);
  credit.SetLevel(level);
}

// Credit for monsters

Loot LootRules::TakeEarnedLoot(const LootRecipient& recipient) {
  Loot loot;
  while (credit.PayForGear()) loot.push_back(GetRandomGearLoot(items.GetRandomRarity(random), recipient));
  // Zero means that no gold has been earned, and then the loot gets no entry for it.
  if (const int gold = credit.TakeGold()) AddGold(loot, gold);
  return loot;
}

Loot LootRules::CashIn(const LootRecipient& recipient) {
  Loot loot = TakeEarnedLoot(recipient);
  // This has to follow TakeEarnedLoot, which has by then bought every piece that the credit could
  // pay for. Just the remainder is turned into gold.
  if (const int rest = credit.TakeGearRest()) AddGold(loot, rest);
  return loot;
}

// Random gear. The order of the random numbers decides what drops, so don't change it.

LootPiece LootRules::GetRandomGearLoot(RarityEnum rarity, const LootRecipient& recipient) {
  const int gearLevel = RandomLevelNear(level, random);
  return MakeGear(rarity, gearLevel, recipient, random);
}

LootPiece LootRules::GetBossGear(const LootRecipient& recipient, engine::Random& roll) const {
  constexpr bool isBoss = true;
  // Here the level is rolled before the rarity. For GetRandomGearLoot it is the other way round,
  // because its callers roll the rarity first.
  const int gearLevel = RandomLevelNear(recipient.level, roll);
  const RarityEnum rarity = items.GetRandomRarity(roll, isBoss);
  return MakeGear(rarity, gearLevel, recipient, roll);
}

LootPiece LootRules::MakeGear(RarityEnum rarity, int gearLevel, const LootRecipient& recipient,
                              engine::Random& roll) const {
  // Rolled in a statement of its own. C++ doesn't fix the order in which arguments are evaluated,
  // so two rolls within one call could swap their numbers.
  const config::GearTypeEnum type = items.GetRandomGearType(roll);
  return GearLoot(items.GetRandomGear(type, rarity, gearLevel, recipient.wearer, roll));
}

int LootRules::RandomLevelNear(int averageLevel, engine::Random& roll) const {
  const auto& offsets = config::GameConstants::itemDropWeightByLevelOffset;
  const int offset = foundation::WeightedRandom<int>({offsets.begin(), offsets.end()}, roll);
  // An offset can lead out of the range of item levels. For example, level 1 with an offset of -2
  // would be -1 without the clamp.
  return items.ClampItemLevel(averageLevel + offset);
}

// Rewards

void LootRules::AddRewardChests(Loot& loot, const std::vector<const config::RewardChestItem*>& chests,
                                const LootRecipient& recipient, engine::Random& roll) const {
  // `roll` is passed on by reference, so each chest continues with the numbers after those of the
  // chest before it.
  for (const config::RewardChestItem* chest : chests)
    loot.push_back(LootPiece::FromItem(items.GetRewardFromChest(*chest, recipient.wearer, roll)));
}

void LootRules::AddSouls(Loot& loot, int amount) const {
  if (amount <= 0) return;
  loot.push_back(LootPiece::FromItem(items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, amount)));
}

Loot LootRules::GetDungeonBossLoot(const config::Location& location, const LootRecipient& recipient,
                                   engine::Random roll) {
  // The credit is paid from the shared random numbers and doesn't touch `roll`. So the boss's own
  // reward doesn't depend on how much credit was saved up.
  Loot loot = CashIn(recipient);
  if (location.bossChests.empty())
    loot.push_back(GetBossGear(recipient, roll));
  else
    AddRewardChests(loot, location.bossChests, recipient, roll);
  AddSouls(loot, location.bossSouls);
  return CompactLoot(loot);
}

Loot LootRules::GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient, engine::Random roll) {
  Loot loot = CashIn(recipient);
  AddRewardChests(loot, boss.rewardChests, recipient, roll);
  AddSouls(loot, boss.bossSouls);
  AddGold(loot, Multiplied(boss.gold, recipient.goldMultiplier));
  return CompactLoot(loot);
}

Loot LootRules::GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient, engine::Random roll) {
  Loot loot = CashIn(recipient);
  AddRewardChests(loot, floor.rewardChests, recipient, roll);
  if (floor.gold > 0) AddGold(loot, Multiplied(floor.gold, recipient.goldMultiplier));
  return CompactLoot(loot);
}

Loot LootRules::GetChestLoot(const LootRecipient& recipient) {
  constexpr int chestWorth = 100;  // as if it were a monster
  // Must come before CashIn, which then pays out this worth together with what was already saved.
  credit.Add(chestWorth, recipient);
  Loot loot = CashIn(recipient);
  // Comes on top of the credit, so a chest holds at least one piece of gear.
  loot.push_back(GetRandomGearLoot(items.GetRandomRarity(random), recipient));
  return loot;
}

Loot LootRules::GetLootFirstBoss(const LootRecipient& recipient) {
  // Clamping 1 gives the lowest level that items can have. Both pieces are of the same type, so
  // the hero can wear one of them at a time.
  const int lowestLevel = items.ClampItemLevel(1);
  Loot loot;
  for (const RarityEnum rarity : {RarityEnum::Rare, RarityEnum::Common})
    loot.push_back(
        GearLoot(items.GetRandomGear(config::GearTypeEnum::Armguard, rarity, lowestLevel, recipient.wearer, random)));
  return loot;
}

Loot LootRules::GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards, const LootRecipient& recipient,
                                       engine::Random roll) {
  Loot loot;
  for (const config::ImprovedRewardChestRow* chest : rewards.chests) {
    // Heroes of low levels get nothing from some chests.
    if (auto item = items.GetRewardFromChest(*chest, recipient.wearer, recipient.level, roll))
      loot.push_back(LootPiece::FromItem(std::move(item)));
  }
  if (rewards.gold > 0) loot.push_back(GoldLoot(Multiplied(rewards.gold, recipient.goldMultiplier)));
  // The recipient's multiplier applies to gold but not to crystals.
  if (rewards.crystals > 0) loot.push_back(CrystalLoot(rewards.crystals));
  return loot;
}

// Rewards as shown before the fight. Chests are shown closed, as their contents are only rolled later.

static void AddToView(ShownLoot& view, int gold, const std::vector<const config::RewardChestItem*>& chests) {
  if (gold > 0) view.push_back(std::make_shared<config::GoldItem>(gold));
  // The view shares ownership of its entries, but the tables only lend plain pointers. So each
  // chest is copied.
  for (const config::RewardChestItem* chest : chests) view.push_back(std::make_shared<config::RewardChestItem>(*chest));
}

ShownLoot LootRules::GetLootViewForTower(const config::TowerRewards& floor, const LootRecipient& recipient) {
  ShownLoot view;
  // Shows the floor's own rewards only. What CashIn adds from the credit isn't known before the
  // fight.
  AddToView(view, Multiplied(floor.gold, recipient.goldMultiplier), floor.rewardChests);
  return view;
}

ShownLoot LootRules::GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const LootRecipient& recipient) const {
  ShownLoot view{items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, boss.bossSouls)};
  AddToView(view, Multiplied(boss.gold, recipient.goldMultiplier), boss.rewardChests);
  return view;
}

// Destructible items

const config::DestructiblesLootRow* LootRules::DestructibleGold() const {
  // Levels beyond the table use its last row: with 20 rows, level 25 reads row 20.
  const int lastLevel = static_cast<int>(tables.destructiblesLoot.Count());
  return tables.destructiblesLoot.Find(std::min(level, lastLevel));
}

bool LootRules::HasDestructibleGold(engine::Random& gameRnd) const {
  const config::DestructiblesLootRow* gold = DestructibleGold();
  // Without a row, this stops before it draws a number.
  return gold && gameRnd.NextFloat() < gold->Chance;
}

LootPiece LootRules::GetDestructibleGold(const LootRecipient& recipient, engine::Random& gameRnd) const {
  // Ask HasDestructibleGold first, because the row is used here without a check for null.
  const config::DestructiblesLootRow& gold = *DestructibleGold();
  // At least 1, because a remainder by zero is undefined. If both amounts are 5, the range is 1
  // and the result is 5.
  const int range = std::max(gold.AmountMax - gold.AmountMin, 1);
  const int amount = gold.AmountMin + gameRnd.Next() % range;
  return GoldLoot(Multiplied(amount, recipient.goldMultiplier));
}

}  // namespace model
