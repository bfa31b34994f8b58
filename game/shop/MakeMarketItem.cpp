/*
 * Turns a row of the market's table into an item. MakeItem picks the factory call by the product
 * family, and KindOf supplies the concrete kind, either named by the row or drawn at random.
 * MakeMarketItem then applies the row's quantity to items that can be stacked. The random draws
 * come from the caller's generator, so their number and order affect whatever it is used for next.
 */
#include "game/shop/MakeMarketItem.h"

#include "engine/core/Enumeration.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemFactory.h"

namespace shop {

namespace {

using config::FrameEnum;
using config::GearTypeEnum;
using config::ProductFamily;
using config::ShopProductRow;
using config::TokenTypesEnum;
using GemTypeEnum = model::Gem::GemTypeEnum;
using ResourceEnum = model::Resource::ResourceEnum;

// The kind of gear, gem or material. If the table says "Random", it is any from `first` to `last` in the order of the
// enum.
template <class E>
E KindOf(const ShopProductRow& product, E first, E last, engine::Random& random) {
  // A named kind is taken as it is, without a random draw and without a check against the range.
  if (product.ProductType != "Random") return engine::Parse<E>(product.ProductType);
  // Both ends count: with first = 2 and last = 5 there are 4 kinds, and the draw adds 0 to 3 to
  // the first. The enum needs consecutive values between them, because the sum is cast back
  // unchecked.
  const int count = static_cast<int>(last) - static_cast<int>(first) + 1;
  return static_cast<E>(static_cast<int>(first) + random.Next(count));
}

std::shared_ptr<model::Item> MakeItem(const ShopProductRow& product, const model::Hero& hero, engine::Random& random) {
  const model::ItemFactory factory(hero.Context().tables);
  // The same column is an offset for gear but the level itself for gems: with a hero of level 20
  // and a value of 2, gear gets level 22 and a gem level 2.
  const int gearLevel = hero.Level() + product.LevelModifyier;
  const int gemLevel = product.LevelModifyier;  // doesn't depend on the hero
  switch (product.ProductFamily) {
    case ProductFamily::Gear:
      return factory.GetRandomGear(KindOf(product, GearTypeEnum::Helmet, GearTypeEnum::Ring, random), product.Rarity,
                                   gearLevel, {hero.playerClass, hero.sex}, random);
    case ProductFamily::Frame:
      return factory.GetFrame(KindOf(product, FrameEnum::Armor, FrameEnum::Jewel, random), product.Rarity, 1);
    case ProductFamily::Material:
      return factory.GetResource(KindOf(product, ResourceEnum::Clothes, ResourceEnum::Wood, random), product.Rarity, 1);
    case ProductFamily::DoubleGem:
      return factory.GetGem(KindOf(product, GemTypeEnum::VitalityStrength, GemTypeEnum::VitalityIntelligence, random),
                            gemLevel);
    case ProductFamily::SingleGem:
      return factory.GetGem(KindOf(product, GemTypeEnum::Strength, GemTypeEnum::Vitality, random), gemLevel);
    case ProductFamily::Souls:
      return factory.GetResource(ResourceEnum::Soul, product.Rarity, 1);
    case ProductFamily::Token:  // random tokens are always for the maze
      return factory.GetToken(KindOf(product, TokenTypesEnum::Maze, TokenTypesEnum::Maze, random), 1);
  }
  // Every case above returns, so only a family without a case gets here.
  throw std::invalid_argument("Market product " + product.ProductID + " has an unknown family");
}

}  // namespace

std::shared_ptr<model::Item> MakeMarketItem(const ShopProductRow& product, const model::Hero& hero,
                                            engine::Random& random) {
  const std::shared_ptr<model::Item> item = MakeItem(product, hero, random);
  // The cast gives null for items that can't be stacked, and the row's quantity is ignored for
  // them. Market::Sell makes the same distinction and treats anything not stackable as gear.
  if (auto* stack = dynamic_cast<model::Stackable*>(item.get())) stack->SetQuantity(product.Quantity);
  return item;
}

}  // namespace shop
