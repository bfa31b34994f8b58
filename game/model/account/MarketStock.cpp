#include "game/model/account/MarketStock.h"

#include <cmath>

#include "game/config/HeroLookups.h"
#include "game/model/Context.h"
#include "game/model/items/ItemConversion.h"
#include "game/model/items/ItemPrices.h"

namespace model {

int MarketOffer::LowestPrice() const {
  return static_cast<int>(std::lround(static_cast<float>(Price) * (1 - Discount)));
}

MarketStock::MarketStock(const Context& context) : LastRefreshTime(context.clock.Time().UnixMilliseconds()) {}

save::MarketStock MarketStock::Write() const {
  save::MarketStock saved{.LuckCounter = LuckCounter, .Timer = LastRefreshTime};
  for (const MarketOffer& offer : Offers) {
    saved.Items.push_back({.ID = offer.ID,
                           .Sold = offer.WasSold,
                           .Currency = static_cast<int>(offer.Currency),
                           .Discount = offer.Discount,
                           .Item = offer.Item->Write()});
  }
  return saved;
}

static MarketOffer ReadOffer(const save::MarketOffer& saved, Context& context) {
  MarketOffer offer{.ID = saved.ID,
                    .Item = Read(saved.Item, context),
                    .Currency = static_cast<config::CurrencyEnum>(saved.Currency),
                    .Discount = saved.Discount,
                    .WasSold = saved.Sold};
  if (!offer.Item) throw std::runtime_error("its item can't be read");
  if (auto* stack = dynamic_cast<Stackable*>(offer.Item.get()))
    stack->SetQuantity(config::HeroLookups(context.tables).GetShopProductQuantity(saved.ID));
  offer.Item->IsViewedByPlayer.SetValue(false);
  offer.Price = ItemPrices(context.tables).GetShopProductPrice(saved.ID, offer.Item.get(), offer.Currency);
  return offer;
}

void MarketStock::Read(const save::MarketStock& saved, Context& context) {
  LuckCounter = saved.LuckCounter;
  LastRefreshTime = saved.Timer;
  for (const save::MarketOffer& offer : saved.Items) {
    try {
      Offers.push_back(ReadOffer(offer, context));
    } catch (const std::exception& error) {
      context.ReportUnreadable(fmt::format("the offer \"{}\" ({})", offer.ID, error.what()));
    }
  }
}

}  // namespace model
