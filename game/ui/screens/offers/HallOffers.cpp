#include "game/ui/screens/offers/HallOffers.h"

#include <map>

#include "engine/scene/Description.h"
#include "game/config/ShopRecords.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/common/Hero.h"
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
  timer->RefreshTimer(Offers().LeftTime(*offer));
}

void HallOfferCard::Show(const config::SpecialProductsRow& newProduct, const config::SpecialOffersRow& newOffer) {
  product = &newProduct;
  offer = &newOffer;
  figure->Show(*product);
  discount->SetText(DiscountOf(*offer));
}

void HallOfferCard::Open() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<SpecialOfferWindow>(*product);
}

void HallOffers::Describe(engine::Description<HallOffers>& d) {
  FIELDS(card);
}

void HallOffers::OnCreate() {
  RefreshOn(Offers().OnOffersModified);
  RefreshOn(Hero().OnLevelChanged);        // heroes outgrow some products
  RefreshOn(Hero().OnCompanionIDChanged);  // companions that aren't better are no longer sold
}

void HallOffers::Refresh() {
  const auto& products = Tables().SpecialShopProducts;
  const auto& holder = TheShop().Special;
  std::map<config::ProductClassEnum, const config::SpecialOffersRow*, std::greater<>> firstOffers;  // companions first
  for (const config::SpecialOffersRow* offer : Offers().ActiveOffers()) {
    const config::SpecialProductsRow& product = products.At(offer->SpecialShopProductID);
    if (holder.IsProductAvailable(product)) firstOffers.emplace(product.ProductClass, offer);
  }
  ShowEach(card, firstOffers, [&products](HallOfferCard& each, const auto& first) {
    each.Show(products.At(first.second->SpecialShopProductID), *first.second);
  });
}

}  // namespace ui
