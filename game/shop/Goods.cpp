#include "game/shop/Goods.h"

#include "game/app/Gates.h"
#include "game/config/ShopRecords.h"
#include "game/config/StuffTables.h"
#include "game/foundation/Weights.h"
#include "game/model/Context.h"
#include "game/model/account/Character.h"
#include "game/model/items/CraftStuff.h"
#include "game/shop/Discounts.h"
#include "game/shop/MarketItem.h"

namespace shop {

namespace {

using app::Gate;
using config::CurrencyEnum;
using config::ProductFamily;
using config::ShopProductMap;

bool IsGem(const ShopProductMap& product) {
  return product.ProductFamily == ProductFamily::SingleGem || product.ProductFamily == ProductFamily::DoubleGem;
}

// Three of ten items are rather simple, and the others more valuable. The table has the chances of each product for
// both cases, in SoftChance and HardChance. Despite these names, any product may cost gold or crystals.
const ShopProductMap& ChooseProduct(const model::Character& hero, const app::Gates& gates, engine::Random& random) {
  const bool isSimple = random.NextDouble() < 0.3;
  const bool knowsGems = gates.IsOpen(Gate::WasSocketingTutorPassed);
  std::vector<std::pair<const ShopProductMap*, float>> candidates;
  for (const auto& [id, product] : hero.Context().stuff.ShopProducts) {
    if (hero.Level() < product.MinPlayerLevel) continue;
    if (IsGem(product) && !knowsGems) continue;
    const int chance = isSimple ? product.SoftChance : product.HardChance;
    candidates.emplace_back(&product, static_cast<float>(chance));
  }
  return *foundation::WeightedRandom(candidates, random);
}

model::ShopItem MakeOffer(const ShopProductMap& product, std::shared_ptr<model::Item> item, CurrencyEnum currency,
                          float discount, const config::StuffTables& stuff) {
  const int price = model::CraftStuff(stuff).GetShopProductPrice(product.ProductID, item.get(), currency);
  if (discount > 0) {
    // The player pays a whole number. The offer only stores the discount, so it must be the one that leads to this
    // number.
    const int reducedPrice = static_cast<int>((1 - discount) * static_cast<float>(price));
    discount = 1 - static_cast<float>(reducedPrice) / static_cast<float>(price);
  }
  return {.ID = product.ProductID, .Item = std::move(item), .Currency = currency, .Discount = discount, .Price = price};
}

// During the lesson about the shop, the player is told to buy a cheap item, and then to restock. After that, a second
// item takes the place of the first.
model::ShopItem MakeOfferForLesson(const model::Character& hero, const app::Gates& gates, engine::Random& random) {
  const config::StuffTables& stuff = hero.Context().stuff;
  const bool isSecond = gates.IsOpen(Gate::IsShopTutorGenerateSecond);
  const ShopProductMap& product = stuff.ShopProducts.At(isSecond ? "tutorial_second_item" : "tutorial_first_item");
  constexpr float discount = 0.8f;
  return MakeOffer(product, MakeMarketItem(product, hero, random), CurrencyEnum::Soft, discount, stuff);
}

}  // namespace

std::vector<model::ShopItem> MakeGoods(const model::Character& hero, const app::Gates& gates, float luck,
                                       engine::Random& random) {
  const config::StuffTables& stuff = hero.Context().stuff;
  std::vector<model::ShopItem> goods;
  const bool isLesson = gates.IsOpen(Gate::IsShopTutorActive);
  if (isLesson) goods.push_back(MakeOfferForLesson(hero, gates, random));

  while (goods.size() < goodsInStock) {
    const ShopProductMap& product = ChooseProduct(hero, gates, random);
    std::shared_ptr<model::Item> item = MakeMarketItem(product, hero, random);
    const bool costsGold = random.NextDouble() < 0.2;  // otherwise crystals
    const float discount = RollDiscount(stuff.ShopDiscountChances, luck, random);
    const CurrencyEnum currency = costsGold ? CurrencyEnum::Soft : CurrencyEnum::Hard;
    goods.push_back(MakeOffer(product, std::move(item), currency, discount, stuff));
  }
  return goods;
}

}  // namespace shop
