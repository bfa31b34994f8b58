#pragma once
#include <string>

#include "game/config/Currency.h"

namespace shop {

// One way to pay for a product.
struct IPrice {
  virtual ~IPrice() = default;
  virtual config::CurrencyEnum Currency() const = 0;
  virtual std::string GetLocalizedPriceString() const = 0;
};

}  // namespace shop
