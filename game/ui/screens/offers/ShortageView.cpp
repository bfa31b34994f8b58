/*
 * Offers the currency a player lacks, for a price or for a video, while the payment that failed
 * waits in Payments. Show picks the pack and a matching video, and Refresh draws them. Buying or
 * watching leads to the waiting payment being made; OnUpdate notices that nothing waits any more
 * and closes the window.
 */
#include "game/ui/screens/offers/ShortageView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/app/States.h"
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

// False inside the shop, where the button would lead nowhere new.
bool CanGoToShop() {
  return app::App::FSM().StateName() != app::states::Shop;
}

// Videos for gold have no fixed reward; they pay exactly what is missing.
std::string RewardOf(const shop::Advertisement& video) {
  if (video.Map.Reward == 0) return Translate("uilabel_shortageview_free");
  return fmt::format("+{} <sprite name=\"crystal\"/>", video.Map.Reward);
}

}  // namespace

void ShortageView::Describe(engine::Description<ShortageView>& d) {
  FIELDS(content, title, packText, price, videoButton, shopButton);
  OPERATIONS(Buy, WatchVideo, GoToShop);
}

// The pending payment must not go through later without the player noticing.
void ShortageView::OnClosed() {
  app::Session<shop::Payments>().ClearWaiting();
}

void ShortageView::OnUpdate() {
  // The window may be updated while closed, and then there is nothing to close.
  if (!IsOpen()) return;
  if (!app::Session<shop::Payments>().HasWaiting()) Close();
}

void ShortageView::Show(CurrencyEnum currency, int newMissing) {
  // Restarts the tap tracking that Buy consults, so a tap is judged against the moment this
  // shortage appeared.
  taps.Begin();
  missing = newMissing;
  pack = currency == CurrencyEnum::Soft ? TheShop().OfferGold(missing) : TheShop().OfferCrystals(missing);
  // Null if no video can stand in for this pack; Refresh then hides the button.
  video = app::Session<shop::Advertisements>().FindInPlaceOf(pack);
}

void ShortageView::Refresh() {
  constexpr float height = 196, withoutShop = 144;
  // Without the shop button the content is 52 units shorter, 144 instead of 196.
  content->SetSize({content->Size().x, CanGoToShop() ? height : withoutShop});
  shopButton->SetActive(CanGoToShop());

  const bool isGold = pack.TypeItem == config::ShopItemMapType::Gold;
  title->SetText(Translate(isGold ? "uilabel_global_shortage_soft" : "uilabel_global_shortage_hard",
                           presentation::NumberFormatter::Format(missing)));
  packText->SetText(isGold ? Translate("uilabel_shopview_notification_button_buy")
                           : fmt::format("<sprite name=\"crystal\"/> {}", pack.Quantity));
  ShowPrice(*price, pack);
  videoButton->Owner().SetActive(video != nullptr);
  if (video) videoButton->Show(*video, RewardOf(*video));
}

// Ignores the second tap of a double tap on something that was too expensive.
void ShortageView::Buy() {
  // Without a waiting payment the player no longer needs the money, so nothing is bought.
  if (taps.IsSecond() || !app::Session<shop::Payments>().HasWaiting()) return;
  TheShop().Buy(shop::CurrencyPack(pack));  // a copy, because another shortage may replace `pack` in the meantime
}

void ShortageView::WatchVideo() {
  // Taken by value, since another Show may change the missing amount while the video runs. With
  // 120 gold missing, the player gets 120; for a crystal pack this is 0 and no gold is added.
  const int gold = pack.TypeItem == config::ShopItemMapType::Gold ? missing : 0;
  video->Show([gold] {
    if (gold > 0) Hero().ChangeSoft(gold, "insufficient_gold_ad");
    // Comes after the gold is added, because the waiting payment needs it.
    app::Session<shop::Payments>().ChargeWaiting();
  });
}

void ShortageView::GoToShop() {
  app::App::FSM().Event(app::events::ShowShop);
}

}  // namespace ui
