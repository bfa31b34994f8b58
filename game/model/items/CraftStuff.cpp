/*
 * Works out costs, yields and prices from the tables, without taking or giving anything itself.
 * Crafting cost is the base for much of it: recycling gives back a part of it, and gear sold for
 * gold costs its gold. Costs come as stacks plus gold, so that a bag can be checked for the
 * stacks. Requests that make no sense, such as sharpening a slot at maximum quality, throw instead
 * of returning an empty cost.
 */
#include "game/model/items/CraftStuff.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/config/CharactersStuff.h"
#include "game/config/ItemRecords.h"
#include "game/config/ShopRecords.h"
#include "game/foundation/Numbers.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/ItemFactory.h"

namespace model {

// Gear in the tables

template <class Read>
static auto LookUp(const config::StuffTables& stuff, const std::string& gearID, Read read) {
  try {
    return read(stuff.Equipments.At(gearID));
  } catch (const std::out_of_range&) {  // also if another table lacks something about the gear
    throw std::runtime_error(fmt::format("Gear with id \"{}\" not found in storage", gearID));
  }
}

int CraftStuff::GetGearLevel(const std::string& gearID) const {
  return LookUp(stuff, gearID, [](auto& row) { return row.ItemLvl; });
}
config::GearTypeEnum CraftStuff::GetGearSlot(const std::string& gearID) const {
  return LookUp(stuff, gearID, [](auto& row) { return row.Type; });
}
Parameter CraftStuff::GetGearImplicit(const std::string& gearID, config::RarityEnum rarity) const {
  return LookUp(stuff, gearID,
                [&](auto& row) { return ParameterFactory(stuff).GetImplicitParameter(row.Type, rarity, row.ItemLvl); });
}
Tier CraftStuff::GetGearTier(const std::string& gearID) const {
  return LookUp(stuff, gearID, [](auto& row) { return ItemFactory::GetTier(row); });
}
config::AttackSfxEnum CraftStuff::GetAttackSfx(const std::string& gearID) const {
  return LookUp(stuff, gearID, [](auto& row) { return row.AttackSfx; });
}
config::DamageSfxEnum CraftStuff::GetReceiveSfx(const std::string& gearID) const {
  return LookUp(stuff, gearID, [](auto& row) { return row.ReceiveSfx; });
}
config::DamageSfxEnum CraftStuff::GetSendSfx(const std::string& gearID) const {
  return LookUp(stuff, gearID, [](auto& row) { return row.SendSfx; });
}

// Crafting and recycling

const config::EquipmentPricesMap& CraftStuff::GetEquipmentPriceMap(config::GearTypeEnum slot, int level) const {
  if (const auto* levels = stuff.PricesOfSlot.Find(slot)) {
    // The first row above the level; the one before it applies. With rows for levels 1, 10 and 20,
    // level 15 finds row 20 and steps back to row 10. Below the lowest row there is nothing to
    // step back to, so it throws.
    const auto next = levels->upper_bound(level);
    if (next != levels->begin()) return *std::prev(next)->second;
  }
  throw std::runtime_error(fmt::format("EquipmentPrices has no price for {} of level {}", engine::NameOf(slot), level));
}

CraftStuff::Resources CraftStuff::GetCraftingCost(config::GearTypeEnum slot, config::RarityEnum rarity,
                                                  int level) const {
  using enum Resource::ResourceEnum;
  const config::EquipmentPricesMap& row = GetEquipmentPriceMap(slot, level);
  // The frame always comes first. The cast drops fractions of gold: a multiplier of 1.5 and a
  // price of 25 give 37.
  Resources cost{
      {ItemFactory(stuff).GetFrame(row.Frame, rarity, 1)},
      static_cast<int>(stuff.ItemRaritiesPriceMultiplier.At(rarity) * static_cast<float>(row.CraftingPrice))};
  for (const auto& [type, amount] :
       {std::pair(Wood, row.Wood), {Metal, row.Metal}, {Clothes, row.Clothes}, {Leather, row.Leather}}) {
    // Unused materials must not appear as stacks of 0, because GetRecycled raises each material to
    // at least 1 and would hand out something that was never spent.
    if (amount > 0) cost.Stacks.push_back(ItemFactory(stuff).GetResource(type, rarity, amount));
  }
  return cost;
}

int CraftStuff::CraftItemRequiredGold(const Gear& gear) const {
  // The level is clamped before the price row is looked up, and the materials of the cost are
  // ignored.
  return GetCraftingCost(gear.Slot, gear.Rarity(), ItemFactory(stuff).ClampItemLevel(gear.Level())).Soft;
}

// Special gear has no prices of its own.
static config::RarityEnum PricedAs(config::RarityEnum rarity) {
  // Relies on the order of the enum: whatever ranks above Legendary is treated as Legendary, and
  // lower rarities stay as they are.
  return std::min(rarity, config::RarityEnum::Legendary);
}

CraftStuff::Resources CraftStuff::GetRecycled(const Gear& gear) const {
  return GetRecycled(gear.Slot, PricedAs(gear.Rarity()), gear.Level(), 1);
}

CraftStuff::Resources CraftStuff::GetRecycled(config::GearTypeEnum slot, config::RarityEnum rarity, int level,
                                              int pieces) const {
  Resources yield = GetCraftingCost(slot, rarity, level);
  // The gold spent on crafting isn't given back.
  yield.Soft = 0;
  for (const auto& stack : yield.Stacks) {
    // Multiplied before dividing, so less is lost to rounding. Three pieces with 4 wood each yield
    // 12 / 3 = 4, while recycling them one by one yields 1 each. A single piece with 2 wood still
    // yields 1. Frames come back in full.
    const int used = foundation::Product(stack->Quantity(), pieces);
    const bool isFrame = stack->ResourceType == Resource::ResourceEnum::Frame;
    stack->SetQuantity(isFrame ? used : std::max(1, used / 3));
  }
  return yield;
}

// Materials

const config::ResourceTierUpgradeMap& CraftStuff::GetResourceUpgrade(config::RarityEnum rarity) const {
  // Upgrades are listed under the rarity they lead to, and none leads to the lowest.
  if (rarity == config::RarityEnum::Common) throw std::invalid_argument("Cannot upgrade to Common rarity");
  return stuff.ResourceTierUpgrade.At(rarity);
}

// Slots

CraftStuff::Resources CraftStuff::GetSharpening(const SlotInfo& slot) const {
  if (stuff.Qualities.IsMaxQualityLevel(slot.Quality))
    throw std::runtime_error("This slot is already at maximum quality.");
  // The price is in the row of the quality to be reached: going from 3 to 4 reads row 4. That is
  // why the maximum has to be ruled out first.
  const config::Quality& next = stuff.Qualities.GetQuality(slot.Quality + 1);
  return {{ItemFactory(stuff).GetResource(Resource::ResourceEnum::Soul, config::RarityEnum::Common, next.Souls)},
          next.Gold};
}

int CraftStuff::SocketSlotRequiredSoft(const SlotInfo& slot) const {
  const Socket* locked = slot.GetFirstLockedSocket();
  if (!locked) throw std::runtime_error("All sockets are already unlocked.");
  // The pointer refers to an element of the slot's own array, so the distance from its start is
  // the index. For the third socket that is 2, which reads entry 3.
  const auto index = static_cast<int>(locked - slot.Sockets.data());
  return stuff.SocketingPrice.At(index + 1);  // the table counts from 1
}

// Gems

CraftStuff::Resources CraftStuff::GetGemUpgradeCost(Gem::GemTypeEnum type, int level) const {
  // The level is the one to be reached, so 2 is the lowest that makes sense.
  if (level < 2) throw std::invalid_argument("Cannot upgrade to level 1");
  if (level > GemMaxLevel(type)) throw std::invalid_argument("Cannot upgrade max level gem");
  if (Gem::IsDouble(type)) return {{GetGems(type, level - 1, 2)}, stuff.DoubleGems.At(level).Cost};

  const config::GemsMap& row = stuff.Gems.At(level);
  Resources cost{.Soft = row.Cost};
  // Single gems are raised with gems of level 1, whatever the level. Without any, there must be no
  // stack at all, as GetGemUpgradeNeeds tests for that.
  if (row.JemNeeds > 0) cost.Stacks.push_back(GetGems(type, 1, row.JemNeeds));
  return cost;
}

CraftStuff::Resources CraftStuff::GetGemUpgradeNeeds(Gem::GemTypeEnum type, int level) const {
  Resources needs = GetGemUpgradeCost(type, level);
  if (Gem::IsDouble(type)) return needs;  // the gems to be raised are already part of the cost

  // The cost may include gems of level 1. If the gem to be raised has level 1 as well, they are all in one stack.
  const int currentLevel = level - 1;
  // Bag::Contains checks each stack on its own, so two stacks of the same gem would both be met by
  // the same gems. If level 2 needs 3 gems, this makes one stack of 4. If level 5 needs 3, it is
  // one gem of level 4 followed by 3 of level 1.
  const bool areSameGems = currentLevel == 1 && !needs.Stacks.empty();
  if (areSameGems) {
    const auto& gems = needs.Stacks.front();
    gems->SetQuantity(gems->Quantity() + 1);
  } else {
    needs.Stacks.insert(needs.Stacks.begin(), GetGems(type, currentLevel, 1));
  }
  return needs;
}

int CraftStuff::GemMaxLevel(Gem::GemTypeEnum type) const {
  return Gem::IsDouble(type) ? stuff.DoubleGemsMaxLevel : stuff.GemsMaxLevel;
}

std::shared_ptr<Gem> CraftStuff::GetGems(Gem::GemTypeEnum type, int level, int amount) const {
  auto gems = ItemFactory(stuff).GetGem(type, level);
  gems->SetQuantity(amount);
  return gems;
}

float CraftStuff::UpgradeGemChance(Gem::GemTypeEnum type, int level, int failedAttempts) const {
  if (Gem::IsDouble(type)) return 1;
  const config::GemsMap& row = stuff.Gems.At(level);
  const int mostFailures = row.Count;  // after that many in a row, the next attempt succeeds
  if (failedAttempts == mostFailures) return 1;
  // With a chance of 0.5, 0.1 added per failure and a limit of 3, two failures give 0.7 and the
  // third makes success certain.
  return row.Chance + row.AddChance * static_cast<float>(failedAttempts);
}

Gem::GemTypeEnum CraftStuff::CombinationResult(Gem::GemTypeEnum type) {
  using enum Gem::GemTypeEnum;
  switch (type) {
    case Strength:
      return VitalityStrength;
    case Intelligence:
      return VitalityIntelligence;
    case Dexterity:
      return VitalityDexterity;
    // Vitality ends up here too: it is the second half of each combination and can't be the first.
    // Double gems can't be combined again.
    default:
      throw std::invalid_argument("Gem is not combinable");
  }
}

CraftStuff::Resources CraftStuff::GetGemCombiningCost(Gem::GemTypeEnum type) const {
  CombinationResult(type);  // throws if the gem can't be combined
  // Row 1 is the price of combining, since upgrades of double gems start at row 2.
  return {{GetGems(type, 1, 1), GetGems(Gem::GemTypeEnum::Vitality, 1, 1)}, stuff.DoubleGems.At(1).Cost};
}

// Buying and selling

int CraftStuff::GetShopProductPrice(const std::string& productID, const Item* item,
                                    config::CurrencyEnum currency) const {
  const config::ShopProductMap& product = config::CharactersStuff(stuff).GetShopProduct(productID);
  // In crystals, gear has the fixed price of its product like anything else.
  if (currency == config::CurrencyEnum::Hard) return product.HardPrice;
  if (currency != config::CurrencyEnum::Soft)
    throw std::runtime_error("Market products are only sold for crystals or gold");
  // Gear costs as much gold as crafting it would.
  const auto* gear = dynamic_cast<const Gear*>(item);
  // Without an item, the cast gives null and the product's own price applies.
  return gear ? CraftItemRequiredGold(*gear) : product.SoftPrice;
}

int CraftStuff::GetSellPrice(const Gear& gear) const {
  const auto basePrice = static_cast<float>(GetEquipmentPriceMap(gear.Slot, gear.Level()).Price);
  const float price = stuff.ItemRaritiesPriceMultiplier.At(PricedAs(gear.Rarity())) * basePrice;
  // Rounded up, so a price above 0 never drops to nothing: 30 gold times 1.5 for rarity and 0.25
  // for selling is 11.25, which pays 12.
  return static_cast<int>(std::ceil(stuff.UniqueConstants.LootSellingNerf * price));
}

}  // namespace model
