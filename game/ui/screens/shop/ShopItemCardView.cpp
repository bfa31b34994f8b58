#include "game/ui/screens/shop/ShopItemCardView.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/things/CellView.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Names.h"
#include "game/ui/things/PriceLabel.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using presentation::NumberFormatter::Format;
using presentation::NumberFormatter::FormatPercent;

void ShopItemCardView::Describe(engine::Description<ShopItemCardView>& d) {
  FIELDS(cell, title, kind, discount, oldPrice, price, sold);
  OPERATIONS(Buy);
}

void ShopItemCardView::Show(const model::ShopItem& shown) {
  constexpr float faded = 0.45f;
  offer = shown;
  const model::Item& thing = *offer.Item;
  const auto* gear = dynamic_cast<const model::Gear*>(&thing);
  const bool isBetter = gear && Hero().Equipment.IsBeatenBy(*gear);
  ShowRarity(Owner().Need<engine::Panel>(), thing.Rarity());
  cell->Show(&thing, isBetter && !offer.WasSold);
  title->SetText(NameOf(thing));
  kind->SetText(KindOf(thing));
  kind->SetTint(presentation::LookOf(thing.Rarity()).word);

  const bool isCheaper = offer.Discount > 0 && !offer.WasSold;
  ShowFramed(*discount, isCheaper ? "−" + FormatPercent(offer.Discount) : "");
  ShowFramed(*oldPrice, isCheaper ? Format(offer.Price) : "");
  price->Show(offer.Currency, offer.LowestPrice());
  price->Owner().SetActive(!offer.WasSold);
  sold->SetActive(offer.WasSold);
  Owner().Need<engine::Group>().SetAlpha(offer.WasSold ? faded : 1);
  Owner().Need<engine::Button>().Refuse(offer.WasSold ? "uilabel_shopview_shopitemcard_sold" : "");
}

void ShopItemCardView::Buy() {
  Owner().GetAbove<GuiManager>()->ShowPopup<ConfirmBuyWindow>(offer);
}

}  // namespace ui
