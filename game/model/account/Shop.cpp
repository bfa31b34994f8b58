/*
 * Converts the market's offers to their saved form and back, and works out discounted prices.
 * Write leaves out the full price, so ReadOffer computes it again from the product's ID, item and
 * currency. An offer that can't be restored is reported and skipped, and the others still load.
 */
#include "game/model/account/Shop.h"

#include <cmath>

#include "game/config/CharactersStuff.h"
#include "game/model/Context.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/SavedItems.h"

namespace model {

int ShopItem::LowestPrice() const {
  // Halves round up: a price of 50 with a discount of 0.25 gives 37.5, so 38.
  return static_cast<int>(std::lround(static_cast<float>(Price) * (1 - Discount)));
}

Shop::Shop(const Context& context) : LastRefreshTime(context.clock.Time().UnixMilliseconds()) {}

save::Shop Shop::Write() const {
  save::Shop saved{.LuckCounter = LuckCounter, .Timer = LastRefreshTime};
  for (const ShopItem& offer : ShopItems) {
    saved.Items.push_back({.ID = offer.ID,
                           .Sold = offer.WasSold,
                           .Currency = static_cast<int>(offer.Currency),
                           .Discount = offer.Discount,
                           .Item = offer.Item->Write()});
  }
  return saved;
}

static ShopItem ReadOffer(const save::ShopItem& saved, Context& context) {
  ShopItem offer{.ID = saved.ID,
                 .Item = Read(saved.Item, context),
                 .Currency = static_cast<config::CurrencyEnum>(saved.Currency),
                 .Discount = saved.Discount,
                 .WasSold = saved.Sold};
  // Caught in Shop::Read, which then drops just this offer.
  if (!offer.Item) throw std::runtime_error("its item can't be read");
  // Replaces the saved quantity of a stack with the one that the product has now.
  if (auto* stack = dynamic_cast<Stackable*>(offer.Item.get()))
    stack->SetQuantity(config::CharactersStuff(context.stuff).GetShopProductQuantity(saved.ID));
  offer.Item->IsViewedByPlayer.SetValue(false);
  offer.Price = CraftStuff(context.stuff).GetShopProductPrice(saved.ID, offer.Item.get(), offer.Currency);
  return offer;
}

// Adds to ShopItems without clearing it, so call this once, on a new shop.
void Shop::Read(const save::Shop& saved, Context& context) {
  LuckCounter = saved.LuckCounter;
  LastRefreshTime = saved.Timer;
  for (const save::ShopItem& offer : saved.Items) {
    try {
      ShopItems.push_back(ReadOffer(offer, context));
    } catch (const std::exception& error) {
      context.ReportUnreadable(fmt::format("the offer \"{}\" ({})", offer.ID, error.what()));
    }
  }
}

}  // namespace model
