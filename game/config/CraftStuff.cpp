/*
 * Answers questions about a gear by its id and works out what gear costs and sells for. The
 * queries by id go through one lookup helper, which finds the row and hands it to a small reader;
 * two readers pass fields of the row on to a factory. The gold methods pick a price row by slot
 * and level, then scale it by the multiplier of the rarity.
 */
#include "game/config/CraftStuff.h"

#include <algorithm>
#include <cmath>

#include "game/config/ItemFactory.h"

namespace config {

// Whatever is missing on the way, for the caller it is the gear.
template <class Read>
static auto Look(const StuffTables& stuff, const std::string& gearID, Read read) {
  // The reader runs inside the try as well, so a std::out_of_range from a factory is reported the
  // same way. Other exception types pass through unchanged.
  try {
    return read(stuff.Equipments.At(gearID));
  } catch (const std::out_of_range&) {
    throw std::runtime_error(fmt::format("Gear with id \"{}\" not found in storage", gearID));
  }
}

int CraftStuff::GetGearLevel(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.ItemLvl; });
}
GearTypeEnum CraftStuff::GetGearSlot(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.Type; });
}
model::Parameter CraftStuff::GetGearImplicit(const std::string& gearID, RarityEnum rarity) const {
  return Look(stuff, gearID,
              [&](auto& row) { return ParameterFactory(stuff).GetImplicitParameter(row.Type, rarity, row.ItemLvl); });
}
model::Tier CraftStuff::GetGearTier(const std::string& gearID) const {
  return Look(stuff, gearID, [&](auto& row) {
    return ItemFactory(stuff).GetTier(row.PlayerClass, row.PlayerSex, row.Type, row.ItemLvl, row.IsSpecial);
  });
}
AttackSfxEnum CraftStuff::GetAttackSfx(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.AttackSfx; });
}
DamageSfxEnum CraftStuff::GetReceiveSfx(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.ReceiveSfx; });
}
DamageSfxEnum CraftStuff::GetSendSfx(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.SendSfx; });
}

const EquipmentPricesMap& CraftStuff::GetEquipmentPriceMap(GearTypeEnum slot, int level) const {
  if (const auto* levels = stuff.PricesOfSlot.Find(slot)) {
    // upper_bound finds the first row above the level, so the one before it applies: with rows for
    // 1, 5 and 10, level 7 gives row 5. If nothing precedes it, as with level 0 or no rows, the
    // method throws.
    const auto next = levels->upper_bound(level);
    if (next != levels->begin()) return *std::prev(next)->second;
  }
  throw std::runtime_error(
      fmt::format("Cannot find price fot {} level {} in EquipmentPrices", engine::NameOf(slot), level));
}

int CraftStuff::CraftItemRequiredGold(GearTypeEnum slot, RarityEnum rarity, int level) const {
  const EquipmentPricesMap& row = GetEquipmentPriceMap(slot, ItemFactory(stuff).ClampItemLevel(level));
  // The cast drops the fraction: a multiplier of 1.5 and a price of 25 make 37 gold.
  return static_cast<int>(stuff.ItemRaritiesPriceMultiplier.At(rarity) * static_cast<float>(row.CraftingPrice));
}

int CraftStuff::CraftItemRequiredGold(const model::Gear& gear) const {
  return CraftItemRequiredGold(gear.Slot, gear.Rarity(), gear.Level());
}

int CraftStuff::GetSellPrice(const model::Gear& gear) const {
  const RarityEnum rarity = std::min(gear.Rarity(), RarityEnum::Legendary);  // special ones have no price of their own
  const float price = stuff.ItemRaritiesPriceMultiplier.At(rarity) *
                      static_cast<float>(GetEquipmentPriceMap(gear.Slot, gear.Level()).Price);
  // Selling rounds up, unlike crafting: 0.25 * 37.5 is 9.375 and pays 10.
  return static_cast<int>(std::ceil(stuff.UniqueConstants.LootSellingNerf * price));
}

}  // namespace config
