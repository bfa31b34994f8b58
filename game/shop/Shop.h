#pragma once
#include "game/shop/CurrencyPacks.h"
#include "game/shop/Market.h"
#include "game/shop/Promotions.h"
#include "game/shop/SpecialProducts.h"
#include "game/shop/StorePurchases.h"

namespace shop {

class Payments;

// Everything that is sold to the selected hero. The hero has gold of their own, and shares the crystals of the account.
// - Market: gear, gems and materials, for gold or crystals
// - Gold packs for crystals, and crystal packs for real money
// - Special: companions and gear sets, for real money
class Shop {
 public:
  Shop(model::SavedGame& savedGame, Payments& payments, services::Store& store, const app::Gates& gates);

  Market market;
  SpecialProducts special;
  Promotions promotions;
  StorePurchases purchases;  // delivers nothing before `BeginDelivery`

  bool IsStoreOpen() const;  // whether anything can be bought with real money
  std::vector<CurrencyPack> GetGoldPacks() const;
  std::vector<CurrencyPack> GetCrystalPacks() const;  // including active promotions

  // These begin a purchase. If the player lacks gold or crystals, it waits while they get some; see Payments. If it
  // costs real money, it waits until the store has been paid; see StorePurchases.
  void Buy(const model::MarketOffer& offer);
  void Buy(const CurrencyPack& pack);
  void Buy(const config::SpecialProductsRow& product);
  void RefreshMarket();  // pays for new goods in the market

  // Offers for players who lack this amount
  CurrencyPack OfferGold(int missing) const;
  CurrencyPack OfferCrystals(int missing) const;  // the first pack that covers it, otherwise the largest

 private:
  void BuyGold(const CurrencyPack& pack);
  void BuyCrystals(const CurrencyPack& pack);
  StorePurchases::Delivery Grant(const services::Purchase& purchase);

  model::Account& account;
  model::Hero& hero;
  Payments& payments;
  const engine::Connection grantedConnection;
};

}  // namespace shop
