#include "game/shop/Goods.h"

#include "game/app/Gates.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Weights.h"
#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemPrices.h"
#include "game/shop/Discounts.h"
#include "game/shop/MakeMarketItem.h"

namespace shop {

namespace {

using app::Feature;
using app::LessonRule;
using config::CurrencyEnum;
using config::ProductFamily;
using config::ShopProductRow;

bool IsGem(const ShopProductRow& product) {
  return product.ProductFamily == ProductFamily::SingleGem || product.ProductFamily == ProductFamily::DoubleGem;
}

// Three of ten items are rather simple, and the others more valuable. The table has the chances of each product for
// both cases, in SoftChance and HardChance. Despite these names, any product may cost gold or crystals.
const ShopProductRow& ChooseProduct(const model::Hero& hero, const app::Gates& gates, engine::Random& random) {
  const bool isSimple = random.NextDouble() < 0.3;
  const bool knowsGems = gates.IsOpen(Feature::Gems);
  const bool needsSouls = hero.equipment.LevelForSharpening().has_value();  // they are only good for that
  std::vector<std::pair<const ShopProductRow*, float>> candidates;
  for (const auto& [id, product] : hero.Context().tables.shopProducts) {
    if (hero.Level() < product.MinPlayerLevel) continue;
    if (IsGem(product) && !knowsGems) continue;
    if (product.ProductFamily == ProductFamily::Souls && !needsSouls) continue;
    const int chance = isSimple ? product.SoftChance : product.HardChance;
    candidates.emplace_back(&product, static_cast<float>(chance));
  }
  return *foundation::WeightedRandom(candidates, random);
}

model::MarketOffer MakeOffer(const ShopProductRow& product, std::shared_ptr<model::Item> item, CurrencyEnum currency,
                             float discount, const config::Tables& tables) {
  const int price = model::ItemPrices(tables).GetShopProductPrice(product.ProductID, item.get(), currency);
  if (discount > 0) {
    // The player pays a whole number. The offer only stores the discount, so it must be the one that leads to this
    // number.
    const int reducedPrice = static_cast<int>((1 - discount) * static_cast<float>(price));
    discount = 1 - static_cast<float>(reducedPrice) / static_cast<float>(price);
  }
  return {.id = product.ProductID, .item = std::move(item), .currency = currency, .discount = discount, .price = price};
}

// During the lesson about the shop, the player is told to buy a cheap item.
model::MarketOffer MakeOfferForLesson(const model::Hero& hero, engine::Random& random) {
  const config::Tables& tables = hero.Context().tables;
  const ShopProductRow& product = tables.shopProducts.At(lessonProduct);
  constexpr float discount = 0.8f;
  return MakeOffer(product, MakeMarketItem(product, hero, random), CurrencyEnum::Soft, discount, tables);
}

}  // namespace

std::vector<model::MarketOffer> MakeGoods(const model::Hero& hero, const app::Gates& gates, float luck,
                                          engine::Random& random) {
  const config::Tables& tables = hero.Context().tables;
  std::vector<model::MarketOffer> goods;
  const bool isLesson = gates.Applies(LessonRule::ShopHasLessonItem);
  if (isLesson) goods.push_back(MakeOfferForLesson(hero, random));

  while (goods.size() < goodsInStock) {
    const ShopProductRow& product = ChooseProduct(hero, gates, random);
    std::shared_ptr<model::Item> item = MakeMarketItem(product, hero, random);
    const bool costsGold = random.NextDouble() < 0.2;  // otherwise crystals
    const float discount = RollDiscount(tables.shopDiscountChances, luck, random);
    const CurrencyEnum currency = costsGold ? CurrencyEnum::Soft : CurrencyEnum::Hard;
    goods.push_back(MakeOffer(product, std::move(item), currency, discount, tables));
  }
  return goods;
}

}  // namespace shop
