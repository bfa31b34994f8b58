#pragma once
#include <optional>
#include <string>
#include <vector>

namespace config {
struct StuffTables;
}

namespace shop {

// What a product of the store costs in US dollars, whatever the player's own money is. None for an unknown one.
std::optional<double> GetUsdPrice(const config::StuffTables& stuff, const std::string& productId);

std::vector<std::string> StoreProducts(const config::StuffTables& stuff);  // all that is ever sold for money

}  // namespace shop
