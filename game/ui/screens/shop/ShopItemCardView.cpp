#include "game/ui/screens/shop/ShopItemCardView.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/Hero.h"
#include "game/ui/framework/PriceLabel.h"
#include "game/ui/framework/RarityPanel.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/screens/shop/Goods.h"

namespace ui {

using presentation::NumberFormatter::Format;

namespace {

bool IsBetterThanWorn(const model::Item& thing) {
  const auto* gear = dynamic_cast<const model::Gear*>(&thing);
  if (!gear) return false;
  const auto& worn = Hero().Equipment.At(gear->Slot).Held();
  return gear->Power() > (worn ? worn->Power() : 0);
}

}  // namespace

void ShopItemCardView::Describe(engine::Description<ShopItemCardView>& d) {
  d.Field("cell", &ShopItemCardView::cell);
  d.Field("title", &ShopItemCardView::title);
  d.Field("kind", &ShopItemCardView::kind);
  d.Field("discount", &ShopItemCardView::discount);
  d.Field("oldPrice", &ShopItemCardView::oldPrice);
  d.Field("price", &ShopItemCardView::price);
  d.Field("sold", &ShopItemCardView::sold);
  d.Operation("Buy", &ShopItemCardView::Buy);
}

void ShopItemCardView::Show(const model::ShopItem& shown) {
  constexpr float faded = 0.45f;
  offer = shown;
  const model::Item& thing = *offer.Item;
  ShowRarity(Owner().Need<engine::Panel>(), thing.Rarity());
  cell->Show(&thing, !offer.WasSold && IsBetterThanWorn(thing));
  title->SetText(NameOf(thing));
  kind->SetText(KindOf(thing));
  kind->SetTint(presentation::LookOf(thing.Rarity()).word);

  const bool isCheaper = offer.Discount > 0 && !offer.WasSold;
  ShowFramed(*discount, isCheaper ? fmt::format("−{:.0f}%", offer.Discount * 100) : "");
  ShowFramed(*oldPrice, isCheaper ? Format(static_cast<float>(offer.Price)) : "");
  price->Show(offer.Currency, Format(static_cast<float>(offer.LowestPrice())));
  price->Owner().SetActive(!offer.WasSold);
  sold->SetActive(offer.WasSold);
  auto& all = Owner().Need<engine::Group>();
  all.SetAlpha(offer.WasSold ? faded : 1);
  all.SetInteractable(!offer.WasSold);
}

void ShopItemCardView::Buy() {
  Owner().GetAbove<GuiManager>()->ShowPopup<ConfirmBuyWindow>(offer);
}

}  // namespace ui
