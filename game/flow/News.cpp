#include "game/flow/News.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/account/Rewards.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/flow/OfflineProgress.h"
#include "game/foundation/Preference.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingInterface.h"
#include "game/model/account/Data.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/menu/HallPlace.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/offers/SpecialOfferView.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"
#include "game/wheel/Wheel.h"
#include "services/OfferWall.h"

namespace flow {

using app::App;

namespace {

ui::GuiManager& Gui() {
  return *App::Game().Gui();
}

// Tells the player when progress can no longer be saved, and when it can again.
bool ShowSaveTrouble(ui::GuiManager& gui) {
  static engine::PerWorld<bool> wasFailing;
  const bool isFailing = !App::Data().CanSave();
  if (App::StartOptions().StartsInFight() || isFailing == *wasFailing) return false;
  *wasFailing = isFailing;
  if (isFailing)
    gui.ShowNotice(engine::Translate("uilabel_notkept_description", App::Data().Folder().string()),
                   "uilabel_notkept_title");
  else
    gui.Notify(engine::Translate("uilabel_notkept_over"));
  return true;
}

bool ShowRewards() {
  auto& rewards = app::Session<account::Rewards>();
  if (auto given = rewards.TakeUnseen(online::RewardPlacement::MainMenu)) {
    Gui().ShowPopup<ui::RewardView>(std::move(*given));
    return true;
  }
  return rewards.IsUpdating();
}

// Each new place is introduced once, when the hero has just reached the level that unlocks it. If the hero has skipped
// that level, there is no introduction.
struct NewPlace {
  foundation::Preference<bool> wasIntroduced;
  int (*firstLevel)();
  bool (*isOpen)();
  const char *name, *text;
  const char *event, *state;  // the event that leads there, and the state it leads to
  const char* sign;           // name of its sign in the hall
};
const NewPlace newPlaces[] = {
    {.wasIntroduced = {"WHEEL_TUTORIAL_PASSED"},
     .firstLevel = [] { return app::Session<wheel::Wheel>().FirstLevel(); },
     .isOpen = [] { return app::Session<wheel::Wheel>().IsOpen(); },
     .name = "uilabel_menuview_wheel",
     .text = "newplace_wheel",
     .event = app::events::ShowWheel,
     .state = app::states::Wheel,
     .sign = "Wheel"},
    {.wasIntroduced = {"ARENA_TUTORIAL_PASSED"},
     .firstLevel = [] { return app::Session<arena::Arena>().FirstLevel(); },
     .isOpen = [] { return app::Session<arena::Arena>().IsOpen(); },
     .name = "uilabel_menuview_arena",
     .text = "newplace_arena",
     .event = app::events::ShowArena,
     .state = app::states::Arena,
     .sign = "Arena"},
};

bool ShowNewPlace() {
  for (const NewPlace& place : newPlaces) {
    if (App::StartOptions().StartsInFight() || App::Data().Hero().Level() != place.firstLevel() ||
        place.wasIntroduced.Get() || !place.isOpen())
      continue;
    place.wasIntroduced.Set(true);
    const auto attractLater = [&place] {
      Gui().GetWindow<ui::MenuView>().Owner().Find(place.sign)->Need<ui::HallPlace>().AttractAttention(place.state);
    };
    Gui().ShowPopup<ui::MessageWindowView>(
        ui::MessageWindow{.Title = place.name,
                          .Description = place.text,
                          .ConfirmButtonText = "newplace_go",
                          .CancelButtonText = "newplace_later",
                          .OnConfirm = [event = place.event] { App::FSM().Event(event); },
                          .OnCancel = attractLater,
                          .OnClose = attractLater});
    return true;
  }
  return false;
}

// If the player had to accept new terms first, the tutorial's battle is still waiting.
bool GoBackToBattle() {
  return App::Service<tutorial::Tutorial>().TryGoToBattle();
}

// Each returns true if it has shown something, or may do so once its data has arrived. Those after it then have to
// wait.
constexpr bool (*news[])() = {GoBackToBattle, ShowOfflineProgress, [] { return ShowSaveTrouble(Gui()); }, ShowRewards,
                              ShowNewPlace};

bool CanShowNews() {
  const bool isInLesson = App::Service<app::Gates>().IsOpen(app::Gate::IsScreenDark);
  return Gui().Top() == &Gui().GetWindow<ui::MenuView>() && !isInLesson;
}

// At most one offer per visit, and only if nothing else is waiting to be shown. Heroes created by `--level` and the
// like are never saved, so they get none.
void ShowOffer() {
  const bool isDue = !App::StartOptions().StartsInFight() && app::Session<shop::Shop>().IsStoreOpen();
  auto& offers = app::Session<shop::SpecialOffers>();
  if (const config::SpecialProductsMap* product = isDue ? offers.StartNextOffer() : nullptr)
    Gui().ShowPopup<ui::SpecialOfferView>(*product);
  else
    Gui().ReportAction(app::actions::NoOffer);
}

}  // namespace

// Crystals earned at the offer wall are delivered like any other reward.
void AskForNews() {
  if (App::StartOptions().StartsInFight()) return;
  auto& rewards = app::Session<account::Rewards>();
  rewards.UpdateRewards();
  app::Session<arena::Arena>().Reload();
  auto& wall = App::Service<services::OfferWall>();
  const int earned = wall.Earned();
  if (earned <= 0) return;
  rewards.Give({{.Container = {.Hard = online::HardResourceDto{earned}},
                 .SourceType = online::RewardSource::OfferwallReward,
                 .Placement = online::RewardPlacement::MainMenu,
                 .LocaleId = "uilabel_reward_offerwall"}});
  wall.Confirm(earned);
}

engine::Routine ShowNews(engine::Component&) {
  bool wasOffered = false;
  while (true) {
    while (!CanShowNews()) co_await engine::NextFrame();
    const bool hasNews = std::ranges::any_of(news, [](auto show) { return show(); });
    const bool canOffer = !hasNews && App::Service<app::Gates>().IsOpen(app::Gate::CanShowSpecialOffer);
    if (canOffer && !wasOffered) {
      wasOffered = true;
      ShowOffer();
    }
    co_await engine::NextFrame();
  }
}

engine::Routine WarnBeginners(ui::GuiManager& gui) {
  while (true) {
    co_await engine::NextFrame();
    const ui::Window* top = gui.Top();
    const bool isFree = !top || top->WindowName() == "CharacterSelection";
    const bool hasHall = App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
    if (isFree && !hasHall && !loading::LoadingInterface::IsShown()) ShowSaveTrouble(gui);
  }
}

}  // namespace flow
