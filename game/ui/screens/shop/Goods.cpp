/*
 * Gives the shop's screens short access to the session's shop and special offers, and builds the
 * texts for special products.
 */
#include "game/ui/screens/shop/Goods.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Shop.h"
#include "game/shop/offers/SpecialOffers.h"
#include "game/ui/framework/Session.h"

namespace ui {

shop::Shop& TheShop() {
  return Session<shop::Shop>();
}
shop::SpecialOffers& Offers() {
  return Session<shop::SpecialOffers>();
}

bool IsSet(const config::SpecialProductsMap& product) {
  return product.ProductClass == config::ProductClassEnum::SpecialEquipmentSet;
}

// A set with the ID 3 and "title" as `which` gives the key "specialshop_equipmentset_3_title".
// Every product that isn't a set is treated as a companion.
std::string TextOf(const config::SpecialProductsMap& product, const char* which) {
  return engine::Translate(
      fmt::format("specialshop_{}_{}_{}", IsSet(product) ? "equipmentset" : "companion", product.ID, which));
}

std::string DiscountOf(const config::SpecialOffersMap& offer) {
  return "−" + presentation::NumberFormatter::FormatPercent(offer.Discount);
}

}  // namespace ui
