#include "game/shop/Shop.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Payments.h"

namespace shop {

using config::CurrencyEnum;

namespace {

// Stored with a purchase: the promised number of crystals or, if 0, the hero who gets the product.
struct PurchaseNote {
  std::string Hero;
  int Crystals = 0;
  std::string Promotion, Reason;
  MEMBERS(Hero, Crystals, Promotion, Reason)
};

}  // namespace

Shop::Shop(model::Data& data, Payments& payments, services::Store& store, const app::Gates& gates, int seed)
    : Market(data.Player(), payments, gates, seed),
      Special(data.Hero()),
      Promotions(data.Player(), data.Context()),
      Purchases(store, data, [this](const services::Purchase& purchase) { return Grant(purchase); }),
      account(data.Player()),
      hero(data.Hero()),
      payments(payments),
      grantedConnection(Purchases.OnGranted.Connect([&payments] { payments.ChargeWaiting(); })) {}

bool Shop::IsStoreOpen() const {
  return Purchases.IsSold(GetCrystalPacks().front().Id);
}

std::vector<CurrencyPack> Shop::GetGoldPacks() const {
  return shop::GetGoldPacks(hero.Context().stuff, hero.Level());
}

std::vector<CurrencyPack> Shop::GetCrystalPacks() const {
  std::vector<CurrencyPack> packs = shop::GetCrystalPacks(hero.Context().stuff);
  for (CurrencyPack& pack : packs) {
    const config::Promotion* promotion = Promotions.FindForProduct(pack.Id);
    if (!promotion) continue;
    pack.Promotion = promotion->Id;
    if (pack.CrossedOutQuantity == 0) pack.CrossedOutQuantity = pack.Quantity;
    pack.Quantity = 2 * pack.CrossedOutQuantity;
  }
  return packs;
}

CurrencyPack Shop::OfferGold(int missing) const {
  return shop::OfferGold(GetGoldPacks(), missing);
}

CurrencyPack Shop::OfferCrystals(int missing) const {
  const std::vector<CurrencyPack> packs = GetCrystalPacks();
  const auto sufficient = std::ranges::find_if(packs, [&](const auto& pack) { return pack.Quantity >= missing; });
  CurrencyPack offer = sufficient == packs.end() ? packs.back() : *sufficient;
  offer.Reason = insufficientOffer;
  return offer;
}

// Paying with gold and crystals

void Shop::Buy(const model::ShopItem& offer) {
  model::IWallet& wallet = offer.Currency == CurrencyEnum::Soft ? static_cast<model::IWallet&>(hero) : account;
  const auto sell = [this, &wallet, offer] {
    Market.Sell(offer, wallet);
    hero.ReportDeed(model::Deed::Buy);
  };
  const auto isOnSale = [this, offer] { return Market.IsOnSale(offer); };
  payments.Charge({offer.ID, wallet, offer.Currency, offer.LowestPrice(), sell, isOnSale});
}

void Shop::Buy(const CurrencyPack& pack) {
  if (pack.TypeItem == config::ShopItemMapType::Crystal) {
    const PurchaseNote note{.Crystals = pack.Quantity, .Promotion = pack.Promotion, .Reason = std::string(pack.Reason)};
    return Purchases.Buy(pack.Id, engine::ToJson(note));
  }
  payments.Charge(
      {pack.Id, account, CurrencyEnum::Hard, pack.Price, [this, pack] {
         const bool isForShortage = pack.Reason == insufficientOffer;
         account.ChangeHard(-pack.Price, {isForShortage ? insufficientOffer : "in_game_payment", {{"key", pack.Id}}});
         hero.ChangeSoft(pack.Quantity, {pack.Reason, {{"key", pack.Id}}});
         hero.ReportDeed(model::Deed::Buy);
       }});
}

void Shop::RefreshMarket() {
  const auto refresh = [this] {
    hero.ChangeSoft(-Market.ShopRefreshPrice(), {"shop_refresh", {{"chance", Market.LuckChance()}}});
    Market.RefreshForPlayer();
  };
  const auto isSameStock = [this, time = hero.Shop.LastRefreshTime] { return time == hero.Shop.LastRefreshTime; };
  payments.Charge({"shop_refresh", hero, CurrencyEnum::Soft, Market.ShopRefreshPrice(), refresh, isSameStock});
}

// Paying with real money

void Shop::Buy(const config::SpecialProductsMap& product) {
  if (Special.WasProductBought(product.ID)) return;
  Purchases.Buy(Special.KeyOf(product), engine::ToJson(PurchaseNote{.Hero = hero.Id}));
}

// Grants what was promised at the time of purchase, even if prices or promotions have changed since.
bool Shop::Grant(const services::Purchase& purchase) {
  const auto note = engine::FromJson<PurchaseNote>(purchase.Note);
  if (note.Crystals > 0) {
    account.ChangeHard(note.Crystals, {note.Reason, {{"key", purchase.ProductId}}});
    Promotions.Bought(purchase.ProductId, note.Promotion);
  } else {
    const config::SpecialProductsMap* product = Special.FindByKey(purchase.ProductId);
    if (!product || note.Hero != hero.Id) return false;
    Special.Give(*product);
  }
  hero.ReportDeed(model::Deed::Buy);
  return true;
}

}  // namespace shop
