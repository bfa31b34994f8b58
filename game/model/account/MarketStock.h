#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/config/Currency.h"

namespace model {

struct Context;
class Item;
namespace save {
struct MarketStock;
}

// An item on offer in the market.
struct MarketOffer {
  std::string id;  // of the product
  std::shared_ptr<model::Item> item;
  config::CurrencyEnum currency{};
  float discount = 0;
  int price = 100;
  bool wasSold = false;

  int LowestPrice() const;  // after the discount
};

// The market's offers for a hero until the next restock.
struct MarketStock {
  explicit MarketStock(const Context& context);  // starts empty
  save::MarketStock Write() const;
  void Read(const save::MarketStock& saved, Context& context);  // prices are recalculated

  std::vector<MarketOffer> offers;
  int luckCounter = 0;          // paid restocks since the last reset; they make discounts more likely
  int64_t lastRefreshTime = 0;  // Unix milliseconds
};

}  // namespace model
