#include "game/ui/screens/shop/ShopMessages.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "game/shop/videos/Advertisements.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"
#include "game/ui/screens/offers/InAppLoading.h"

namespace ui {

namespace {

std::string WhyNoVideo(const shop::Advertisement& place) {
  using presentation::FormatTime;
  if (place.LeftTime() > engine::TimeSpan())
    return engine::Translate("ads_unavailable_cooldown_description",
                             FormatTime(place.LeftTime(), presentation::TimeFormat::HMS));
  return engine::Translate(place.ViewsLeft() > 0 ? "ads_unavailable_error_description" : "ads_roulette_spin_used_up");
}

void ShowVideoUnavailable(GuiManager& gui, const shop::Advertisement& place) {
  gui.ShowPopup<MessageWindowView>(MessageWindow{.Title = engine::Translate("ads_unavailable_title"),
                                                 .Description = WhyNoVideo(place),
                                                 .CancelButtonText = engine::Translate("ok"),
                                                 .OnCancel = [] {},
                                                 .isLocalizationNeeded = false});
}

void ShowRefused(GuiManager& gui, const std::string& why) {
  gui.ShowPopup<MessageWindowView>(
      MessageWindow{.Title = "uilabel_global_oops", .Description = why, .ConfirmButtonText = "ok", .OnConfirm = [] {}});
}

// In place of the store's own window. Nobody shall wonder whether he has spent money.
void AskForStore(GuiManager& gui, const std::string& price, const std::function<void(bool)>& decide) {
  gui.ShowPopup<MessageWindowView>(MessageWindow{.Title = engine::Translate("uilabel_localstore_title"),
                                                 .Description = engine::Translate("uilabel_localstore_question", price),
                                                 .ConfirmButtonText = engine::Translate("uilabel_localstore_take"),
                                                 .CancelButtonText = engine::Translate("uilabel_localstore_leave"),
                                                 .OnConfirm = [decide] { decide(true); },
                                                 .OnCancel = [decide] { decide(false); },
                                                 .OnClose = [decide] { decide(false); },
                                                 .isLocalizationNeeded = false});
}

}  // namespace

void FollowShop(GuiManager& gui) {
  const app::Services& session = app::App::Game().Services;
  gui.Listen(session.Get<shop::Payments>().OnNotEnough, [&gui](config::CurrencyEnum currency, int missing) {
    gui.ShowNotEnoughCurrencyMessageWindow(currency, missing);
  });
  gui.Listen(session.Get<shop::Advertisements>().OnUnavailable,
             [&gui](const shop::Advertisement& place) { ShowVideoUnavailable(gui, place); });

  shop::StorePurchases& purchases = session.Get<shop::Shop>().Purchases;
  gui.Listen(purchases.PurchasingStarted, [&gui] { gui.ShowPopup<InAppLoading>(); });
  gui.Listen(purchases.PurchasingCompleted, [&gui] { gui.Screen<InAppLoading>().Close(); });
  gui.Listen(purchases.OnRefused, [&gui](const std::string& why) { ShowRefused(gui, why); });
  app::App::Service<services::LocalStore>().Ask = [gui = engine::Ref<GuiManager>(gui), &purchases](
                                                      const std::string& productId,
                                                      const std::function<void(bool)>& decide) {
    if (gui) AskForStore(*gui, purchases.GetLocalizedPriceText(productId), decide);
  };
}

}  // namespace ui
