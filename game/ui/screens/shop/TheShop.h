#pragma once
#include <string>

namespace config {
struct SpecialProductsRow;
}
namespace shop {
class Shop;
class SpecialOffer;
class SpecialOffers;
struct CurrencyPack;
}  // namespace shop

// Helpers shared by all screens that sell something.
namespace ui {

class PriceLabel;

shop::Shop& TheShop();
shop::SpecialOffers& Offers();

std::string PlayMoney();  // how much the player has: 5.00 bones
void ShowPrice(PriceLabel& label, const shop::CurrencyPack& pack);

// True for a set of gear, false for a companion.
bool IsSet(const config::SpecialProductsRow& product);
std::string TextOf(const config::SpecialProductsRow& product, const char* which);  // "name" or "description"
std::string DiscountOf(const shop::SpecialOffer& offer);                           // −25%

}  // namespace ui
