/*
 * Fills three tables of gold and shop values with one row per hero level, each value scaled by a
 * curve or a growth factor.
 */
#include <cmath>

#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

void MakeGold(const Lists& lists, config::TablesDocument& tables) {
  const Numbers& numbers = lists.numbers;
  // Creates the empty vectors that the loop fills through `->`, and drops rows from an earlier
  // call.
  tables.DestructiblesLoot.emplace();
  tables.ShopRefreshPrices.emplace();
  tables.ShopCurrenciesMultiplier.emplace();
  for (int level = 1; level <= heroLevels; ++level) {
    // Products of 2.1 and 2.8 both round up to 3, but the added 1 keeps the maximum at 4, above
    // the minimum.
    tables.DestructiblesLoot->push_back({
        .Level = level,
        .Chance = numbers.DestructibleChance,
        .AmountMin = static_cast<int>(std::ceil(numbers.DestructibleLeast * lists.curves.KillExperience(level))),
        .AmountMax = static_cast<int>(std::ceil(numbers.DestructibleMost * lists.curves.KillExperience(level))) + 1,
    });
    tables.ShopRefreshPrices->push_back(
        {.PlayerLevel = level,
         .ShopRefreshPrice = Price(numbers.ShopRefreshMinutes * lists.curves.GoldPerMinute(level))});
    tables.ShopCurrenciesMultiplier->push_back(
        {.Level = level, .Multiplier = Decimals(Grown(numbers.ShopPackGrowth, level), 2)});
  }
}

}  // namespace tables
