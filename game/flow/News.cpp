#include "game/flow/News.h"

#include "engine/core/Text.h"
#include "game/account/Rewards.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/flow/OfflineProgress.h"
#include "game/foundation/Preference.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/reminders/ReminderScheduler.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/screens/hall/HallPlace.h"
#include "game/ui/screens/hall/HallScreen.h"
#include "game/ui/screens/offers/SpecialOfferWindow.h"
#include "game/ui/screens/results/RewardWindow.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/Places.h"
#include "services/OfferWall.h"

namespace flow {

using app::App;

namespace {

ui::GuiManager& Gui() {
  return app::Session<ui::GuiManager>();
}

// Asks the server for rewards and for the state of the arena.
void AskForNews() {
  if (App::StartOptions().StartsInFight()) return;
  auto& rewards = app::Session<account::Rewards>();
  rewards.UpdateRewards();
  app::Session<arena::Arena>().Reload();

  // Crystals earned at the offer wall are delivered like any other reward.
  auto& wall = App::Service<services::OfferWall>();
  const int earned = wall.Earned();
  if (earned <= 0) return;
  rewards.Give({{.Container = {.Hard = online::HardResourceDto{earned}},
                 .SourceType = online::RewardSource::OfferwallReward,
                 .Placement = online::RewardPlacement::MainMenu}});
  wall.Confirm(earned);
}

// The news, most important first. Each function shows one kind of news, if there is any. It returns true if the kinds
// that follow have to wait, because it has shown something or its data hasn't arrived yet.

bool ShowRewards() {
  auto& rewards = app::Session<account::Rewards>();
  if (auto given = rewards.TakeUnseen(online::RewardPlacement::MainMenu)) {
    Gui().ShowPopup<ui::RewardWindow>(std::move(*given));
    return true;
  }
  return rewards.IsUpdating();
}

// The wheel and the arena have no lesson. Each is introduced once, when the hero has just reached the level that
// unlocks it. If the hero has skipped that level, there is no introduction.
struct NewPlace {
  foundation::Preference<bool> wasIntroduced;
  app::Event event;  // takes the player there
  app::State state;  // in which they are there
  const char* name;  // of its sign in the hall, and of its texts
};
const NewPlace newPlaces[] = {
    {{"WHEEL_TUTORIAL_PASSED"}, app::Event::ShowWheel, app::State::Wheel, "Wheel"},
    {{"ARENA_TUTORIAL_PASSED"}, app::Event::ShowArena, app::State::Arena, "Arena"},
};

// Asks the player whether they want to go there now. If not, the sign of the place attracts attention until they do.
void Introduce(const NewPlace& place) {
  const auto goThere = [&place] { App::FSM().Event(place.event); };
  const auto pointOutSign = [&place] {
    const engine::Object& sign = Gui().GetWindow<ui::HallScreen>().Owner().Child(place.name);
    sign.Need<ui::HallPlace>().AttractAttention(place.state);
  };
  const std::string name = engine::Lowered(place.name);
  Gui().ShowPopup<ui::MessageWindow>(ui::Message{.title = "uilabel_menuview_" + name,
                                                 .description = "newplace_" + name,
                                                 .confirmButtonText = "newplace_go",
                                                 .cancelButtonText = "newplace_later",
                                                 .onConfirm = goThere,
                                                 .onCancel = pointOutSign,
                                                 .onClose = pointOutSign});
}

bool ShowNewPlace() {
  if (App::StartOptions().StartsInFight()) return false;  // the hero is only there for this fight
  for (const NewPlace& place : newPlaces) {
    const bool hasJustReachedLevel = App::SavedGame().Hero().Level() == ui::AccessTo(place.event).firstLevel;
    if (!hasJustReachedLevel || place.wasIntroduced.Get()) continue;
    place.wasIntroduced.Set(true);
    Introduce(place);
    return true;
  }
  return false;
}

constexpr bool (*news[])() = {ShowOfflineReport, ShowRewards, ShowNewPlace};

// Called at most once per visit, when there is no other news
void ShowOffer() {
  const bool isHeroSaved = !App::StartOptions().StartsInFight();
  const bool canBuy = isHeroSaved && app::Session<shop::Shop>().IsStoreOpen();
  const config::SpecialProductsRow* offer = canBuy ? app::Session<shop::SpecialOffers>().StartNextOffer() : nullptr;
  if (!offer) return;
  Gui().ShowPopup<ui::SpecialOfferWindow>(*offer);
  app::Session<presentation::ReminderScheduler>().Schedule();  // of its end
}

bool CanShowNews() {
  const bool isHallOnTop = Gui().Top() == &Gui().GetWindow<ui::HallScreen>();
  return isHallOnTop && !Gui().IsLessonInCharge() && !app::Session<ui::RunScreens>().MustAnnounceLevel();
}

}  // namespace

engine::Routine ShowNews(engine::Component&) {
  AskForNews();
  bool hasOffered = false;  // at most one offer per visit
  while (true) {
    while (!CanShowNews()) co_await engine::NextFrame();

    const bool hasNews = std::ranges::any_of(news, [](auto show) { return show(); });
    const auto& gates = App::Service<app::Gates>();
    const bool mayOffer = gates.IsOpen(app::Feature::SpecialOffers) && gates.IsOpen(app::Feature::Interruptions);
    if (!hasNews && !hasOffered && mayOffer) {
      hasOffered = true;
      ShowOffer();
    }
    co_await engine::NextFrame();
  }
}

}  // namespace flow
