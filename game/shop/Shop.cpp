#include "game/shop/Shop.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "game/config/ShopRecords.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Payments.h"

namespace shop {

namespace {

// What the player was promised when they paid real money. The store keeps this note with the purchase.
struct PurchaseNote {
  std::string Hero;  // only for special products: the hero who gets it

  // Only for crystals
  int Crystals = 0;
  std::string Promotion, Reason;

  MEMBERS(Hero, Crystals, Promotion, Reason)
};

}  // namespace

Shop::Shop(model::SavedGame& savedGame, Payments& payments, services::Store& store, const app::Gates& gates, int seed)
    : Market(savedGame.Account(), payments, gates, seed),
      Special(savedGame.Hero()),
      Promotions(savedGame.Account(), savedGame.Context()),
      Purchases(store, savedGame, [this](const services::Purchase& purchase) { return Grant(purchase); }),
      account(savedGame.Account()),
      hero(savedGame.Hero()),
      payments(payments),
      // A payment may have been waiting for the crystals that were just delivered.
      grantedConnection(Purchases.OnGranted.Connect([&payments] { payments.ChargeWaiting(); })) {}

bool Shop::IsStoreOpen() const {
  return Purchases.IsSold(GetCrystalPacks().front().Id);
}

std::vector<CurrencyPack> Shop::GetGoldPacks() const {
  return shop::GetGoldPacks(hero.Context().tables, hero.Level());
}

std::vector<CurrencyPack> Shop::GetCrystalPacks() const {
  std::vector<CurrencyPack> packs = shop::GetCrystalPacks(hero.Context().tables);
  for (CurrencyPack& pack : packs) {
    const config::Promotion* promotion = Promotions.FindForProduct(pack.Id);
    if (!promotion) continue;

    // Most packs always have a bonus. For example, one has 330 crystals, and the shop shows a crossed-out 300 next to
    // it. The promotion replaces the bonus: the pack has twice 300 crystals.
    const bool hasBonus = pack.CrossedOutQuantity > 0;
    const int withoutBonus = hasBonus ? pack.CrossedOutQuantity : pack.Quantity;
    pack.CrossedOutQuantity = withoutBonus;
    pack.Quantity = 2 * withoutBonus;
    pack.Promotion = promotion->Id;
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

// Paying with gold and crystals. `Payments` runs the action when the player has enough, and the action takes the money.

void Shop::Buy(const model::MarketOffer& offer) {
  const auto sell = [this, offer] {
    Market.Sell(offer);  // also takes the money
    hero.ReportDeed(model::Deed::Buy);
  };
  payments.Charge({.PaymentID = offer.ID,
                   .Wallet = Market.WalletFor(offer),
                   .Price = offer.LowestPrice(),
                   .Action = sell,
                   .IsPossible = [this, offer] { return Market.IsOnSale(offer); }});
}

void Shop::Buy(const CurrencyPack& pack) {
  if (pack.Currency == config::PackCurrency::Crystal) {
    BuyCrystals(pack);
  } else {
    BuyGold(pack);
  }
}

void Shop::BuyGold(const CurrencyPack& pack) {
  const auto exchange = [this, pack] {
    // Analytics distinguishes packs from the shop and those offered to a player who lacked gold.
    const bool wasOffered = pack.Reason == insufficientOffer;
    const char* reasonToPay = wasOffered ? insufficientOffer : "in_game_payment";
    account.ChangeCrystals(-pack.Price, {reasonToPay, {{"key", pack.Id}}});
    hero.ChangeGold(pack.Quantity, {pack.Reason, {{"key", pack.Id}}});
    hero.ReportDeed(model::Deed::Buy);
  };
  payments.Charge({.PaymentID = pack.Id, .Wallet = account.Wallet, .Price = pack.Price, .Action = exchange});
}

void Shop::RefreshMarket() {
  const int price = Market.ShopRefreshPrice();  // stays the same if the hero gains a level while the payment waits
  const auto restock = [this, price] {
    hero.ChangeGold(-price, {"shop_refresh", {{"chance", Market.LuckFactor()}}});
    Market.Refresh();
  };
  const auto isSameStock = [this, first = Market.GetProducts().front().Item] {
    return first == Market.GetProducts().front().Item;
  };
  payments.Charge({.PaymentID = "shop_refresh",
                   .Wallet = hero.Wallet,
                   .Price = price,
                   .Action = restock,
                   .IsPossible = isSameStock});
}

// Paying with real money. `Purchases` calls Grant when the store has been paid.

void Shop::BuyCrystals(const CurrencyPack& pack) {
  const PurchaseNote note{.Crystals = pack.Quantity, .Promotion = pack.Promotion, .Reason = std::string(pack.Reason)};
  Purchases.Buy(pack.Id, engine::ToJson(note));
}

void Shop::Buy(const config::SpecialProductsRow& product) {
  if (Special.WasProductBought(product.ID)) return;
  Purchases.Buy(Special.KeyOf(product), engine::ToJson(PurchaseNote{.Hero = hero.Id}));
}

// Gives the player what they were promised when they paid, even if prices or promotions have changed since. Returns
// false if the product is for another hero and has to wait until the player selects them.
bool Shop::Grant(const services::Purchase& purchase) {
  const auto note = engine::FromJson<PurchaseNote>(purchase.Note);
  const bool isCrystals = note.Crystals > 0;
  if (isCrystals) {
    account.ChangeCrystals(note.Crystals, {note.Reason, {{"key", purchase.ProductId}}});
    Promotions.Bought(purchase.ProductId, note.Promotion);
  } else {
    const config::SpecialProductsRow* product = Special.FindByKey(purchase.ProductId);
    if (!product || note.Hero != hero.Id) return false;
    Special.Give(*product);
    Special.OnProductBought.RaiseSafely(product->ID);
  }
  hero.ReportDeed(model::Deed::Buy);
  return true;
}

}  // namespace shop
