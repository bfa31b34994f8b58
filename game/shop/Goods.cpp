#include "game/shop/Goods.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "game/app/Gates.h"
#include "game/config/StuffTables.h"
#include "game/foundation/Weights.h"
#include "game/model/Context.h"
#include "game/model/account/Character.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/ItemFactory.h"

namespace shop {

namespace {

using config::FrameEnum;
using config::GearTypeEnum;
using config::ProductFamily;
using config::ShopProductMap;
using config::TokenTypesEnum;
using GemTypeEnum = model::Gem::GemTypeEnum;
using ResourceEnum = model::Resource::ResourceEnum;

bool IsGem(const ShopProductMap& product) {
  return product.ProductFamily == ProductFamily::SingleGem || product.ProductFamily == ProductFamily::DoubleGem;
}

// The table has two columns with the chances of the products. Three times in ten, SoftChance is used, otherwise
// HardChance. Despite these names, neither has to do with the currency. That is chosen later, by MakeGoods.
const ShopProductMap& ChooseProduct(const model::Character& hero, const app::Gates& gates, engine::Random& random) {
  const bool usesSoftChance = random.NextDouble() < 0.3;
  std::vector<std::pair<const ShopProductMap*, float>> candidates;
  for (const auto& [id, product] : hero.Context().stuff.ShopProducts) {
    const bool isForHigherLevel = product.MinPlayerLevel > hero.Level();
    const bool isUnknownToPlayer = IsGem(product) && !gates.IsOpen(app::Gate::WasSocketingTutorPassed);
    if (isForHigherLevel || isUnknownToPlayer) continue;
    const int chance = usesSoftChance ? product.SoftChance : product.HardChance;
    candidates.emplace_back(&product, static_cast<float>(chance));
  }
  return *foundation::WeightedRandom(candidates, random);
}

// The kind that the table names or, if it says "Random", any from `first` to `last` in the order of the enum.
template <class E>
E KindOf(const ShopProductMap& product, E first, E last, engine::Random& random) {
  if (product.ProductType != "Random") return engine::Parse<E>(product.ProductType);
  const int count = static_cast<int>(last) - static_cast<int>(first) + 1;
  return static_cast<E>(static_cast<int>(first) + random.Next(count));
}

std::shared_ptr<model::Item> MakeItem(const ShopProductMap& product, const model::Character& hero,
                                      engine::Random& random) {
  const model::ItemFactory factory(hero.Context().stuff);
  const int gearLevel = hero.Level() + product.LevelModifyier;
  const int gemLevel = product.LevelModifyier;  // doesn't depend on the hero
  switch (product.ProductFamily) {
    case ProductFamily::Gear:
      return factory.GetRandomGear(KindOf(product, GearTypeEnum::Helmet, GearTypeEnum::Ring, random), product.Rarity,
                                   gearLevel, {hero.Class, hero.Sex}, random);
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
  throw std::invalid_argument("Market product " + product.ProductID + " has an unknown family");
}

// Chooses a discount, or none, by their weights. Luck multiplies the weights of the discounts, but the total stays the
// same. So less remains for no discount, and in the end also for the most common discount:
//
//   Discount   50 %   25 %   10 %   none   total
//   Luck 1      .05    .15    .25    .75    1.20
//   Luck 2      .10    .30    .50    .30    1.20
//   Luck 5      .25    .75    .20      0    1.20
float RollDiscount(const config::StuffTables& stuff, float luck, engine::Random& random) {
  std::vector<config::ShopDiscountChanceMap> discounts = stuff.ShopDiscountChances;
  if (discounts.empty()) return 0;
  std::ranges::stable_sort(discounts, {}, &config::ShopDiscountChanceMap::BaseChance);  // the most common one is last

  // The table has no weight for "none". Without luck, it is 1 minus the weight of the most common discount.
  float total = 1 - discounts.back().BaseChance;
  for (const auto& row : discounts) total += row.BaseChance;

  const float roll = total * random.NextFloat();
  float sum = 0;
  for (const auto& row : discounts) {
    sum += row.BaseChance * luck;
    if (roll < sum) return row.Discount;
  }
  return 0;
}

model::ShopItem MakeOffer(const ShopProductMap& product, const model::Character& hero, engine::Random& random) {
  model::ShopItem offer{.ID = product.ProductID, .Item = MakeItem(product, hero, random)};
  if (auto* stack = dynamic_cast<model::Stackable*>(offer.Item.get())) stack->SetQuantity(product.Quantity);
  return offer;
}

void SetPrice(model::ShopItem& offer, config::CurrencyEnum currency, float discount, const config::StuffTables& stuff) {
  offer.Currency = currency;
  offer.Price = model::CraftStuff(stuff).GetShopProductPrice(offer.ID, offer.Item.get(), currency);
  if (discount <= 0) return;

  // The reduced price is rounded down to a whole number. But the offer only stores the full price and the discount, so
  // it gets the discount that leads to exactly this reduced price.
  const int reducedPrice = static_cast<int>((1 - discount) * static_cast<float>(offer.Price));
  offer.Discount = 1 - static_cast<float>(reducedPrice) / static_cast<float>(offer.Price);
}

// During the lesson about the shop, the first item is a cheap one that the player is told to buy.
model::ShopItem MakeTutorialOffer(const model::Character& hero, const app::Gates& gates, engine::Random& random) {
  constexpr float discount = 0.8f;
  const config::StuffTables& stuff = hero.Context().stuff;
  const bool isSecond = gates.IsOpen(app::Gate::IsShopTutorGenerateSecond);
  const char* id = isSecond ? "tutorial_second_item" : "tutorial_first_item";
  model::ShopItem offer = MakeOffer(stuff.ShopProducts.At(id), hero, random);
  SetPrice(offer, config::CurrencyEnum::Soft, discount, stuff);
  return offer;
}

}  // namespace

std::vector<model::ShopItem> MakeGoods(const model::Character& hero, const app::Gates& gates, float luck,
                                       engine::Random& random) {
  using config::CurrencyEnum;
  constexpr double goldPriceChance = 0.2;
  const config::StuffTables& stuff = hero.Context().stuff;

  std::vector<model::ShopItem> goods;
  const bool isLesson = gates.IsOpen(app::Gate::IsShopTutorActive);
  if (isLesson) goods.push_back(MakeTutorialOffer(hero, gates, random));

  while (goods.size() < goodsInStock) {
    const ShopProductMap& product = ChooseProduct(hero, gates, random);
    model::ShopItem& offer = goods.emplace_back(MakeOffer(product, hero, random));
    const CurrencyEnum currency = random.NextDouble() < goldPriceChance ? CurrencyEnum::Soft : CurrencyEnum::Hard;
    const float discount = RollDiscount(stuff, luck, random);
    SetPrice(offer, currency, discount, stuff);
  }
  return goods;
}

}  // namespace shop
