#pragma once
#include <string>

namespace config {
struct SpecialOffersMap;
struct SpecialProductsMap;
}  // namespace config
namespace shop {
class Shop;
class SpecialOffers;
struct CurrencyPack;
}  // namespace shop

// What the screens share on which something is sold.
namespace ui {

class PriceLabel;

shop::Shop& TheShop();
shop::SpecialOffers& Offers();

void ShowPrice(PriceLabel& label, const shop::CurrencyPack& pack);

// Of special products: a set of gear, else a companion.
bool IsSet(const config::SpecialProductsMap& product);
std::string TextOf(const config::SpecialProductsMap& product, const char* which);  // its "name" or "description"
std::string DiscountOf(const config::SpecialOffersMap& offer);                     // −25%

}  // namespace ui
