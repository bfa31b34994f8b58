#pragma once
#include <memory>

namespace config {
struct ShopProductRow;
}
namespace engine {
class Random;
}
namespace model {
class Hero;
class Item;
}  // namespace model

namespace shop {

// Makes an item for the hero, as described by a row of the market's table: gear that suits the hero, or a stack of
// materials, for example. What the row leaves open is random.
std::shared_ptr<model::Item> MakeMarketItem(const config::ShopProductRow& product, const model::Hero& hero,
                                            engine::Random& random);

}  // namespace shop
