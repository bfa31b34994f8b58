#pragma once
#include "game/shop/CurrencyPacks.h"
#include "game/shop/ItemProductsHolder.h"
#include "game/shop/PromotionsModel.h"
#include "game/shop/SpecialProductsHolder.h"
#include "game/shop/StorePurchases.h"

namespace shop {

class Payments;

// Everything that is sold to the selected hero. Purchases are delivered immediately or, if they cost real money, as
// soon as the store has been paid.
class Shop {
 public:
  Shop(model::Data& data, Payments& payments, services::Store& store, const app::Gates& gates, int seed);

  ItemProductsHolder Market;
  SpecialProductsHolder Special;
  PromotionsModel Promotions;
  StorePurchases Purchases;

  bool IsStoreOpen() const;  // whether anything can be bought with real money
  std::vector<CurrencyPack> GetGoldPacks() const;
  std::vector<CurrencyPack> GetCrystalPacks() const;  // including active promotions

  void Buy(const model::ShopItem& offer);
  void Buy(const CurrencyPack& pack);
  void Buy(const config::SpecialProductsMap& product);
  void RefreshMarket();  // charges the restock price

  // Offers for players who lack this amount
  CurrencyPack OfferGold(int missing) const;
  CurrencyPack OfferCrystals(int missing) const;  // the first pack that covers it, otherwise the largest

 private:
  bool Grant(const services::Purchase& purchase);

  model::Player& account;
  model::Character& hero;
  Payments& payments;
  const engine::Connection grantedConnection;
};

}  // namespace shop
