#pragma once
#include <optional>
#include <string>
#include <vector>

namespace config {
struct StuffTables;
}

namespace shop {

// The price of a store product in US dollars, whatever currency the player pays in. Nullopt for an unknown product.
std::optional<double> GetUsdPrice(const config::StuffTables& stuff, const std::string& productId);

std::vector<std::string> StoreProducts(const config::StuffTables& stuff);  // everything that can cost real money

}  // namespace shop
