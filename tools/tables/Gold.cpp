#include <cmath>

#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

void MakeGold(config::StuffStorageData& tables) {
  tables.DestructiblesLoot.emplace();
  tables.ShopRefreshPrices.emplace();
  tables.ShopCurrenciesMultiplier.emplace();
  for (int level = 1; level <= heroLevels; ++level) {
    tables.DestructiblesLoot->push_back({
        .Level = level,
        .Chance = .3f,
        .AmountMin = static_cast<int>(std::ceil(.4f * KillExperience(level))),
        .AmountMax = static_cast<int>(std::ceil(1.2f * KillExperience(level))) + 1,
    });
    tables.ShopRefreshPrices->push_back({.PlayerLevel = level, .ShopRefreshPrice = Price(2 * GoldPerMinute(level))});
    tables.ShopCurrenciesMultiplier->push_back({.Level = level, .Multiplier = Decimals(Grown(1.1f, level), 2)});
  }
}

}  // namespace tables
