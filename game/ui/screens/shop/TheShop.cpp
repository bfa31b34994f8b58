/*
 * Gives the screens short access to the session's shop and offers, and builds the texts they share
 * for prices, names and discounts. Nothing is cached here: each call asks the session or the
 * service again.
 */
#include "game/ui/screens/shop/TheShop.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/config/ShopRecords.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/common/PriceLabel.h"
#include "services/LocalStore.h"

namespace ui {

shop::Shop& TheShop() {
  return app::Session<shop::Shop>();
}
shop::SpecialOffers& Offers() {
  return app::Session<shop::SpecialOffers>();
}

std::string PlayMoney() {
  return presentation::NumberFormatter::FormatMoney(app::App::Service<services::LocalStore>().Balance(), "USD");
}

// A pack of gold costs an amount of hard currency, which the pack itself holds. The others cost
// real money, so their price is a text looked up by the pack's id.
void ShowPrice(PriceLabel& label, const shop::CurrencyPack& pack) {
  if (pack.currency == config::PackCurrency::Gold)
    label.Show(config::CurrencyEnum::Hard, pack.price);
  else
    label.Show(config::CurrencyEnum::Real, TheShop().purchases.GetLocalizedPriceText(pack.id));
}

bool IsSet(const config::SpecialProductsRow& product) {
  return product.ProductClass == config::ProductClassEnum::SpecialEquipmentSet;
}

// For a set with the ID 7, "name" leads to the key specialshop_equipmentset_7_name.
std::string TextOf(const config::SpecialProductsRow& product, const char* which) {
  return engine::Translate(
      fmt::format("specialshop_{}_{}_{}", IsSet(product) ? "equipmentset" : "companion", product.ID, which));
}

std::string DiscountOf(const shop::SpecialOffer& offer) {
  // A discount of 0.25 becomes −25%, with a proper minus sign instead of a hyphen.
  return "−" + presentation::NumberFormatter::FormatPercent(offer.row.Discount);
}

}  // namespace ui
