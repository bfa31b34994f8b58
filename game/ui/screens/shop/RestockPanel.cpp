/*
 * Keeps the countdown to the next goods current and offers two ways to restock at once. The gold
 * button goes through the shop's RefreshMarket, while a watched video calls Refresh on the market
 * directly.
 */
#include "game/ui/screens/shop/RestockPanel.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

void RestockPanel::Describe(engine::Description<RestockPanel>& d) {
  FIELDS(nextGoods, buttons, video, price);
  FUNCTIONS(RefreshForGold);
}

void RestockPanel::OnUpdate() {
  nextGoods->RefreshTimer(TheShop().market.LeftTime());
  // Read from restock at every update, so a press in RefreshForGold shows up here without another
  // Refresh.
  buttons->SetActive(restock.IsVisible());
}

void RestockPanel::Refresh() {
  // Once everything is sold, restocking costs no gold. It would be a waste to use the present for that.
  const int gold = TheShop().market.ShopRefreshPrice();
  // At a price of 0 this only keeps the video from being the main button; the video is still set
  // up.
  const bool isPresentUseful = gold > 0;
  price->Show(config::CurrencyEnum::Soft, gold);
  video->Show(app::Session<shop::Advertisements>().refresh, engine::Translate("uilabel_shopview_button_refresh"),
              {.onWatched = [] { TheShop().market.Refresh(); }, .canBeMain = isPresentUseful});
}

void RestockPanel::RefreshForGold() {
  TheShop().RefreshMarket();
  restock.Press();
}

}  // namespace ui
