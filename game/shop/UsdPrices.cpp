#include "game/shop/UsdPrices.h"

#include "game/config/StuffTables.h"

namespace shop {

std::optional<double> GetUsdPrice(const config::StuffTables& stuff, const std::string& productId) {
  for (const config::ShopCurrencyMap& pack : stuff.CurrencyForRealProducts) {
    if (pack.Key == productId) return pack.PriceUsd;
  }
  for (const auto& [id, product] : stuff.SpecialShopProducts) {
    if (product.Key == productId) return product.PriceUsd;
    if (product.SpecialOffersDiscountKey == productId) return product.DiscountPriceUsd;
  }
  return {};
}

}  // namespace shop
