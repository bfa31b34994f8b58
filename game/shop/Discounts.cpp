#include "game/shop/Discounts.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace shop {

// Imagine a line with a section for each discount, the rarest first. The rest of the line means no discount. A random
// point on the line decides.
//
// Luck makes the sections of the discounts longer, but not the line. So less of it is left for no discount. In the end,
// even the last discount is cut off:
//
//            50 %   25 %   10 %   none   whole line
//   luck 1    .05    .15    .25    .75         1.20
//   luck 2    .10    .30    .50    .30         1.20
//   luck 5    .25    .75    .20      0         1.20
float RollDiscount(std::vector<config::ShopDiscountChanceRow> discounts, float luck, engine::Random& random) {
  if (discounts.empty()) return 0;
  std::ranges::stable_sort(discounts, {}, &config::ShopDiscountChanceRow::BaseChance);

  // Without luck, the most common discount and none add up to 1. The rarer discounts come on top.
  const float none = 1 - discounts.back().BaseChance;
  float line = none;
  for (const auto& row : discounts) line += row.BaseChance;

  const float point = line * random.NextFloat();
  float endOfSection = 0;
  for (const auto& row : discounts) {
    endOfSection += row.BaseChance * luck;
    if (point < endOfSection) return row.Discount;
  }
  return 0;
}

}  // namespace shop
