#include "game/model/loot/LootManager.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/Random.h"
#include "game/config/CurrencyItems.h"
#include "game/config/GameConstants.h"
#include "game/foundation/Weights.h"
#include "game/model/loot/CompactLoot.h"

namespace model {

using config::RarityEnum;

namespace {

int Multiplied(int amount, float multiplier) {
  return static_cast<int>(static_cast<float>(amount) * multiplier);
}

// Removes the integer part from the savings and returns it.
int TakeWhole(float& savings) {
  const int whole = static_cast<int>(savings);
  savings -= static_cast<float>(whole);
  return whole;
}

class WeightedMean {
 public:
  void Add(float value, float weight) {
    sum += value * weight;
    weights += weight;
  }
  float Value() const { return sum / weights; }

 private:
  float sum = 0, weights = 0;
};

// The price of an average piece of gear of this level: an average base price, multiplied for each rarity, where common
// rarities count more.
float MeanPrice(const config::StuffTables& stuff, int itemLevel) {
  // The table doesn't contain all levels. If two are equally close, both count.
  const auto distance = [itemLevel](const config::EquipmentPricesMap& row) {
    return std::abs(row.ItemLevel - itemLevel);
  };
  const int shortestDistance = distance(*std::ranges::min_element(stuff.EquipmentPrices, {}, distance));
  WeightedMean basePrice;
  for (const config::EquipmentPricesMap& row : stuff.EquipmentPrices) {
    if (distance(row) == shortestDistance) basePrice.Add(static_cast<float>(row.Price), 1);
  }

  WeightedMean price;
  for (const auto& [rarity, weight] : stuff.ItemRarityWeights)
    price.Add(basePrice.Value() * stuff.ItemRaritiesPriceMultiplier.At(rarity), weight);
  return price.Value();
}

}  // namespace

LootManager::LootManager(const config::StuffTables& stuff, engine::Random& random)
    : stuff(stuff), items(stuff), random(random) {}

void LootManager::SetLevel(int value) {
  level = stuff.Levels.Clamp(value);
  const float previousPrice = gearPrice;

  // Dropped gear has a level near this one, so its average price depends on the levels around.
  WeightedMean price;
  for (const auto& [offset, weight] : config::GameConstants::itemDropWeightByLevelOffset)
    price.Add(MeanPrice(stuff, items.ClampItemLevel(level + offset)), weight);
  gearPrice = price.Value();

  // Gear of lower levels is cheaper. What was saved at a higher level would now pay for a whole bag of weak gear, so it
  // becomes gold.
  if (gearPrice < previousPrice) {
    SavedForGold += SavedForGear;
    SavedForGear = 0;
  }

  monsterWorth = stuff.MonstersBases.At(level).At(config::MonsterType::Melee).Experience;
  const int lastDestructiblesLevel = static_cast<int>(stuff.DestructiblesLoot.Count());
  destructibles = &stuff.DestructiblesLoot.At(std::min(level, lastDestructiblesLevel));
}

// Savings

void LootManager::AppendKilledMonsterWorth(int worth, const LootRecipient& recipient) {
  const float half = static_cast<float>(worth) / 2;
  SavedForGear += half * recipient.GearMultiplier;
  SavedForGold += half * recipient.GoldMultiplier;
}

Loot LootManager::GetUndistributedLoot(Rest rest, const LootRecipient& recipient) {
  if (gearPrice <= 0) throw std::logic_error("Call LootManager::SetLevel before asking for loot");
  Loot loot;

  while (SavedForGear > gearPrice) {
    loot.push_back(GetRandomGearLoot(items.GetRandomRarity(random), recipient));
    SavedForGear -= gearPrice;
  }
  if (rest == Rest::PaidInGold && SavedForGear >= 1) AddGold(loot, TakeWhole(SavedForGear));

  if (SavedForGold > monsterWorth) AddGold(loot, TakeWhole(SavedForGold));
  return loot;
}

int LootManager::TakeUndistributedGearCount() {
  const int pieces = static_cast<int>(SavedForGear / gearPrice);
  SavedForGear -= static_cast<float>(pieces) * gearPrice;
  return pieces;
}

// Random gear. The order of the random numbers decides what drops, so don't change it.

LootInfo LootManager::GetRandomGearLoot(RarityEnum rarity, const LootRecipient& recipient) {
  const int gearLevel = GetRandomEquipmentLevel();
  return MakeGear(rarity, gearLevel, recipient);
}

LootInfo LootManager::GetBossGear(const LootRecipient& recipient) {
  constexpr bool isBoss = true;
  const int gearLevel = RandomLevelNear(recipient.Level);
  const RarityEnum rarity = items.GetRandomRarity(random, isBoss);
  return MakeGear(rarity, gearLevel, recipient);
}

LootInfo LootManager::MakeGear(RarityEnum rarity, int gearLevel, const LootRecipient& recipient) {
  const config::GearTypeEnum type = items.GetRandomGearType(random);
  return GearLootInfo(items.GetRandomGear(type, rarity, gearLevel, recipient.Wearer, random));
}

int LootManager::RandomLevelNear(int averageLevel) {
  const auto& offsets = config::GameConstants::itemDropWeightByLevelOffset;
  const int offset = foundation::WeightedRandom<int>({offsets.begin(), offsets.end()}, random);
  return items.ClampItemLevel(averageLevel + offset);
}

// Rewards

void LootManager::AddRewardChests(Loot& loot, const std::vector<const config::RewardChestItem*>& chests,
                                  const LootRecipient& recipient) {
  for (const config::RewardChestItem* chest : chests)
    loot.push_back(LootInfo::FromItem(items.GetRewardFromChest(*chest, recipient.Wearer, random)));
}

void LootManager::AddSouls(Loot& loot, int amount) const {
  if (amount <= 0) return;
  loot.push_back(LootInfo::FromItem(items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, amount)));
}

