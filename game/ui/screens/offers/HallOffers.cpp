/*
 * Shows the active special offers in the hall, at most one for each class of product. HallOffers
 * chooses them and hands each to a card, which opens the offer's window when asked. Show has to
 * come before a card's first update, which reads the time left from the offer.
 */
#include "game/ui/screens/offers/HallOffers.h"

#include <map>

#include "engine/scene/Description.h"
#include "game/config/ShopRecords.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/offers/SpecialOfferWindow.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void HallOfferCard::Describe(engine::Description<HallOfferCard>& d) {
  FIELDS(figure, discount, timer);
  FUNCTIONS(Open);
}

void HallOfferCard::OnUpdate() {
  timer->RefreshTimer(offer->LeftTime());
}

void HallOfferCard::Show(const shop::SpecialOffer& newOffer) {
  // Only a pointer is kept, so the offer has to exist for as long as the card uses it.
  offer = &newOffer;
  figure->Show(offer->product);
  discount->SetText(DiscountOf(*offer));
}

void HallOfferCard::Open() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<SpecialOfferWindow>(offer->product);
}

void HallOffers::Describe(engine::Description<HallOffers>& d) {
  FIELDS(card);
}

void HallOffers::Refresh() {
  std::map<config::ProductClassEnum, const shop::SpecialOffer*, std::greater<>> firstOffers;  // companions first
  for (const shop::SpecialOffer* offer : Offers().ActiveOffers()) {
    // emplace doesn't replace an entry, so the first available offer of a class wins.
    if (TheShop().special.IsProductAvailable(offer->product)) firstOffers.emplace(offer->product.ProductClass, offer);
  }
  ShowEach(card, firstOffers, [](HallOfferCard& each, const auto& first) { each.Show(*first.second); });
}

}  // namespace ui
