/*
 * Makes the components for offers known to the engine, including HallOfferCard, which shares its
 * files with HallOffers; new ones are added in RegisterOffers.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/offers/HallOffers.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/offers/ShortageWindow.h"
#include "game/ui/screens/offers/SpecialOfferWindow.h"
#include "game/ui/screens/offers/WaitingWindow.h"

void ui::RegisterOffers() {
  engine::Register<WaitingWindow, HallOfferCard, HallOffers, ProductFigure, ShortageWindow, SpecialOfferWindow>();
}
