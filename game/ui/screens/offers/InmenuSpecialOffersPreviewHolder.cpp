/*
 * Fills the hall with at most one card per product class, taken from the active offers whose
 * product the hero can still get. Refresh chooses the offers and ShowEach hands each card its
 * product and offer; the card then updates its own countdown and opens the detail window. A card
 * keeps bare pointers to config records and dereferences them without a check, so Show has to come
 * before OnUpdate and Open.
 */
#include "game/ui/screens/offers/InmenuSpecialOffersPreviewHolder.h"

#include <map>

#include "engine/scene/Description.h"
#include "game/config/ShopRecords.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/offers/SpecialOfferView.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void InmenuSpecialOfferPreviewCardView::Describe(engine::Description<InmenuSpecialOfferPreviewCardView>& d) {
  FIELDS(figure, discount, timer);
  OPERATIONS(Open);
}

void InmenuSpecialOfferPreviewCardView::OnUpdate() {
  timer->RefreshTimer(Offers().LeftTime(*offer));
}

void InmenuSpecialOfferPreviewCardView::Show(const config::SpecialProductsMap& newProduct,
                                             const config::SpecialOffersMap& newOffer) {
  product = &newProduct;
  offer = &newOffer;
  figure->Show(*product);
  discount->SetText(DiscountOf(*offer));
}

void InmenuSpecialOfferPreviewCardView::Open() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<SpecialOfferView>(*product);
}

void InmenuSpecialOffersPreviewHolder::Describe(engine::Description<InmenuSpecialOffersPreviewHolder>& d) {
  FIELDS(card);
}

void InmenuSpecialOffersPreviewHolder::OnCreate() {
  // Refresh filters by running offers and by availability, so it has to run again whenever either
  // may have changed.
  RefreshOn(Offers().OnOffersModified);
  RefreshOn(Hero().OnLevelChanged);        // heroes outgrow some products
  RefreshOn(Hero().OnCompanionIDChanged);  // companions that aren't better are no longer sold
}

void InmenuSpecialOffersPreviewHolder::Refresh() {
  const auto& products = Stuff().SpecialShopProducts;
  const auto& holder = TheShop().Special;
  // The descending order of the keys decides the order of the cards.
  std::map<config::ProductClassEnum, const config::SpecialOffersMap*, std::greater<>> firstOffers;  // companions first
  for (const config::SpecialOffersMap* offer : Offers().ActiveOffers()) {
    const config::SpecialProductsMap& product = products.At(offer->SpecialShopProductID);
    // emplace leaves an existing key alone, so when two available offers share a class, the one
    // that comes first in ActiveOffers wins.
    if (holder.IsProductAvailable(product)) firstOffers.emplace(product.ProductClass, offer);
  }
  ShowEach(card, firstOffers, [&products](InmenuSpecialOfferPreviewCardView& each, const auto& first) {
    each.Show(products.At(first.second->SpecialShopProductID), *first.second);
  });
}

}  // namespace ui
