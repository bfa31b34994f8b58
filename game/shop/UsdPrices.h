#pragma once
#include <optional>
#include <string>
#include <vector>

namespace config {
struct Tables;
}

namespace shop {

// The price of a store product in US dollars, whatever currency the player pays in. Nullopt for an unknown product.
std::optional<double> GetUsdPrice(const config::Tables& tables, const std::string& productId);

std::vector<std::string> StoreProducts(const config::Tables& tables);  // everything that can cost real money

}  // namespace shop
