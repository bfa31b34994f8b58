#include "game/ui/screens/shop/ShopMessages.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Payments.h"
#include "game/shop/videos/Advertisements.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"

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

}  // namespace

void FollowShop(GuiManager& gui) {
  auto& payments = app::App::Game().Services.Get<shop::Payments>();
  gui.Listen(payments.OnNotEnough, [&gui](config::CurrencyEnum currency, int missing) {
    gui.ShowNotEnoughCurrencyMessageWindow(currency, missing);
  });
  // However the message closes: what waits must not be bought behind the player's back later.
  gui.Listen(gui.OnWindow, [&payments](std::string_view window, bool isOpen, const std::any&) {
    if (!isOpen && window == engine::TypeName<MessageWindowView>()) payments.ForgetWaiting();
  });
  gui.Listen(app::App::Game().Services.Get<shop::Advertisements>().OnUnavailable,
             [&gui](const shop::Advertisement& place) { ShowVideoUnavailable(gui, place); });
}

}  // namespace ui
