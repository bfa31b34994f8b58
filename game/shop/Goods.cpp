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

constexpr double softChanceShare = 0.3;  // chance to pick the product by its SoftChance instead of its HardChance
constexpr double goldPriceChance = 0.2;  // chance of a price in gold, regardless of the above
constexpr float tutorialDiscount = 0.8f;

bool IsGem(const ShopProductMap& product) {
  return product.ProductFamily == ProductFamily::SingleGem || product.ProductFamily == ProductFamily::DoubleGem;
}

const ShopProductMap& Choose(const model::Character& hero, const app::Gates& gates, engine::Random& random) {
  const bool usesSoftChance = random.NextDouble() < softChanceShare;
  std::vector<std::pair<const ShopProductMap*, float>> candidates;
  for (const auto& [id, product] : hero.Context().stuff.ShopProducts) {
    const bool isLocked = IsGem(product) && !gates.IsOpen(app::Gate::WasSocketingTutorPassed);
    if (product.MinPlayerLevel > hero.Level() || isLocked) continue;
    candidates.emplace_back(&product, static_cast<float>(usesSoftChance ? product.SoftChance : product.HardChance));
  }
  return *foundation::WeightedRandom(candidates, random);
}

// The type named in the table or, for "Random", one from `first` to `last`.
template <class E>
E KindOf(const ShopProductMap& product, E first, E last, engine::Random& random) {
  if (product.ProductType != "Random") return engine::Parse<E>(product.ProductType);
  const int count = static_cast<int>(last) - static_cast<int>(first) + 1;
  return static_cast<E>(static_cast<int>(first) + random.Next(count));
}

std::shared_ptr<model::Item> MakeItem(const ShopProductMap& product, const model::Character& hero,
                                      engine::Random& random) {
  const model::ItemFactory factory(hero.Context().stuff);
  switch (product.ProductFamily) {
    case ProductFamily::Gear:
      return factory.GetRandomGear(KindOf(product, GearTypeEnum::Helmet, GearTypeEnum::Ring, random), product.Rarity,
                                   hero.Level() + product.LevelModifyier, {hero.Class, hero.Sex}, random);
    case ProductFamily::Frame:
      return factory.GetFrame(KindOf(product, FrameEnum::Armor, FrameEnum::Jewel, random), product.Rarity, 1);
    case ProductFamily::Material:
      return factory.GetResource(KindOf(product, ResourceEnum::Clothes, ResourceEnum::Wood, random), product.Rarity, 1);
    case ProductFamily::DoubleGem:
      return factory.GetGem(KindOf(product, GemTypeEnum::VitalityStrength, GemTypeEnum::VitalityIntelligence, random),
                            product.LevelModifyier);
    case ProductFamily::SingleGem:
      return factory.GetGem(KindOf(product, GemTypeEnum::Strength, GemTypeEnum::Vitality, random),
                            product.LevelModifyier);
    case ProductFamily::Souls:
      return factory.GetResource(ResourceEnum::Soul, product.Rarity, 1);
    case ProductFamily::Token:
      return factory.GetToken(KindOf(product, TokenTypesEnum::Maze, TokenTypesEnum::Maze, random), 1);
  }
  throw std::invalid_argument("Market product " + product.ProductID + " has an unknown family");
}

// Usually 0. The rarest discounts are tried first. Luck raises their chances, which are weights rather than
// percentages. The weight of no discount is 1 minus the highest base chance.
float RollDiscount(const config::StuffTables& stuff, float luck, engine::Random& random) {
  std::vector<config::ShopDiscountChanceMap> rows = stuff.ShopDiscountChances;
  if (rows.empty()) return 0;
  std::ranges::stable_sort(rows, {}, &config::ShopDiscountChanceMap::BaseChance);
  const float noDiscountChance = 1 - rows.back().BaseChance;
  float total = noDiscountChance;
  for (const auto& row : rows) total += row.BaseChance;
  const float target = total * random.NextFloat();
  float sum = 0;
  for (const auto& row : rows) {
    sum += row.BaseChance * luck;
    if (sum > target) return row.Discount;
  }
  return 0;
}

model::ShopItem Offer(const ShopProductMap& product, const model::Character& hero, engine::Random& random) {
  model::ShopItem offer{.ID = product.ProductID, .Item = MakeItem(product, hero, random)};
  if (auto* stack = dynamic_cast<model::Stackable*>(offer.Item.get())) stack->SetQuantity(product.Quantity);
  return offer;
}

// Rounds the reduced price down, and sets the discount that leads to exactly this price.
void SetPrice(model::ShopItem& offer, config::CurrencyEnum currency, float discount, const config::StuffTables& stuff) {
  offer.Currency = currency;
  offer.Price = model::CraftStuff(stuff).GetShopProductPrice(offer.ID, offer.Item.get(), currency);
  const int reduced = static_cast<int>((1 - discount) * static_cast<float>(offer.Price));
  if (discount > 0) offer.Discount = 1 - static_cast<float>(reduced) / static_cast<float>(offer.Price);
}

}  // namespace

std::vector<model::ShopItem> MakeGoods(const model::Character& hero, const app::Gates& gates, float luck,
                                       engine::Random& random) {
  using config::CurrencyEnum;
  const config::StuffTables& stuff = hero.Context().stuff;
  std::vector<model::ShopItem> goods;
  if (gates.IsOpen(app::Gate::IsShopTutorActive)) {
    const bool isSecond = gates.IsOpen(app::Gate::IsShopTutorGenerateSecond);
    const char* id = isSecond ? "tutorial_second_item" : "tutorial_first_item";
    model::ShopItem& offer = goods.emplace_back(Offer(stuff.ShopProducts.At(id), hero, random));
    SetPrice(offer, CurrencyEnum::Soft, tutorialDiscount, stuff);
  }
  while (goods.size() < goodsInStock) {
    model::ShopItem& offer = goods.emplace_back(Offer(Choose(hero, gates, random), hero, random));
    const CurrencyEnum currency = random.NextDouble() < goldPriceChance ? CurrencyEnum::Soft : CurrencyEnum::Hard;
    SetPrice(offer, currency, RollDiscount(stuff, luck, random), stuff);
  }
  return goods;
}

}  // namespace shop
