/*
 * Turns events of the shop into windows and notices. ListenToShop subscribes to payments,
 * advertisements and store purchases: a shortage opens its own window, a wait opens WaitingWindow
 * and closes it at the end, and a refusal becomes a notice. It also gives the local store a
 * function that asks the player through AskToPay and reports the answer to `decide`.
 */
#include "game/ui/screens/shop/ShopMessages.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/screens/offers/ShortageWindow.h"
#include "game/ui/screens/offers/WaitingWindow.h"
#include "game/ui/screens/shop/TheShop.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
#include "services/LocalStore.h"

namespace ui {

namespace {

// Stands in for the store's own window. Players must never have to wonder whether they have spent money.
void AskToPay(GuiManager& gui, const std::string& price, const std::function<void(bool)>& decide) {
  // Confirming is the only way to answer true; cancelling and closing both answer false. Each
  // callback holds its own copy of `decide`, because the window outlasts this call.
  gui.ShowPopup<MessageWindow>(
      Message{.title = "uilabel_localstore_title",
              .description = engine::Translate("uilabel_localstore_question", price, PlayMoney()),
              .confirmButtonText = "uilabel_localstore_take",
              .cancelButtonText = "uilabel_localstore_leave",
              .onConfirm = [decide] { decide(true); },
              .onCancel = [decide] { decide(false); },
              .onClose = [decide] { decide(false); },
              .costsMoreThanGold = true});
}

}  // namespace

void ListenToShop(GuiManager& gui) {
  gui.Listen(app::Session<shop::Payments>().onNotEnough,
             [&gui](config::CurrencyEnum currency, int missing) { gui.ShowPopup<ShortageWindow>(currency, missing); });
  // Videos and store purchases share WaitingWindow, so each start needs its matching end event to
  // close it again.
  auto& videos = app::Session<shop::Advertisements>();
  gui.Listen(videos.onStarted, [&gui] { gui.ShowPopup<WaitingWindow>(); });
  gui.Listen(videos.onEnded, [&gui] { gui.GetWindow<WaitingWindow>().Close(); });
  gui.Listen(videos.onUnavailable,
             [&gui](const shop::Advertisement& video) { gui.ShowNotice(WhyNoVideo(video), "ads_unavailable_title"); });

  shop::StorePurchases& purchases = app::Session<shop::Shop>().purchases;
  gui.Listen(purchases.onWaitBegun, [&gui] { gui.ShowPopup<WaitingWindow>(); });
  gui.Listen(purchases.onWaitEnded, [&gui] { gui.GetWindow<WaitingWindow>().Close(); });
  gui.Listen(purchases.onRefused,
             [&gui](const std::string& why) { gui.ShowNotice(engine::Translate(why, PlayMoney())); });
  // The local store keeps this function, which may outlive the GuiManager. It therefore holds a
  // Ref and tests it before use, unlike the listeners above, which are registered through `gui`
  // itself. `purchases` is captured by reference and must still exist when the store asks.
  app::App::Service<services::LocalStore>().ask = [gui = engine::Ref<GuiManager>(gui), &purchases](
                                                      const std::string& productId,
                                                      const std::function<void(bool)>& decide) {
    if (gui) AskToPay(*gui, purchases.GetLocalizedPriceText(productId), decide);
  };
}

}  // namespace ui
