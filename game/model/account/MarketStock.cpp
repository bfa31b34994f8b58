/*
 * Keeps a hero's market offers and converts them to and from the save. Prices aren't saved:
 * loading rebuilds each item and then looks up its price again. The refresh time starts as the
 * current time and is replaced by the saved one on loading.
 */
#include "game/model/account/MarketStock.h"

#include <cmath>

#include "game/config/HeroLookups.h"
#include "game/model/Context.h"
#include "game/model/items/ItemConversion.h"
#include "game/model/items/ItemPrices.h"

namespace model {

int MarketOffer::LowestPrice() const {
  // Rounds to the nearest whole number, halves upwards: a price of 50 with a discount of 0.25
  // gives 37.5, so 38.
  return static_cast<int>(std::lround(static_cast<float>(price) * (1 - discount)));
}

MarketStock::MarketStock(const Context& context) : lastRefreshTime(context.clock.Time().UnixMilliseconds()) {}

save::MarketStock MarketStock::Write() const {
  save::MarketStock saved{.luckCounter = luckCounter, .timer = lastRefreshTime};
  for (const MarketOffer& offer : offers) {
    saved.items.push_back({.id = offer.id,
                           .sold = offer.wasSold,
                           .currency = static_cast<int>(offer.currency),
                           .discount = offer.discount,
                           .item = offer.item->Write()});
  }
  return saved;
}

static MarketOffer ReadOffer(const save::MarketOffer& saved, Context& context) {
  MarketOffer offer{.id = saved.id,
                    .item = Read(saved.item, context),
                    .currency = static_cast<config::CurrencyEnum>(saved.currency),
                    .discount = saved.discount,
                    .wasSold = saved.sold};
  if (!offer.item) throw std::runtime_error("its item can't be read");
  // The product's quantity replaces the one that the stack was read with.
  if (auto* stack = dynamic_cast<Stackable*>(offer.item.get()))
    stack->SetQuantity(config::HeroLookups(context.tables).GetShopProductQuantity(saved.id));
  offer.item->isViewedByPlayer.SetValue(false);
  offer.price = ItemPrices(context.tables).GetShopProductPrice(saved.id, offer.item.get(), offer.currency);
  return offer;
}

// Appends to the offers, so the stock should be empty before. An offer that throws is reported and
// skipped, and the others still load.
void MarketStock::Read(const save::MarketStock& saved, Context& context) {
  luckCounter = saved.luckCounter;
  lastRefreshTime = saved.timer;
  for (const save::MarketOffer& offer : saved.items) {
    try {
      offers.push_back(ReadOffer(offer, context));
    } catch (const std::exception& error) {
      context.ReportUnreadable(fmt::format("the offer \"{}\" ({})", offer.id, error.what()));
    }
  }
}

}  // namespace model
