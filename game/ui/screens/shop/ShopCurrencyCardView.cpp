/*
 * Presents one pack of currency and starts its purchase. Show stores the pack for Buy and derives
 * the card's texts, colours and main button from it, with a promotion taking precedence over
 * praise.
 */
#include "game/ui/screens/shop/ShopCurrencyCardView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Shop.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/screens/shop/Pile.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using presentation::NumberFormatter::Format;

namespace {

// Crystals are sold for real money, so their number is never shortened.
std::string AmountOf(const shop::CurrencyPack& pack, int amount) {
  const bool isGold = pack.currency == config::PackCurrency::Gold;
  return isGold ? Format(amount) : std::to_string(amount);
}

constexpr std::string_view mostPopular = "crystals_02", bestValue = "crystals_06";

// An empty result means that there is nothing to praise; Show then also gives the card the quiet
// edge.
std::string PraiseOf(const shop::CurrencyPack& pack) {
  if (pack.id == mostPopular) return engine::Translate("uilabel_shopview_mostpopular");
  if (pack.id == bestValue) return engine::Translate("uilabel_shopview_bestvalue");
  return {};
}

}  // namespace

void ShopCurrencyCardView::Describe(engine::Description<ShopCurrencyCardView>& d) {
  FIELDS(pile, quantity, oldQuantity, tag, price);
  FUNCTIONS(Buy);
}

void ShopCurrencyCardView::Show(const shop::CurrencyPack& newPack, int size) {
  static const engine::Colour usual = engine::Colour::FromHex("#F4E9D2"), doubled = engine::Colour::FromHex("#FFD25A");
  static const engine::Colour quiet = engine::Colour::FromHex("#4A5672"), golden = engine::Colour::FromHex("#F0C469");
  pack = newPack;
  const bool isPromoted = !pack.promotion.empty();
  // While a promotion runs, even "crystals_02" loses its praise, its golden edge and its place as
  // the main button, and the tag says "×2" instead.
  const std::string praise = isPromoted ? "" : PraiseOf(pack);
  // Affects only the picture. Pile stops at six icons, so a rank of 8 looks like a rank of 6.
  pile->SetCount(size);
  quantity->SetText(AmountOf(pack, pack.quantity));
  quantity->SetTint(isPromoted ? doubled : usual);
  // Depends on the quantity alone, not on the promotion: 0 means that there is no old amount to
  // strike out.
  ShowFramed(*oldQuantity, pack.crossedOutQuantity > 0 ? AmountOf(pack, pack.crossedOutQuantity) : "");
  ShowFramed(*tag, isPromoted ? "×2" : praise);
  Owner().Need<engine::Panel>().SetEdge(praise.empty() ? quiet : golden);
  SetMain(price->Owner(), pack.id == mostPopular && !isPromoted);
  ShowPrice(*price, pack);
}

void ShopCurrencyCardView::Buy() {
  // The window gets the stored pack and calls the same TheShop().Buy once the player has
  // confirmed.
  if (pack.currency == config::PackCurrency::Gold)
    Owner().GetInAncestors<GuiManager>()->ShowPopup<ConfirmBuyWindow>(pack);
  else
    TheShop().Buy(pack);
}

}  // namespace ui
