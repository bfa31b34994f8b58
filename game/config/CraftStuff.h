#pragma once
#include <string>

#include "game/config/StuffTables.h"
#include "game/model/Gear.h"

namespace config {

// What gear is worth, and what making it costs. Also finds everything about a gear by its id.
class CraftStuff {
 public:
  explicit CraftStuff(const StuffTables& stuff) : stuff(stuff) {}

  int GetGearLevel(const std::string& gearID) const;
  GearTypeEnum GetGearSlot(const std::string& gearID) const;
  model::Parameter GetGearImplicit(const std::string& gearID, RarityEnum rarity) const;
  model::Tier GetGearTier(const std::string& gearID) const;
  AttackSfxEnum GetAttackSfx(const std::string& gearID) const;
  DamageSfxEnum GetReceiveSfx(const std::string& gearID) const;
  DamageSfxEnum GetSendSfx(const std::string& gearID) const;

  // The row of the highest item level that is not above this one.
  const EquipmentPricesMap& GetEquipmentPriceMap(GearTypeEnum slot, int level) const;
  int CraftItemRequiredGold(GearTypeEnum slot, RarityEnum rarity, int level) const;
  int CraftItemRequiredGold(const model::Gear& gear) const;
  int GetSellPrice(const model::Gear& gear) const;

 private:
  const StuffTables& stuff;
};

}  // namespace config
