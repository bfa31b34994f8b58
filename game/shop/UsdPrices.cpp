#include "game/shop/UsdPrices.h"

#include "game/config/ShopRecords.h"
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

std::vector<std::string> StoreProducts(const config::StuffTables& stuff) {
  std::vector<std::string> products;
  for (const config::ShopCurrencyMap& pack : stuff.CurrencyForRealProducts) products.push_back(pack.Key);
  for (const auto& [id, product] : stuff.SpecialShopProducts) {
    products.push_back(product.Key);
    if (!product.SpecialOffersDiscountKey.empty()) products.push_back(product.SpecialOffersDiscountKey);
  }
  return products;
}

}  // namespace shop