Loot LootManager::GetDungeonBossLoot(const config::DungeonLocation& location, const LootRecipient& recipient) {
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  if (location.BossChests.empty())
    loot.push_back(GetBossGear(recipient));
  else
    AddRewardChests(loot, location.BossChests, recipient);
  AddSouls(loot, location.BossSouls);
  return CompactLoot(loot);
}

Loot LootManager::GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient) {
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  AddRewardChests(loot, boss.RewardChests, recipient);
  AddSouls(loot, boss.BossSouls);
  AddGold(loot, Multiplied(boss.Gold, recipient.GoldMultiplier));
  return CompactLoot(loot);
}

Loot LootManager::GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient) {
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  AddRewardChests(loot, floor.RewardChests, recipient);
  if (floor.Gold > 0) AddGold(loot, Multiplied(floor.Gold, recipient.GoldMultiplier));
  return CompactLoot(loot);
}

Loot LootManager::GetChestLoot(const LootRecipient& recipient) {
  constexpr int chestWorth = 100;  // as if it were a monster
  AppendKilledMonsterWorth(chestWorth, recipient);
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  loot.push_back(GetRandomGearLoot(items.GetRandomRarity(random), recipient));
  return loot;
}

Loot LootManager::GetLootFirstBoss(const LootRecipient& recipient) {
  const int lowestLevel = items.ClampItemLevel(1);
  Loot loot;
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
  if (rewards.Gold > 0) loot.push_back(SoftInfo(Multiplied(rewards.Gold, recipient.GoldMultiplier)));
  if (rewards.Crystals > 0) loot.push_back(HardInfo(rewards.Crystals));
  return loot;
}

// Rewards as shown before the fight. Chests are shown closed, as their contents are only rolled later.

static void AddToView(LootView& view, int gold, const std::vector<const config::RewardChestItem*>& chests) {
  if (gold > 0) view.push_back(std::make_shared<config::GoldItem>(gold));
  for (const config::RewardChestItem* chest : chests) view.push_back(std::make_shared<config::RewardChestItem>(*chest));
}

LootView LootManager::GetLootViewForTower(const config::TowerRewards& floor, const LootRecipient& recipient) {
  LootView view;
  AddToView(view, Multiplied(floor.Gold, recipient.GoldMultiplier), floor.RewardChests);
  return view;
}

LootView LootManager::GetLootViewForMazeBoss(const config::MazeBossInfo& boss, const LootRecipient& recipient) const {
  LootView view{items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, boss.BossSouls)};
  AddToView(view, Multiplied(boss.Gold, recipient.GoldMultiplier), boss.RewardChests);
  return view;
}

// Destructible items

bool LootManager::IsDestructibleHasLoot(engine::Random& gameRnd) const {
  return destructibles && gameRnd.NextFloat() < destructibles->Chance;
}

LootInfo LootManager::GetDestructiblesGold(const LootRecipient& recipient, engine::Random& gameRnd) const {
  const int range = std::max(destructibles->AmountMax - destructibles->AmountMin, 1);
  const int amount = destructibles->AmountMin + gameRnd.Next() % range;
  return SoftInfo(Multiplied(amount, recipient.GoldMultiplier));
}

}  // namespace model
