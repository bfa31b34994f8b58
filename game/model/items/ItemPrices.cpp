/*
 * Derives costs and yields from the config tables and leaves the hero untouched. Each result holds
 * newly made stacks from ItemFactory, so a caller may change their quantities freely. Two
 * calculations are the base for others: the crafting cost also gives the recycling yield and the
 * gold price of gear in the shop, and the cost of a gem upgrade also gives what must be at hand
 * for it. Requests that have no price throw instead of returning an empty cost, which would look
 * as if they were free.
 */
#include "game/model/items/ItemPrices.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/config/HeroLookups.h"
#include "game/config/ItemRecords.h"
#include "game/config/ShopRecords.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"

namespace model {

// Crafting and recycling

const config::EquipmentPricesRow& ItemPrices::GetEquipmentPriceMap(config::GearTypeEnum slot, int level) const {
  // `upper_bound` finds the first row above the level, so the row before it is the one that
  // applies. With rows for levels 1, 10 and 20, level 15 finds 20 and steps back to 10. If even
  // the first row is above the level, there is nothing to step back to.
  if (const auto* levels = tables.pricesOfSlot.Find(slot)) {
    const auto next = levels->upper_bound(level);
    if (next != levels->begin()) return *std::prev(next)->second;
  }
  throw std::runtime_error(fmt::format("EquipmentPrices has no price for {} of level {}", engine::NameOf(slot), level));
}

ItemPrices::Resources ItemPrices::GetCraftingCost(config::GearTypeEnum slot, config::RarityEnum rarity,
                                                  int level) const {
  using enum Resource::ResourceEnum;
  const config::EquipmentPricesRow& row = GetEquipmentPriceMap(slot, level);
  // Rarity scales only the gold. The amounts of materials stay the same, but the materials
  // themselves have the rarity of the gear. The cast drops fractions: 25 gold times 1.5 is 37.5,
  // so the cost is 37.
  Resources cost{
      {ItemFactory(tables).GetFrame(row.Frame, rarity, 1)},
      static_cast<int>(tables.itemRaritiesPriceMultiplier.At(rarity) * static_cast<float>(row.CraftingPrice))};
  for (const auto& [type, amount] :
       {std::pair(Wood, row.Wood), {Metal, row.Metal}, {Clothes, row.Clothes}, {Leather, row.Leather}}) {
    // Leaving out unused materials matters beyond tidiness: Workshop::MaxAffordable divides by the
    // quantity of each stack, and recycling raises each material to at least 1.
    if (amount > 0) cost.stacks.push_back(ItemFactory(tables).GetResource(type, rarity, amount));
  }
  return cost;
}

// Special gear has no prices of its own.
static config::RarityEnum PricedAs(config::RarityEnum rarity) {
  // Relies on the order of the enum, in which the special rarities come after Legendary.
  return std::min(rarity, config::RarityEnum::Legendary);
}

ItemPrices::Resources ItemPrices::GetRecycled(const Gear& gear) const {
  // These stacks belong to this call alone, so they can be reduced in place.
  Resources yield = GetCraftingCost(gear.slot, PricedAs(gear.Rarity()), gear.Level());
  yield.gold = 0;
  for (const auto& stack : yield.stacks) {
    const bool isFrame = stack->resourceType == Resource::ResourceEnum::Frame;
    // Rounds down, but gives at least 1: 10 pieces of wood yield 3, and 2 yield 1. The frame is
    // returned whole.
    if (!isFrame) stack->SetQuantity(std::max(1, stack->Quantity() / 3));
  }
  return yield;
}

// Materials

const config::ResourceTierUpgradeRow& ItemPrices::GetResourceUpgrade(config::RarityEnum rarity) const {
  // Rows are found by the rarity to reach, and no rarity below Common could supply the materials.
  if (rarity == config::RarityEnum::Common) throw std::invalid_argument("Cannot upgrade to Common rarity");
  return tables.resourceTierUpgrade.At(rarity);
}

// Slots

ItemPrices::Resources ItemPrices::GetSharpening(const GearSlot& slot) const {
  if (tables.sharpening.IsMaxSharpness(slot.sharpness))
    throw std::runtime_error("This slot is already as sharp as possible.");
  // Steps are counted by the sharpness they lead to: a slot with sharpness 3 pays for step 4.
  const config::SharpnessStep& next = tables.sharpening.GetStep(slot.sharpness + 1);
  return {{ItemFactory(tables).GetResource(Resource::ResourceEnum::Soul, config::RarityEnum::Common, next.souls)},
          next.gold};
}

int ItemPrices::SocketPrice(const GearSlot& slot) const {
  const Socket* locked = slot.GetFirstLockedSocket();
  if (!locked) throw std::runtime_error("All sockets are already unlocked.");
  // The pointer refers to an element of `slot.sockets`, so the difference is its index, from 0.
  const auto index = static_cast<int>(locked - slot.sockets.data());
  return tables.socketingPrice.At(index + 1);  // the table counts from 1
}

// Gems

ItemPrices::Resources ItemPrices::GetGemUpgradeCost(Gem::GemTypeEnum type, int level) const {
  if (level < 2) throw std::invalid_argument("Cannot upgrade to level 1");
  if (level > GemMaxLevel(type)) throw std::invalid_argument("Cannot upgrade max level gem");
  // Double gems consume each other: level 4 takes two of level 3. Level 1 is rejected above
  // because such gems come from combining, not from an upgrade.
  if (Gem::IsDouble(type)) return {{GetGems(type, level - 1, 2)}, tables.doubleGems.At(level).Cost};

  const config::GemsRow& row = tables.gems.At(level);
  Resources cost{.gold = row.Cost};
  if (row.JemNeeds > 0) cost.stacks.push_back(GetGems(type, 1, row.JemNeeds));
  return cost;
}

ItemPrices::Resources ItemPrices::GetGemUpgradeNeeds(Gem::GemTypeEnum type, int level) const {
  Resources needs = GetGemUpgradeCost(type, level);
  if (Gem::IsDouble(type)) return needs;  // the gems to be raised are already part of the cost

  // The cost may include gems of level 1. If the gem to be raised has level 1 as well, they are all in one stack.
  const int currentLevel = level - 1;
  // For level 2 with a cost of 3 gems, the hero needs 4 of level 1. For level 4, the gem of level
  // 3 gets a stack of its own, in front of the cost.
  const bool areSameGems = currentLevel == 1 && !needs.stacks.empty();
  if (areSameGems) {
    const auto& gems = needs.stacks.front();
    gems->SetQuantity(gems->Quantity() + 1);
  } else {
    needs.stacks.insert(needs.stacks.begin(), GetGems(type, currentLevel, 1));
  }
  return needs;
}

int ItemPrices::GemMaxLevel(Gem::GemTypeEnum type) const {
  return Gem::IsDouble(type) ? tables.doubleGemsMaxLevel : tables.gemsMaxLevel;
}

std::shared_ptr<Gem> ItemPrices::GetGems(Gem::GemTypeEnum type, int level, int amount) const {
  auto gems = ItemFactory(tables).GetGem(type, level);
  gems->SetQuantity(amount);
  return gems;
}

float ItemPrices::UpgradeGemChance(Gem::GemTypeEnum type, int level, int failedAttempts) const {
  if (Gem::IsDouble(type)) return 1;
  const config::GemsRow& row = tables.gems.At(level);
  const int mostFailures = row.Count;  // after that many in a row, the next attempt succeeds
  // Without this, the chance grows by the same step with each failure: 0.4 with steps of 0.1 is
  // 0.6 after two. The sum isn't capped here; Workshop::UpgradeGemChance does that.
  if (failedAttempts == mostFailures) return 1;
  return row.Chance + row.AddChance * static_cast<float>(failedAttempts);
}

Gem::GemTypeEnum ItemPrices::CombinationResult(Gem::GemTypeEnum type) {
  using enum Gem::GemTypeEnum;
  switch (type) {
    case Strength:
      return VitalityStrength;
    case Intelligence:
      return VitalityIntelligence;
    case Dexterity:
      return VitalityDexterity;
    default:
      // Vitality is the second ingredient of each combination, so it has no result of its own.
      // Double gems can't be combined again.
      throw std::invalid_argument("Gem is not combinable");
  }
}

ItemPrices::Resources ItemPrices::GetGemCombiningCost(Gem::GemTypeEnum type) const {
  CombinationResult(type);  // throws if the gem can't be combined
  return {{GetGems(type, 1, 1), GetGems(Gem::GemTypeEnum::Vitality, 1, 1)}, tables.doubleGems.At(1).Cost};
}

// Buying and selling

int ItemPrices::GetShopProductPrice(const std::string& productID, const Item* item,
                                    config::CurrencyEnum currency) const {
  const config::ShopProductRow& product = config::HeroLookups(tables).GetShopProduct(productID);
  if (currency == config::CurrencyEnum::Hard) return product.HardPrice;
  if (currency != config::CurrencyEnum::Soft)
    throw std::runtime_error("Market products are only sold for crystals or gold");
  // Gear costs as much gold as crafting it would.
  const auto* gear = dynamic_cast<const Gear*>(item);
  // A null item also ends up here, since the cast of a null pointer is null.
  if (!gear) return product.SoftPrice;
  // Special gear can have a higher level than gear that can be crafted, so its level is limited
  // first.
  return GetCraftingCost(gear->slot, gear->Rarity(), ItemFactory(tables).ClampItemLevel(gear->Level())).gold;
}

int ItemPrices::GetSellPrice(const Gear& gear) const {
  const auto basePrice = static_cast<float>(GetEquipmentPriceMap(gear.slot, gear.Level()).Price);
  const float price = tables.itemRaritiesPriceMultiplier.At(PricedAs(gear.Rarity())) * basePrice;
  // Rounds up, unlike the crafting cost, so that a positive price never becomes 0: 3.2 gold is
  // paid as 4.
  return static_cast<int>(std::ceil(tables.uniqueConstants.LootSellingNerf * price));
}

}  // namespace model
