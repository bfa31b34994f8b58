#include "game/model/loot/LootManager.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/core/Random.h"
#include "game/config/CurrencyItems.h"
#include "game/config/GameConstants.h"
#include "game/foundation/Weights.h"
#include "game/model/items/Stackable.h"

namespace model {

using config::RarityEnum;

namespace {

constexpr int chestWorth = 100;

// Removes the integer part and returns it.
int TakeWhole(float& worth) {
  const int whole = static_cast<int>(worth);
  worth -= static_cast<float>(whole);
  return whole;
}

int Multiplied(int amount, float multiplier) {
  return static_cast<int>(static_cast<float>(amount) * multiplier);
}

void AddGold(Loot& loot, int amount) {
  const auto gold = std::ranges::find(loot, LootInfo::Kinds::Soft, &LootInfo::Kind);
  if (gold == loot.end())
    loot.push_back(SoftInfo(amount));
  else
    gold->Amount += amount;
}

}  // namespace

LootManager::LootManager(const config::StuffTables& stuff, engine::Random& random, float lootPortion)
    : stuff(stuff), items(stuff), random(random), lootPortion(std::clamp(lootPortion, 0.0f, 1.0f)) {}

// Worth

void LootManager::SetLevel(int value) {
  const float worthBefore = lootMeanWorth;
  level = stuff.Levels.Clamp(value);
  lootMeanWorth = CalculateMeanWorthByPlayerLevel(level);
  // Otherwise, the worth of strong monsters would fill the bag with weak gear.
  if (lootMeanWorth < worthBefore) UndistributedGoldWorth += std::exchange(UndistributedLootWorth, 0.0f);
  goldMeanWorth = stuff.MonstersBases.At(level).At(config::MonsterType::Melee).Experience;
  destructibles = &stuff.DestructiblesLoot.At(std::min(level, static_cast<int>(stuff.DestructiblesLoot.Count())));
}

// Average price of gear of this level, or of the closest levels in the table.
float LootManager::CalculateMeanWorthByEquipmentLevel(int itemLevel) const {
  const auto distance = [itemLevel](const config::EquipmentPricesMap& row) {
    return std::abs(row.ItemLevel - itemLevel);
  };
  const int nearest = distance(*std::ranges::min_element(stuff.EquipmentPrices, {}, distance));
  float price = 0, rows = 0;
  for (const config::EquipmentPricesMap& row : stuff.EquipmentPrices) {
    if (distance(row) != nearest) continue;
    price += static_cast<float>(row.Price);
    ++rows;
  }
  float worth = 0, weights = 0;
  for (const auto& [rarity, weight] : stuff.ItemRarityWeights) {
    worth += price / rows * stuff.ItemRaritiesPriceMultiplier.At(rarity) * weight;
    weights += weight;
  }
  return worth / weights;
}

float LootManager::CalculateMeanWorthByPlayerLevel(int heroLevel) const {
  float worth = 0, weights = 0;
  for (auto [offset, weight] : config::GameConstants::itemDropWeightByLevelOffset) {
    worth += CalculateMeanWorthByEquipmentLevel(items.ClampItemLevel(heroLevel + offset)) * weight;
    weights += weight;
  }
  return worth / weights;
}

LootInfo LootManager::GetRandomGearLoot(RarityEnum rarity, const LootRecipient& recipient) {
  const int level = GetRandomEquipmentLevel();
  const config::GearTypeEnum type = items.GetRandomGearType(random);
  return GearLootInfo(items.GetRandomGear(type, rarity, level, recipient.Wearer, random));
}

int LootManager::GetRandomEquipmentLevel(int aroundLevel) {
  const auto& offsets = config::GameConstants::itemDropWeightByLevelOffset;
  return items.ClampItemLevel(aroundLevel + foundation::WeightedRandom<int>({offsets.begin(), offsets.end()}, random));
}

LootInfo LootManager::GetBossGear(const LootRecipient& recipient) {
  constexpr bool isBoss = true;
  const int level = GetRandomEquipmentLevel(recipient.Level);
  const RarityEnum rarity = items.GetRandomRarity(random, isBoss);
  const config::GearTypeEnum type = items.GetRandomGearType(random);
  return GearLootInfo(items.GetRandomGear(type, rarity, level, recipient.Wearer, random));
}

// Accumulated worth

void LootManager::Append(int worth, const LootRecipient& recipient) {
  const auto value = static_cast<float>(worth);
  UndistributedLootWorth += lootPortion * value * recipient.GearMultiplier;
  UndistributedGoldWorth += (1 - lootPortion) * value * recipient.GoldMultiplier;
}

void LootManager::AppendOpenedChestWorth(const LootRecipient& recipient) {
  Append(chestWorth, recipient);
}

bool LootManager::ReadyToSpawnUndistributed() const {
  return UndistributedLootWorth > lootMeanWorth || UndistributedGoldWorth > goldMeanWorth;
}

Loot LootManager::GetUndistributedLoot(Rest rest, const LootRecipient& recipient) {
  if (lootMeanWorth <= 0) {
    throw std::logic_error("Call LootManager::SetLevel before asking for loot");
  }
  Loot loot;
  if (rest == Rest::Stays && !ReadyToSpawnUndistributed()) return loot;
  while (UndistributedLootWorth > lootMeanWorth) {
    loot.push_back(GetRandomGearLoot(recipient));
    UndistributedLootWorth -= lootMeanWorth;
  }
  if (UndistributedGoldWorth > goldMeanWorth) AddGold(loot, TakeWhole(UndistributedGoldWorth));
  if (rest == Rest::PaidInGold && UndistributedLootWorth >= 1) AddGold(loot, TakeWhole(UndistributedLootWorth));
  return CompactLoot(loot);
}

int LootManager::TakeUndistributedGearCount() {
  const int pieces = static_cast<int>(UndistributedLootWorth / lootMeanWorth);
  UndistributedLootWorth -= static_cast<float>(pieces) * lootMeanWorth;
  return pieces;
}

LootInfo LootManager::GetRandomGearLoot(const LootRecipient& recipient) {
  return GetRandomGearLoot(items.GetRandomRarity(random), recipient);
}

// Rewards

void LootManager::AddRewards(Loot& loot, const Chests& chests, int souls, const LootRecipient& recipient) {
  for (const config::RewardChestItem* chest : chests)
    loot.push_back(LootInfo::FromItem(items.GetRewardFromChest(*chest, recipient.Wearer, random)));
  if (souls > 0)
    loot.push_back(LootInfo::FromItem(items.GetResource(Resource::ResourceEnum::Soul, RarityEnum::Common, souls)));
}

Loot LootManager::GetLootFirstBoss(const LootRecipient& recipient) {
  Loot loot;
  for (const RarityEnum rarity : {RarityEnum::Rare, RarityEnum::Common})
    loot.push_back(GearLootInfo(items.GetRandomGear(config::GearTypeEnum::Armguard, rarity, items.ClampItemLevel(1),
                                                    recipient.Wearer, random)));
  return loot;
}

Loot LootManager::GetDungeonBossLoot(const config::DungeonLocation& location, const LootRecipient& recipient) {
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  if (location.BossChests.empty()) loot.push_back(GetBossGear(recipient));
  AddRewards(loot, location.BossChests, location.BossSouls, recipient);
  return CompactLoot(loot);
}

Loot LootManager::GetMazeBossLoot(const config::MazeBossInfo& boss, const LootRecipient& recipient) {
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  AddRewards(loot, boss.RewardChests, boss.BossSouls, recipient);
  AddGold(loot, Multiplied(boss.Gold, recipient.GoldMultiplier));
  return CompactLoot(loot);
}

Loot LootManager::GetTowerLoot(const config::TowerRewards& floor, const LootRecipient& recipient) {
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  AddRewards(loot, floor.RewardChests, 0, recipient);
  if (floor.Gold > 0) AddGold(loot, Multiplied(floor.Gold, recipient.GoldMultiplier));
  return CompactLoot(loot);
}

Loot LootManager::GetInvasionPortalsLoot(const config::InvasionPortalsRewards& rewards,
                                         const LootRecipient& recipient) {
  Loot loot;
  for (const config::ImprovedRewardChestMap* chest : rewards.Chests) {
    if (auto item = items.GetRewardFromChest(*chest, recipient.Wearer, recipient.Level, random))
      loot.push_back(LootInfo::FromItem(std::move(item)));
  }
  if (rewards.Gold > 0) loot.push_back(SoftInfo(Multiplied(rewards.Gold, recipient.GoldMultiplier)));
  if (rewards.Crystals > 0) loot.push_back(HardInfo(rewards.Crystals));
  return loot;
}

Loot LootManager::GetChestLoot(const LootRecipient& recipient) {
  AppendOpenedChestWorth(recipient);
  Loot loot = GetUndistributedLoot(Rest::PaidInGold, recipient);
  loot.push_back(GetRandomGearLoot(recipient));
  return CompactLoot(loot);
}

// Chests are shown closed, as their contents are only rolled later.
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
  return SoftInfo(Multiplied(destructibles->AmountMin + gameRnd.Next() % range, recipient.GoldMultiplier));
}

// Merging

// Returns true if the whole stack was merged.
static bool MergeInto(Loot& loot, Stackable& stack) {
  for (const LootInfo& entry : loot) {
    auto* other = dynamic_cast<Stackable*>(entry.Item.get());
    if (!other || other->Kind() != stack.Kind()) continue;
    const int moved = std::clamp(other->Max - other->Quantity(), 0, stack.Quantity());
    other->SetQuantity(other->Quantity() + moved);
    stack.SetQuantity(stack.Quantity() - moved);
  }
  return stack.Quantity() == 0;
}

Loot LootManager::CompactLoot(const Loot& loot) {
  Loot compact;
  for (const LootInfo& entry : loot) {
    auto* stack = dynamic_cast<Stackable*>(entry.Item.get());
    if (entry.Kind == LootInfo::Kinds::Soft)
      AddGold(compact, entry.Amount);
    else if (!stack || !MergeInto(compact, *stack))
      compact.push_back(entry);
  }
  for (LootInfo& entry : compact) {
    if (auto* stack = dynamic_cast<Stackable*>(entry.Item.get())) entry.Amount = stack->Quantity();
  }
  return compact;
}

}  // namespace model
