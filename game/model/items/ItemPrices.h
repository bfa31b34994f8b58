#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/model/items/Stackable.h"

namespace config {
struct EquipmentPricesRow;
struct ResourceTierUpgradeRow;
struct Tables;
}  // namespace config

namespace model {

class GearSlot;

// Calculates what everything around items costs or yields: crafting, recycling, upgrading, buying and selling. The
// items themselves don't change; see Workshop.
class ItemPrices {
 public:
  // What something costs or yields. `stacks` are materials and gems, `gold` is money.
  struct Resources {
    std::vector<std::shared_ptr<Resource>> stacks;
    int gold = 0;
  };

  explicit ItemPrices(const config::Tables& tables) : tables(tables) {}

  // Crafting costs a frame, materials and gold.
  Resources GetCraftingCost(config::GearTypeEnum slot, config::RarityEnum rarity, int level) const;
  Resources GetRecycled(const Gear& gear) const;  // the frame, and a third of the materials

  // Materials can be turned into those of the next rarity. Returns how many make one of this rarity, and for what
  // price.
  const config::ResourceTierUpgradeRow& GetResourceUpgrade(config::RarityEnum rarity) const;

  // Slots of the hero's equipment
  Resources GetSharpening(const GearSlot& slot) const;  // throws at maximum sharpness
  int SocketPrice(const GearSlot& slot) const;          // for its first locked socket; throws if there is none

  // Gems. There are two kinds, and their upgrades differ:
  // - A single gem can fail to rise to the next level. Then only the cost is lost, and the next attempt has a better
  //   chance. For example, to raise a gem to level 4, the hero needs that gem, which has level 3, some gems of level 1,
  //   and gold. A failed attempt costs the gems of level 1 and the gold.
  // - A double gem, which raises two attributes, is made from two double gems of the level below. That never fails.
  // `level` is always the one to reach.
  int GemMaxLevel(Gem::GemTypeEnum type) const;
  Resources GetGemUpgradeCost(Gem::GemTypeEnum type, int level) const;   // what even a failed attempt uses up
  Resources GetGemUpgradeNeeds(Gem::GemTypeEnum type, int level) const;  // the cost, and the gem to be raised
  float UpgradeGemChance(Gem::GemTypeEnum type, int level, int failedAttempts) const;

  // A single gem and a vitality gem, both of level 1, combine into a double gem.
  static Gem::GemTypeEnum CombinationResult(Gem::GemTypeEnum type);
  Resources GetGemCombiningCost(Gem::GemTypeEnum type) const;

  // Gold or crystals for a product in the market. If it is gear, `item` is the piece on offer.
  int GetShopProductPrice(const std::string& productID, const Item* item, config::CurrencyEnum currency) const;
  int GetSellPrice(const Gear& gear) const;

 private:
  // The row with the highest item level that doesn't exceed this one.
  const config::EquipmentPricesRow& GetEquipmentPriceMap(config::GearTypeEnum slot, int level) const;
  std::shared_ptr<Gem> GetGems(Gem::GemTypeEnum type, int level, int amount) const;

  const config::Tables& tables;
};

}  // namespace model
