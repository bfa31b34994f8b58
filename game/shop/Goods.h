#pragma once
#include "game/model/account/MarketStock.h"

namespace app {
class Gates;
}
namespace engine {
class Random;
}
namespace model {
class Hero;
}

namespace shop {

constexpr int goodsInStock = 6;
constexpr const char* lessonProduct = "tutorial_first_item";  // the first of the goods until a new player has bought it

// Generates goods for the hero's market, priced in gold or crystals. Luck, from 1 to 5, makes discounts more likely.
std::vector<model::MarketOffer> MakeGoods(const model::Hero& hero, const app::Gates& gates, float luck,
                                          engine::Random& random);

}  // namespace shop
