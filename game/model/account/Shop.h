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
struct Shop;
}

// One offer of the market.
struct ShopItem {
  std::string ID;  // of the product
  std::shared_ptr<model::Item> Item;
  config::CurrencyEnum Currency{};
  float Discount = 0;
  int Price = 100;
  bool WasSold = false;

  int LowestPrice() const;  // with the discount
};

// What the market offers a hero, until its stock is renewed.
struct Shop {
  explicit Shop(const Context& context);  // still empty
  save::Shop Write() const;
  void Read(const save::Shop& saved, Context& context);  // at today's prices

  std::vector<ShopItem> ShopItems;
  int LuckCounter = 0;          // renewals that raised the chance of rare goods
  int64_t LastRefreshTime = 0;  // Unix milliseconds
  int ShopRefreshPrice = 0;     // of the next renewal; not saved, for it follows from level and luck
};

}  // namespace model
