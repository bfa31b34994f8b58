#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/offers/InAppLoading.h"
#include "game/ui/screens/offers/InmenuSpecialOffersPreviewHolder.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/offers/ShortageView.h"
#include "game/ui/screens/offers/SpecialOfferView.h"

void ui::RegisterOffers() {
  engine::Register<InAppLoading, InmenuSpecialOfferPreviewCardView, InmenuSpecialOffersPreviewHolder, ProductFigure,
                   ShortageView, SpecialOfferView>();
}
