#include "game/ui/screens/shop/RestockPanel.h"

#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

static shop::Advertisement& Video() {
  return app::Session<shop::Advertisements>().Refresh;
}

void RestockPanel::Describe(engine::Description<RestockPanel>& d) {
  FIELDS(nextGoods, nextVideo, video, price);
  FUNCTIONS(RefreshForGold, RefreshForVideo);
}

void RestockPanel::OnCreate() {
  RefreshOn(TheShop().Market.OnProductsListUpdated);
}

void RestockPanel::OnUpdate() {
  nextGoods->RefreshTimer(TheShop().Market.LeftTime());
  nextVideo->RefreshTimer(Video().LeftTime());

  // The main button is the free one, so that nobody pays by mistake. Once everything is sold, both are free. Then it is
  // the one for gold, which doesn't use up the present.
  const bool hasPresent = Video().IsAvailable();
  const bool costsGold = TheShop().Market.ShopRefreshPrice() > 0;
  const bool isPresentMain = hasPresent && costsGold;
  video->SetDisabledReason(hasPresent ? "" : WhyNoVideo(Video()));
  SetMain(video->Owner(), isPresentMain);
  SetMain(*price->Owner().Parent(), !isPresentMain);
}

void RestockPanel::Refresh() {
  price->Show(config::CurrencyEnum::Soft, TheShop().Market.ShopRefreshPrice());
}

void RestockPanel::RefreshForGold() {
  TheShop().RefreshMarket();
}

void RestockPanel::RefreshForVideo() {
  Video().Show([] { TheShop().Market.Refresh(); });
}

}  // namespace ui
