/*
 * Shows one offer of the market as a card and opens ConfirmBuyWindow for it. Show copies the offer
 * for Buy, and the look of the card follows from the item, its discount and whether it was sold.
 */
#include "game/ui/screens/shop/ShopItemCardView.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using presentation::NumberFormatter::Format;
using presentation::NumberFormatter::FormatPercent;

void ShopItemCardView::Describe(engine::Description<ShopItemCardView>& d) {
  FIELDS(cell, title, kind, discount, oldPrice, price, sold);
  FUNCTIONS(Buy);
}

void ShopItemCardView::Show(const model::MarketOffer& newOffer) {
  constexpr float faded = 0.45f;
  offer = newOffer;
  const model::Item& item = *offer.item;
  const auto* gear = dynamic_cast<const model::Gear*>(&item);
  // `gear` is null for other items, so a gem or a material is never marked as better than what the
  // hero wears.
  const bool isBetter = gear && Hero().equipment.IsBeatenBy(*gear);
  ShowRarity(Owner().Need<engine::Panel>(), item.Rarity());
  cell->Show(&item, isBetter && !offer.wasSold);
  title->SetText(NameOf(item));
  kind->SetText(KindOf(item));
  kind->SetTint(presentation::LookOf(item.Rarity()).text);

  // A sold item shows neither discount nor old price, since its price is hidden as well.
  const bool isCheaper = offer.discount > 0 && !offer.wasSold;
  ShowFramed(*discount, isCheaper ? "−" + FormatPercent(offer.discount) : "");
  ShowFramed(*oldPrice, isCheaper ? Format(offer.price) : "");
  // offer.price above is the amount before the discount; LowestPrice is the one that
  // ConfirmBuyWindow shows too.
  price->Show(offer.currency, offer.LowestPrice());
  price->Owner().SetActive(!offer.wasSold);
  sold->SetActive(offer.wasSold);
  Owner().Need<engine::Group>().SetAlpha(offer.wasSold ? faded : 1);
  Owner().Need<engine::Button>().SetDisabledReason(offer.wasSold ? "uilabel_shopview_shopitemcard_sold" : "");
}

// The copy may be out of date by now, which is why ConfirmBuyWindow checks it against the market
// again.
void ShopItemCardView::Buy() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<ConfirmBuyWindow>(offer);
}

}  // namespace ui
