#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/StuffTables.h"
#include "game/model/items/Stackable.h"

namespace model {

class SlotInfo;

// What things are worth, and what making and improving them costs. Also finds everything about a gear by its id.
class CraftStuff {
 public:
  // What is paid, or gained: stacks, and gold.
  struct Resources {
    std::vector<std::shared_ptr<Resource>> Stacks;
    int Soft = 0;
  };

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
  Resources GetResources(config::GearTypeEnum slot, config::RarityEnum rarity, int level) const;  // to make it
  int CraftItemRequiredGold(const Gear& gear) const;
  Resources GetRecycled(const Gear& gear) const;  // the frame, and a third of the materials
  Resources GetRecycled(config::GearTypeEnum slot, config::RarityEnum rarity, int level, int pieces) const;

  // How many of the rarity below make one of this rarity, and their price.
  const config::ResourceTierUpgradeMap& GetResourceUpgrade(config::RarityEnum rarity) const;

  Resources GetSharpening(const SlotInfo& slot) const;     // throws for the sharpest
  int SocketSlotRequiredSoft(const SlotInfo& slot) const;  // of its first locked socket; throws when it has none

  // What raising a gem to a level costs beside the gem itself. A double gem is made of two, and always succeeds.
  Resources GetGemUpgrade(Gem::GemTypeEnum type, int level) const;
  // What must be there for it, with the gem itself, which comes first. It is lost only when it grows.
  Resources GetGemUpgradeNeeds(Gem::GemTypeEnum type, int level) const;
  int GemMaxLevel(Gem::GemTypeEnum type) const;
  float UpgradeGemChance(Gem::GemTypeEnum type, int level, int failedAttempts) const;  // of reaching the level

  // Two single gems of level 1 make a double one.
  static Gem::GemTypeEnum CombinationResult(Gem::GemTypeEnum type);
  Resources GetResourcesForCombine(Gem::GemTypeEnum type) const;

  // Of a product, which may be a gear that is offered now.
  int GetShopProductPrice(const std::string& productID, const Item* item, config::CurrencyEnum currency) const;
  int GetSellPrice(const Gear& gear) const;

 private:
  std::shared_ptr<Gem> GetGems(Gem::GemTypeEnum type, int level, int amount) const;

  const config::StuffTables& stuff;
};

}  // namespace model
