#pragma once
#include <memory>

namespace config {
struct ShopProductMap;
}
namespace engine {
class Random;
}
namespace model {
class Character;
class Item;
}  // namespace model

namespace shop {

// Makes an item for the hero, as described by a row of the market's table: gear that suits the hero, or a stack of
// materials, for example. What the row leaves open is random.
std::shared_ptr<model::Item> MakeMarketItem(const config::ShopProductMap& product, const model::Character& hero,
                                            engine::Random& random);

}  // namespace shop
