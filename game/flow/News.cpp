#include "game/flow/News.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/account/Rewards.h"
#include "game/app/Session.h"
#include "game/flow/TimeAway.h"
#include "game/model/account/Data.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/offers/SpecialOfferView.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/windows/GuiManager.h"
#include "services/OfferWall.h"

namespace flow {

using app::App;

namespace {

ui::GuiManager& Gui() {
  return *App::Game().Gui();
}

// Whether all that is won can be kept, when that has changed.
bool TellWhatIsKept() {
  static engine::PerWorld<bool> isLost;
  if (App::Start().IsStraightIn() || App::Data().CanKeep() == !*isLost) return false;
  *isLost = !*isLost;
  if (*isLost)
    Gui().ShowNotice(engine::Translate("uilabel_notkept_description", App::Data().Folder().string()),
                     "uilabel_notkept_title");
  else
    Gui().Notify(engine::Translate("uilabel_notkept_over"));
  return true;
}

bool TellOfRewards() {
  auto& rewards = app::Session<account::Rewards>();
  if (auto given = rewards.TakeGiven(online::RewardPlacement::MainMenu)) {
    Gui().ShowPopup<ui::RewardView>(std::move(*given));
    return true;
  }
  return rewards.IsAsking();
}

constexpr bool (*news[])() = {TellTimeAway, TellWhatIsKept, TellOfRewards};

// One a session, and only when the hall has nothing else to say. Who was made for this start could not keep it.
void ShowOffer() {
  auto& offers = app::Session<shop::SpecialOffers>();
  const bool isDue =
      !offers.WasOfferTaken() && !App::Start().IsStraightIn() && app::Session<shop::Shop>().IsStoreOpen();
  if (const config::SpecialProductsMap* product = isDue ? offers.TakeOffer() : nullptr)
    Gui().ShowPopup<ui::SpecialOfferView>(*product);
  else
    Gui().Tell("special_offer_on_close");
}

}  // namespace

// What was earned at the wall is a reward like any other.
void AskForNews() {
  if (App::Start().IsStraightIn()) return;
  auto& rewards = app::Session<account::Rewards>();
  rewards.UpdateRewards();
  auto& wall = App::Service<services::OfferWall>();
  const int earned = wall.Earned();
  if (earned <= 0) return;
  rewards.Give({.Container = {.Hard = online::HardResourceDto{earned}},
                .SourceType = online::RewardSource::OfferwallReward,
                .Placement = online::RewardPlacement::MainMenu,
                .LocaleId = "uilabel_reward_offerwall"});
  wall.Confirm(earned);
}

engine::Routine TellNews(engine::Component&) {
  bool wasOffered = false;
  while (true) {
    while (Gui().Top() != &Gui().Screen<ui::MenuView>() || IsFightDecisive()) co_await engine::NextFrame();
    const bool hasNews = std::ranges::any_of(news, [](auto tell) { return tell(); });
    if (!hasNews && !std::exchange(wasOffered, true)) ShowOffer();
    co_await engine::NextFrame();
  }
}

}  // namespace flow
