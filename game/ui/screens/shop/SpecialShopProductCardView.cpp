/*
 * Shows one special product on a card, along with its offer if one is active. Show looks up the
 * offer and fills in texts and prices, OnUpdate runs the countdown and switches the showcase, and
 * Open brings up the details. Product and offer are kept as plain pointers, so both must outlive
 * their use here. Show has to come before Open, which dereferences the product.
 */
#include "game/ui/screens/shop/SpecialShopProductCardView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollRect.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/offers/SpecialOfferWindow.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void SpecialShopProductCardView::Describe(engine::Description<SpecialShopProductCardView>& d) {
  FIELDS(showcase, figure, title, kind, description, discount, oldPrice, price, timer);
  FUNCTIONS(Open);
}

void SpecialShopProductCardView::Show(const config::SpecialProductsRow& newProduct) {
  static const engine::Colour quiet = engine::Colour::FromHex("#4A5672"), golden = engine::Colour::FromHex("#F0C469");
  product = &newProduct;
  offer = Offers().GetActiveOffer(product->ID);
  figure->Show(*product);
  title->SetText(TextOf(*product, "name"));
  kind->SetText(engine::Translate(IsSet(*product) ? "uilabel_shopview_special_equipmentset"
                                                  : "uilabel_shopview_special_companion"));
  description->SetText(TextOf(*product, "description"));

  const shop::Shop& all = TheShop();
  // The price to pay belongs to the key that KeyOf returns for the product. The old price belongs
  // to the product's own key and only appears during an offer.
  price->SetText(all.purchases.GetLocalizedPriceText(all.special.KeyOf(*product)));
  ShowFramed(*oldPrice, offer ? all.purchases.GetLocalizedPriceText(product->Key) : "");
  ShowFramed(*discount, offer ? DiscountOf(*offer) : "");
  Owner().Need<engine::Panel>().SetEdge(offer ? golden : quiet);
  SetMain(*price->Owner().Parent(), offer != nullptr);
}

// The figure is rendered every frame, so it is only active while the card is in view.
void SpecialShopProductCardView::OnUpdate() {
  // The offer is only looked up in Show, so one that begins later appears with the next call of
  // Show.
  timer->RefreshTimer(offer ? offer->LeftTime() : engine::TimeSpan());
  const engine::Element& view = Owner().GetInAncestors<engine::ScrollRect>()->View();
  // Converts the card's rectangle to the coordinates of the view before comparing them. A card
  // that is partly visible counts as in view.
  showcase->SetActive(Owner().Need<engine::Element>().LocalIn(view).Overlaps(view.Local()));
}

void SpecialShopProductCardView::Open() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<SpecialOfferWindow>(*product);
}

}  // namespace ui
