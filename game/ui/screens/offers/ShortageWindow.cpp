#include "game/ui/screens/offers/ShortageWindow.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/ShopRecords.h"
#include "game/foundation/StateMachine.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

using config::CurrencyEnum;
using engine::Translate;

namespace {

bool CanGoToShop() {
  return app::App::FSM().CurrentState() != app::State::Shop;
}

}  // namespace

void ShortageWindow::Describe(engine::Description<ShortageWindow>& d) {
  FIELDS(content, title, packText, price, videoButton, purse, shopButton);
  FUNCTIONS(Buy, GoToShop);
}

void ShortageWindow::Show(CurrencyEnum currency, int newMissing) {
  missing = newMissing;
  pack = currency == CurrencyEnum::Soft ? TheShop().OfferGold(missing) : TheShop().OfferCrystals(missing);
}

void ShortageWindow::Refresh() {
  constexpr float height = 144, purseHeight = 26, shopHeight = 52;
  const bool isGold = pack.currency == config::PackCurrency::Gold;
  const bool costsPlayMoney = !isGold;
  purse->SetActive(costsPlayMoney);
  shopButton->SetActive(CanGoToShop());
  content->SetSize({content->Size().x, height + (costsPlayMoney ? purseHeight : 0) + (CanGoToShop() ? shopHeight : 0)});

  title->SetText(Translate(isGold ? "uilabel_global_shortage_soft" : "uilabel_global_shortage_hard",
                           presentation::NumberFormatter::Format(missing)));
  packText->SetText(isGold ? Translate("uilabel_shopview_notification_button_buy")
                           : fmt::format("<sprite name=\"crystal\"/> {}", pack.quantity));
  ShowPrice(*price, pack);
  ShowVideo();
}

void ShortageWindow::ShowVideo() {
  shop::Advertisement* video = app::Session<shop::Advertisements>().FindInPlaceOf(pack);
  videoButton->Owner().SetActive(video != nullptr);
  if (!video) return;

  if (pack.currency == config::PackCurrency::Gold) {
    // This video has no reward of its own, so the player gets exactly the gold that is missing.
    const auto pay = [gold = missing] {
      Hero().ChangeGold(gold, "insufficient_gold_ad");
      app::Session<shop::Payments>().ChargeWaiting();
    };
    videoButton->Show(*video, Translate("uilabel_shortageview_free"), {.onWatched = pay});
  } else {
    // This video always pays the same number of crystals. If that isn't enough, this window then offers the rest.
    const int crystals = video->row.Reward;
    const auto pay = [] { app::Session<shop::Payments>().ChargeWaiting(); };
    videoButton->Show(*video, fmt::format("+{} <sprite name=\"crystal\"/>", crystals),
                      {.onWatched = pay, .canBeMain = crystals >= missing});
  }
}

void ShortageWindow::Buy() {
  // The goods may have been sold out in this moment. Then the player doesn't need the money any more.
  if (!app::Session<shop::Payments>().HasWaiting()) return;

  // If the player lacks the crystals for this gold, `Buy` calls `Show`, so that this window offers crystals instead.
  // That overwrites `pack`, so `Buy` gets a copy.
  const shop::CurrencyPack bought = pack;
  TheShop().Buy(bought);
}

void ShortageWindow::GoToShop() {
  app::App::FSM().Event(app::Event::ShowShop);
}

// The player may also get the money in another way, for example from the run that goes on behind this window.
void ShortageWindow::OnUpdate() {
  if (!IsOpen()) return;
  auto& payments = app::Session<shop::Payments>();
  payments.ChargeIfAffordable();
  if (!payments.HasWaiting()) Close();
}

// If the player closes the window, the waiting payment is cancelled. Otherwise, it could go through later without the
// player noticing.
void ShortageWindow::OnClosed() {
  app::Session<shop::Payments>().ClearWaiting();
}

}  // namespace ui
