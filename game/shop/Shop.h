#pragma once
#include "game/shop/CurrencyPacks.h"
#include "game/shop/ItemProductsHolder.h"
#include "game/shop/PromotionsModel.h"
#include "game/shop/SpecialProductsHolder.h"
#include "game/shop/StorePurchases.h"

namespace shop {

class Payments;

// All that is sold to the selected hero. Whatever he buys he has at once, or as soon as the store has been paid.
class Shop {
 public:
  Shop(model::Data& data, Payments& payments, services::Store& store, const app::Gates& gates, int seed);

  ItemProductsHolder Market;
  SpecialProductsHolder Special;
  PromotionsModel Promotions;
  StorePurchases Purchases;

  bool IsStoreOpen() const;  // whether anything is sold for money now
  std::vector<CurrencyPack> GetGoldPacks() const;
  std::vector<CurrencyPack> GetCrystalPacks() const;  // with what promotions add

  void Buy(const model::ShopItem& offer);
  void Buy(const CurrencyPack& pack);
  void Buy(const config::SpecialProductsMap& product);
  void RefreshMarket();  // for its price

  // For whoever lacks so much
  CurrencyPack OfferGold(int missing) const;
  CurrencyPack OfferCrystals(int missing) const;  // the first that covers it, or the largest

 private:
  bool Grant(const services::Purchase& purchase);

  model::Player& account;
  model::Character& hero;
  Payments& payments;
  const engine::Connection granting;
};

}  // namespace shop
