/*
 * Knows the two sources of store products, crystal packs and special products, and goes through
 * both to find a price or to list the keys.
 */
#include "game/shop/UsdPrices.h"

#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"

namespace shop {

std::optional<double> GetUsdPrice(const config::Tables& tables, const std::string& productId) {
  for (const config::ShopCurrencyRow& pack : tables.crystalPacks) {
    if (pack.Key == productId) return pack.PriceUsd;
  }
  for (const auto& [id, product] : tables.specialShopProducts) {
    if (product.Key == productId) return product.PriceUsd;
    // The key alone decides between the two prices, whether or not an offer is active.
    if (product.SpecialOffersDiscountKey == productId) return product.DiscountPriceUsd;
  }
  return {};
}

std::vector<std::string> StoreProducts(const config::Tables& tables) {
  std::vector<std::string> products;
  for (const config::ShopCurrencyRow& pack : tables.crystalPacks) products.push_back(pack.Key);
  for (const auto& [id, product] : tables.specialShopProducts) {
    products.push_back(product.Key);
    // Products without a discount have an empty key, which mustn't get into the list.
    if (!product.SpecialOffersDiscountKey.empty()) products.push_back(product.SpecialOffersDiscountKey);
  }
  return products;
}

}  // namespace shop
