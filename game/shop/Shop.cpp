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

Shop::Shop(model::SavedGame& savedGame, Payments& payments, services::Store& store, const app::Gates& gates)
    : market(savedGame.Account(), payments, gates),
      special(savedGame.Hero()),
      promotions(savedGame.Account(), savedGame.Context()),
      purchases(store, savedGame, [this](const services::Purchase& purchase) { return Grant(purchase); }),
      account(savedGame.Account()),
      hero(savedGame.Hero()),
      payments(payments),
      // A payment may have been waiting for the crystals that were just delivered.
      grantedConnection(purchases.onGranted.Connect([&payments] { payments.ChargeWaiting(); })) {}

bool Shop::IsStoreOpen() const {
  return purchases.IsSold(GetCrystalPacks().front().id);
}

std::vector<CurrencyPack> Shop::GetGoldPacks() const {
  return shop::GetGoldPacks(hero.Context().tables, hero.Level());
}

std::vector<CurrencyPack> Shop::GetCrystalPacks() const {
  std::vector<CurrencyPack> packs = shop::GetCrystalPacks(hero.Context().tables);
  for (CurrencyPack& pack : packs) {
    const config::Promotion* promotion = promotions.FindForProduct(pack.id);
    if (!promotion) continue;

    // Most packs always have a bonus. For example, one has 330 crystals, and the shop shows a crossed-out 300 next to
    // it. The promotion replaces the bonus: the pack has twice 300 crystals.
    const bool hasBonus = pack.crossedOutQuantity > 0;
    const int withoutBonus = hasBonus ? pack.crossedOutQuantity : pack.quantity;
    pack.crossedOutQuantity = withoutBonus;
    pack.quantity = 2 * withoutBonus;
    pack.promotion = promotion->Id;
  }
  return packs;
}

CurrencyPack Shop::OfferGold(int missing) const {
  return shop::OfferGold(GetGoldPacks(), missing);
}

CurrencyPack Shop::OfferCrystals(int missing) const {
  const std::vector<CurrencyPack> packs = GetCrystalPacks();
  const auto sufficient = std::ranges::find_if(packs, [&](const auto& pack) { return pack.quantity >= missing; });
  CurrencyPack offer = sufficient == packs.end() ? packs.back() : *sufficient;
  offer.reason = insufficientOffer;
  return offer;
}

// Paying with gold and crystals. `Payments` runs the action when the player has enough, and the action takes the money.

void Shop::Buy(const model::MarketOffer& offer) {
  const auto sell = [this, offer] {
    market.Sell(offer);  // also takes the money
    hero.ReportDeed(model::Deed::Buy);
  };
  payments.Charge({.paymentID = offer.id,
                   .wallet = market.WalletFor(offer),
                   .price = offer.LowestPrice(),
                   .action = sell,
                   .isPossible = [this, offer] { return market.IsOnSale(offer); }});
}

void Shop::Buy(const CurrencyPack& pack) {
  if (pack.currency == config::PackCurrency::Crystal) {
    BuyCrystals(pack);
  } else {
    BuyGold(pack);
  }
}

void Shop::BuyGold(const CurrencyPack& pack) {
  const auto exchange = [this, pack] {
    // Analytics distinguishes packs from the shop and those offered to a player who lacked gold.
    const bool wasOffered = pack.reason == insufficientOffer;
    const char* reasonToPay = wasOffered ? insufficientOffer : "in_game_payment";
    account.ChangeCrystals(-pack.price, {reasonToPay, {{"key", pack.id}}});
    hero.ChangeGold(pack.quantity, {pack.reason, {{"key", pack.id}}});
    hero.ReportDeed(model::Deed::Buy);
  };
  payments.Charge({.paymentID = pack.id, .wallet = account.wallet, .price = pack.price, .action = exchange});
}

void Shop::RefreshMarket() {
  const int price = market.ShopRefreshPrice();  // stays the same if the hero gains a level while the payment waits
  const auto restock = [this, price] {
    hero.ChangeGold(-price, {"shop_refresh", {{"chance", market.LuckFactor()}}});
    market.Refresh();
  };
  const auto isSameStock = [this, first = market.GetProducts().front().item] {
    return first == market.GetProducts().front().item;
  };
  payments.Charge({.paymentID = "shop_refresh",
                   .wallet = hero.wallet,
                   .price = price,
                   .action = restock,
                   .isPossible = isSameStock});
}

// Paying with real money. `purchases` calls Grant when the store has been paid.

void Shop::BuyCrystals(const CurrencyPack& pack) {
  const PurchaseNote note{.Crystals = pack.quantity, .Promotion = pack.promotion, .Reason = std::string(pack.reason)};
  purchases.Buy(pack.id, engine::ToJson(note));
}

void Shop::Buy(const config::SpecialProductsRow& product) {
  if (special.WasProductBought(product.ID)) return;
  purchases.Buy(special.KeyOf(product), engine::ToJson(PurchaseNote{.Hero = hero.id}));
}

// Gives the player what they were promised when they paid, even if prices or promotions have changed since. A product
// for another hero has to wait until the player selects them.
StorePurchases::Delivery Shop::Grant(const services::Purchase& purchase) {
  const auto note = engine::FromJson<PurchaseNote>(purchase.Note);
  const bool isCrystals = note.Crystals > 0;
  if (isCrystals) {
    account.ChangeCrystals(note.Crystals, {note.Reason, {{"key", purchase.ProductId}}});
    promotions.Bought(purchase.ProductId, note.Promotion);
  } else {
    const config::SpecialProductsRow* product = special.FindByKey(purchase.ProductId);
    if (!product || note.Hero != hero.id) return StorePurchases::Delivery::Waits;
    // The player may have bought it again on another computer.
    if (special.HeroHas(*product)) return StorePurchases::Delivery::Unneeded;
    special.Give(*product);
    special.onProductBought.RaiseSafely(product->ID);
  }
  hero.ReportDeed(model::Deed::Buy);
  return StorePurchases::Delivery::Done;
}

}  // namespace shop
