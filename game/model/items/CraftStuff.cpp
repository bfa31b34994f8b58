#include "game/model/items/CraftStuff.h"

#include <algorithm>
#include <cmath>

#include "game/config/CharactersStuff.h"
#include "game/model/items/ItemFactory.h"

namespace model {

// Whatever is missing on the way, for the caller it is the gear.
template <class Read>
static auto Look(const config::StuffTables& stuff, const std::string& gearID, Read read) {
  try {
    return read(stuff.Equipments.At(gearID));
  } catch (const std::out_of_range&) {
    throw std::runtime_error(fmt::format("Gear with id \"{}\" not found in storage", gearID));
  }
}

int CraftStuff::GetGearLevel(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.ItemLvl; });
}
config::GearTypeEnum CraftStuff::GetGearSlot(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.Type; });
}
Parameter CraftStuff::GetGearImplicit(const std::string& gearID, config::RarityEnum rarity) const {
  return Look(stuff, gearID,
              [&](auto& row) { return ParameterFactory(stuff).GetImplicitParameter(row.Type, rarity, row.ItemLvl); });
}
Tier CraftStuff::GetGearTier(const std::string& gearID) const {
  return Look(stuff, gearID, [&](auto& row) {
    return ItemFactory(stuff).GetTier(row.PlayerClass, row.PlayerSex, row.Type, row.ItemLvl, row.IsSpecial);
  });
}
config::AttackSfxEnum CraftStuff::GetAttackSfx(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.AttackSfx; });
}
config::DamageSfxEnum CraftStuff::GetReceiveSfx(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.ReceiveSfx; });
}
config::DamageSfxEnum CraftStuff::GetSendSfx(const std::string& gearID) const {
  return Look(stuff, gearID, [](auto& row) { return row.SendSfx; });
}

const config::EquipmentPricesMap& CraftStuff::GetEquipmentPriceMap(config::GearTypeEnum slot, int level) const {
  if (const auto* levels = stuff.PricesOfSlot.Find(slot)) {
    const auto next = levels->upper_bound(level);
    if (next != levels->begin()) return *std::prev(next)->second;
  }
  throw std::runtime_error(
      fmt::format("Cannot find price fot {} level {} in EquipmentPrices", engine::NameOf(slot), level));
}

int CraftStuff::CraftItemRequiredGold(config::GearTypeEnum slot, config::RarityEnum rarity, int level) const {
  const config::EquipmentPricesMap& row = GetEquipmentPriceMap(slot, ItemFactory(stuff).ClampItemLevel(level));
  return static_cast<int>(stuff.ItemRaritiesPriceMultiplier.At(rarity) * static_cast<float>(row.CraftingPrice));
}

int CraftStuff::CraftItemRequiredGold(const Gear& gear) const {
  return CraftItemRequiredGold(gear.Slot, gear.Rarity(), gear.Level());
}

int CraftStuff::GetShopProductPrice(const std::string& productID, const Item* item,
                                    config::CurrencyEnum currency) const {
  const config::ShopProductMap& product = config::CharactersStuff(stuff).GetShopProduct(productID);
  if (currency == config::CurrencyEnum::Hard) return product.HardPrice;
  if (currency != config::CurrencyEnum::Soft) throw std::runtime_error("Can't resolve price fot that project");
  const auto* gear = dynamic_cast<const Gear*>(item);
  return gear ? CraftItemRequiredGold(*gear) : product.SoftPrice;
}

int CraftStuff::GetSellPrice(const Gear& gear) const {
  const config::RarityEnum rarity =
      std::min(gear.Rarity(), config::RarityEnum::Legendary);  // special ones have no price of their own
  const float price = stuff.ItemRaritiesPriceMultiplier.At(rarity) *
                      static_cast<float>(GetEquipmentPriceMap(gear.Slot, gear.Level()).Price);
  return static_cast<int>(std::ceil(stuff.UniqueConstants.LootSellingNerf * price));
}

}  // namespace model
