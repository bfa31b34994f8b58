/*
 * Registers the component classes of the shop's screen, cards and windows with the engine in one
 * call.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/screens/shop/Pile.h"
#include "game/ui/screens/shop/PurseLabel.h"
#include "game/ui/screens/shop/RestockPanel.h"
#include "game/ui/screens/shop/ShopAdCardView.h"
#include "game/ui/screens/shop/ShopCurrencyCardView.h"
#include "game/ui/screens/shop/ShopItemCardView.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/screens/shop/SpecialShopProductCardView.h"

// The classes are template arguments, so one that is added here needs its header included above
// too.
void ui::RegisterShop() {
  engine::Register<ConfirmBuyWindow, Pile, PurseLabel, ShopAdCardView, ShopCurrencyCardView, RestockPanel, ShopScreen,
                   ShopItemCardView, SpecialShopProductCardView>();
}
