#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/StuffTables.h"
#include "game/model/items/Stackable.h"

namespace model {

class SlotInfo;

// Prices of items, and the cost of crafting and upgrading them. Also looks up gear by id.
class CraftStuff {
 public:
  // A cost or a yield: stacks and gold.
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

  // The row with the highest item level that doesn't exceed this one.
  const config::EquipmentPricesMap& GetEquipmentPriceMap(config::GearTypeEnum slot, int level) const;
  Resources GetResources(config::GearTypeEnum slot, config::RarityEnum rarity, int level) const;  // crafting cost
  int CraftItemRequiredGold(const Gear& gear) const;
  Resources GetRecycled(const Gear& gear) const;  // the frame, and a third of the materials
  Resources GetRecycled(config::GearTypeEnum slot, config::RarityEnum rarity, int level, int pieces) const;

  // How many units of the next lower rarity make one of this rarity, and for what price.
  const config::ResourceTierUpgradeMap& GetResourceUpgrade(config::RarityEnum rarity) const;

  Resources GetSharpening(const SlotInfo& slot) const;     // throws at maximum quality
  int SocketSlotRequiredSoft(const SlotInfo& slot) const;  // for its first locked socket; throws if there is none

  // Cost of upgrading a single gem to this level, not counting the gem itself. A double gem, which raises two
  // attributes, is made from two of the level below: its cost includes both, and it never fails.
  Resources GetGemUpgrade(Gem::GemTypeEnum type, int level) const;
  // Everything the hero needs for the upgrade. The gem itself comes first; it is only used up on success.
  Resources GetGemUpgradeNeeds(Gem::GemTypeEnum type, int level) const;
  int GemMaxLevel(Gem::GemTypeEnum type) const;
  float UpgradeGemChance(Gem::GemTypeEnum type, int level, int failedAttempts) const;  // chance of reaching this level

  // A single gem and a vitality gem, both of level 1, combine into a double gem.
  static Gem::GemTypeEnum CombinationResult(Gem::GemTypeEnum type);
  Resources GetResourcesForCombine(Gem::GemTypeEnum type) const;

  // If the product is gear, `item` is the piece on offer.
  int GetShopProductPrice(const std::string& productID, const Item* item, config::CurrencyEnum currency) const;
  int GetSellPrice(const Gear& gear) const;

 private:
  std::shared_ptr<Gem> GetGems(Gem::GemTypeEnum type, int level, int amount) const;

  const config::StuffTables& stuff;
};

}  // namespace model
