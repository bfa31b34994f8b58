#pragma once
#include <string>

#include "game/config/StuffTables.h"
#include "game/model/items/Gear.h"

namespace model {

// What gear is worth, and what making it costs. Also finds everything about a gear by its id.
class CraftStuff {
 public:
  explicit CraftStuff(const config::StuffTables& stuff) : stuff(stuff) {}

  int GetGearLevel(const std::string& gearID) const;
  config::GearTypeEnum GetGearSlot(const std::string& gearID) const;
  Parameter GetGearImplicit(const std::string& gearID, config::RarityEnum rarity) const;
  Tier GetGearTier(const std::string& gearID) const;
  config::AttackSfxEnum GetAttackSfx(const std::string& gearID) const;
  config::DamageSfxEnum GetReceiveSfx(const std::string& gearID) const;
  config::DamageSfxEnum GetSendSfx(const std::string& gearID) const;

  // The row of the highest item level that is not above this one.
  const config::EquipmentPricesMap& GetEquipmentPriceMap(config::GearTypeEnum slot, int level) const;
  int CraftItemRequiredGold(config::GearTypeEnum slot, config::RarityEnum rarity, int level) const;
  int CraftItemRequiredGold(const Gear& gear) const;
  // Of a product, which may be a gear that is offered now.
  int GetShopProductPrice(const std::string& productID, const Item* item, config::CurrencyEnum currency) const;
  int GetSellPrice(const Gear& gear) const;

 private:
  const config::StuffTables& stuff;
};

}  // namespace model
