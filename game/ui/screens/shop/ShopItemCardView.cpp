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
  const model::Item& item = *offer.Item;
  const auto* gear = dynamic_cast<const model::Gear*>(&item);
  const bool isBetter = gear && Hero().Equipment.IsBeatenBy(*gear);
  ShowRarity(Owner().Need<engine::Panel>(), item.Rarity());
  cell->Show(&item, isBetter && !offer.WasSold);
  title->SetText(NameOf(item));
  kind->SetText(KindOf(item));
  kind->SetTint(presentation::LookOf(item.Rarity()).text);

  const bool isCheaper = offer.Discount > 0 && !offer.WasSold;
  ShowFramed(*discount, isCheaper ? "−" + FormatPercent(offer.Discount) : "");
  ShowFramed(*oldPrice, isCheaper ? Format(offer.Price) : "");
  price->Show(offer.Currency, offer.LowestPrice());
  price->Owner().SetActive(!offer.WasSold);
  sold->SetActive(offer.WasSold);
  Owner().Need<engine::Group>().SetAlpha(offer.WasSold ? faded : 1);
  Owner().Need<engine::Button>().SetDisabledReason(offer.WasSold ? "uilabel_shopview_shopitemcard_sold" : "");
}

void ShopItemCardView::Buy() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<ConfirmBuyWindow>(offer);
}

}  // namespace ui
