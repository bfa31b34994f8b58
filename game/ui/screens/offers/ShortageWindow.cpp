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

// Videos for gold have no fixed reward; they pay exactly what is missing.
std::string RewardOf(const shop::Advertisement& video) {
  if (video.row.Reward == 0) return Translate("uilabel_shortageview_free");
  return fmt::format("+{} <sprite name=\"crystal\"/>", video.row.Reward);
}

}  // namespace

void ShortageWindow::Describe(engine::Description<ShortageWindow>& d) {
  FIELDS(content, title, packText, price, videoButton, purse, shopButton);
  FUNCTIONS(Buy, GoToShop);
}

// If the player closes the window, the waiting payment is cancelled. Otherwise, it could go through later without the
// player noticing.
void ShortageWindow::OnClosed() {
  app::Session<shop::Payments>().ClearWaiting();
}

void ShortageWindow::OnUpdate() {
  if (!IsOpen()) return;
  auto& payments = app::Session<shop::Payments>();
  payments.ChargeIfAffordable();
  if (!payments.HasWaiting()) Close();
}

void ShortageWindow::Show(CurrencyEnum currency, int newMissing) {
  missing = newMissing;
  pack = currency == CurrencyEnum::Soft ? TheShop().OfferGold(missing) : TheShop().OfferCrystals(missing);
}

void ShortageWindow::Refresh() {
  constexpr float height = 144, purseHeight = 26, shopHeight = 52;
  const bool isGold = pack.currency == config::PackCurrency::Gold;  // gold costs crystals, and crystals play money
  purse->SetActive(!isGold);
  shopButton->SetActive(CanGoToShop());
  content->SetSize({content->Size().x, height + (isGold ? 0 : purseHeight) + (CanGoToShop() ? shopHeight : 0)});

  title->SetText(Translate(isGold ? "uilabel_global_shortage_soft" : "uilabel_global_shortage_hard",
                           presentation::NumberFormatter::Format(missing)));
  packText->SetText(isGold ? Translate("uilabel_shopview_notification_button_buy")
                           : fmt::format("<sprite name=\"crystal\"/> {}", pack.quantity));
  ShowPrice(*price, pack);

  shop::Advertisement* video = app::Session<shop::Advertisements>().FindInPlaceOf(pack);
  videoButton->Owner().SetActive(video != nullptr);
  // Videos for crystals pay out their reward themselves. Those for gold have no reward, so the gold is added here.
  const auto pay = [isGold, gold = missing] {
    if (isGold) Hero().ChangeGold(gold, "insufficient_gold_ad");
    app::Session<shop::Payments>().ChargeWaiting();
  };
  if (video)
    videoButton->Show(*video, RewardOf(*video), {.onWatched = pay, .isEnough = isGold || video->row.Reward >= missing});
}

void ShortageWindow::Buy() {
  if (!app::Session<shop::Payments>().HasWaiting()) return;  // the offer has just ended, so the money isn't needed

  // If the player lacks the crystals for this pack, this window is reused for them, which replaces `pack`.
  const shop::CurrencyPack bought = pack;
  TheShop().Buy(bought);
}

void ShortageWindow::GoToShop() {
  app::App::FSM().Event(app::Event::ShowShop);
}

}  // namespace ui
