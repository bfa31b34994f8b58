#include "game/model/loot/LootCredit.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "game/config/Bases.h"
#include "game/config/GameConstants.h"
#include "game/config/ItemRecords.h"
#include "game/config/Tables.h"

namespace model {

// Prices

namespace {

class WeightedMean {
 public:
  void Add(float value, float weight) {
    sum += value * weight;
    weights += weight;
  }
  float Value() const { return sum / weights; }

 private:
  float sum = 0, weights = 0;
};

// The mean of all prices for this level, before they are multiplied for the rarity.
float BasePrice(const config::Tables& tables, int gearLevel) {
  // The table doesn't contain all levels. If two are equally close, both count.
  const auto distance = [gearLevel](const config::EquipmentPricesRow& row) {
    return std::abs(row.ItemLevel - gearLevel);
  };
  const int shortestDistance = distance(*std::ranges::min_element(tables.equipmentPrices, {}, distance));
  WeightedMean price;
  for (const config::EquipmentPricesRow& row : tables.equipmentPrices) {
    if (distance(row) == shortestDistance) price.Add(static_cast<float>(row.Price), 1);
  }
  return price.Value();
}

// The mean price of gear of this level. The more often a rarity drops, the more it counts.
float PriceAtLevel(const config::Tables& tables, int gearLevel) {
  const float basePrice = BasePrice(tables, gearLevel);
  WeightedMean price;
  for (const auto& [rarity, weight] : tables.itemRarityWeights)
    price.Add(basePrice * tables.itemRaritiesPriceMultiplier.At(rarity), weight);
  return price.Value();
}

// The mean price of gear that drops at this level. Such gear may be a few levels better or worse.
float PriceOfDroppedGear(const config::Tables& tables, int level) {
  const ItemFactory items(tables);
  WeightedMean price;
  for (const auto& [offset, weight] : config::GameConstants::itemDropWeightByLevelOffset)
    price.Add(PriceAtLevel(tables, items.ClampItemLevel(level + offset)), weight);
  return price.Value();
}

}  // namespace

void LootCredit::SetLevel(int level) {
  const float previousPrice = gearPrice;
  gearPrice = PriceOfDroppedGear(tables, level);
  monsterWorth = tables.monstersBases.At(level).At(config::MonsterType::Melee).experience;

  // Gear of lower levels is cheaper. What was saved at a higher level would now pay for a whole bag of weak gear, so it
  // becomes gold.
  if (gearPrice < previousPrice) {
    forGold += forGear;
    forGear = 0;
  }
}

// Earning and paying

void LootCredit::Add(int worth, const LootRecipient& recipient) {
  const float half = static_cast<float>(worth) / 2;
  forGear += half * recipient.gearMultiplier;
  forGold += half * recipient.goldMultiplier;
}

bool LootCredit::PayForGear() {
  if (gearPrice <= 0) throw std::logic_error("Set the level before asking for loot");
  if (forGear <= gearPrice) return false;
  forGear -= gearPrice;
  return true;
}

static int TakeWholePoints(float& credit) {
  const int points = static_cast<int>(credit);
  credit -= static_cast<float>(points);
  return points;
}

int LootCredit::TakeGearRest() {
  return TakeWholePoints(forGear);
}

int LootCredit::TakeGold() {
  return forGold > monsterWorth ? TakeWholePoints(forGold) : 0;
}

}  // namespace model
