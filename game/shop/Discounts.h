#pragma once
#include <vector>

#include "game/config/ShopRecords.h"

namespace engine {
class Random;
}

namespace shop {

// Chooses the discount of an item in the market: .25 for 25 % off, or 0 for none. Luck, from 1 to 5, makes discounts
// more likely.
float RollDiscount(std::vector<config::ShopDiscountChanceRow> discounts, float luck, engine::Random& random);

}  // namespace shop
