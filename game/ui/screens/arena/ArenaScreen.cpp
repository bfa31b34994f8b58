#include "game/ui/screens/arena/ArenaScreen.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/arena/Arena.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/arena/ArenaTokensWindow.h"
#include "game/ui/screens/arena/OpponentCard.h"
#include "game/ui/screens/arena/RanksWindow.h"
#include "game/ui/screens/arena/StandingView.h"
#include "game/ui/screens/arena/TheArena.h"
#include "game/ui/screens/results/RewardWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

using app::App;
using arena::Token;
using engine::Translate;

namespace {

// The index of the first opponent that the hero can still fight. 0 if all are beaten.
int FirstUnbeaten() {
  const int count = static_cast<int>(TheArena().Opponents().size());
  for (int opponent = 0; opponent < count; ++opponent) {
    if (TheArena().CanFight(opponent)) return opponent;
  }
  return 0;
}

}  // namespace

void ArenaScreen::Describe(engine::Description<ArenaScreen>& d) {
  FIELDS(opponents, standing, fights, refreshes, noOpponents, season, moreFights, moreRefreshes, others, fight);
  FUNCTIONS(Fight, FindOpponents, ShowRanks);
}

void ArenaScreen::OnCreate() {
  Listen(TheArena().onNoNewOpponents, [this] {
    if (IsOpen()) Gui().Notify(Translate("arena_silent"), "info");
  });
}

void ArenaScreen::Open() {
  Screen::Open();
  shownSet.clear();
  askedSet.clear();
  TheArena().End(online::ArenaFightResultEnum::Unknown);  // cancels a fight that was begun, but never took place
  TheArena().Reload();
  app::Session<account::Rewards>().UpdateRewards();
}

void ArenaScreen::OnUpdate() {
  if (!IsOpen()) return;
  ShowTimes();
  fight->SetDisabledReason(WhyNoFight());
  others->SetActive(findOpponents.IsVisible());
  noOpponents->Owner().SetActive(TheArena().IsServerDown() && TheArena().Opponents().empty());

  // Popups wait until the player has seen how the last fight has changed the standing.
  const bool isOpening = Owner().Need<engine::Popup>().State() != engine::PopupState::Shown;
  const bool isCovered = Gui().Top() != this;
  if (isOpening || isCovered || standing->IsMoving()) return;
  ShowNextPopup();
}

// A timer with no time left is hidden. The one for new opponents only appears once the player can't ask for any.
void ArenaScreen::ShowTimes() {
  season->RefreshTimer(TheArena().SeasonTimeLeft());
  moreFights->RefreshTimer(TheArena().TimeToNextToken(Token::Fight));
  const bool hasRefreshes = TheArena().Tokens(Token::Refresh) > 0;
  moreRefreshes->RefreshTimer(hasRefreshes ? engine::TimeSpan() : TheArena().TimeToNextToken(Token::Refresh));
}

const char* ArenaScreen::WhyNoFight() const {
  if (TheArena().Opponents().empty() || TheArena().AreOpponentsLoading()) return "refusal_moment";

  // In the last second of a season, it is too late for another fight.
  const engine::TimeSpan seasonLeft = TheArena().SeasonTimeLeft();
  if (seasonLeft > engine::TimeSpan() && seasonLeft <= std::chrono::seconds(1)) return "refusal_moment";

  return TheArena().CanFight(opponents->Selected()) ? "" : "arena_beaten";
}

// First come the rewards, one after another. Then, if all opponents are beaten, the player is asked whether they want
// others: once for each set.
void ArenaScreen::ShowNextPopup() {
  if (auto reward = app::Session<account::Rewards>().TakeUnseen(online::RewardPlacement::Arena)) {
    Gui().ShowPopup<RewardWindow>(std::move(*reward));
    return;
  }
  const bool wasAsked = askedSet == shownSet;
  if (wasAsked || !TheArena().AreAllBeaten()) return;
  askedSet = shownSet;
  AskForNewOpponents();
}

void ArenaScreen::AskForNewOpponents() {
  Gui().ShowPopup<MessageWindow>(Message{.title = "uilabel_menuview_arena",
                                         .description = "arena_allbeaten",
                                         .confirmButtonText = "arena_others",
                                         .onConfirm = [this] { FindOpponents(); },
                                         .costsMoreThanGold = true});
}

void ArenaScreen::Refresh() {
  ShowOpponents();
  const int fightsLeft = TheArena().Tokens(Token::Fight);
  fights->SetText(Translate("arena_fights", fightsLeft, TheArena().MaxTokens(Token::Fight)));
  // Only a number would look like a price, as on other buttons.
  refreshes->SetText(fmt::format("{} / {}", TheArena().Tokens(Token::Refresh), TheArena().MaxTokens(Token::Refresh)));
  // A game that was started directly in a fight has a temporary hero, for whom the server has no opponents.
  const bool isHeroTemporary = App::StartOptions().StartsInFight();
  noOpponents->SetText(Translate(isHeroTemporary ? "refusal_temporaryhero" : "arena_silent"));
}

void ArenaScreen::ShowOpponents() {
  const auto& all = TheArena().Opponents();
  opponents->Owner().SetActive(!all.empty());
  const std::string currentSet = all.empty() ? "" : all.front().Id;
  if (currentSet == shownSet) {
    opponents->RefreshCards();
    return;
  }
  shownSet = currentSet;
  const auto showCard = [](engine::Object& card, int number) {
    const auto& current = TheArena().Opponents();
    if (number < std::ssize(current)) card.Need<OpponentCard>().Show(current[static_cast<size_t>(number)]);
  };
  opponents->Show(static_cast<int>(all.size()), FirstUnbeaten(), showCard);
}

void ArenaScreen::Fight() {
  const int chosen = opponents->Selected();
  if (!TheArena().CanFight(chosen)) return;
  if (TheArena().Tokens(Token::Fight) < 1) {
    Gui().ShowPopup<ArenaTokensWindow>(Token::Fight, [this] { Fight(); });
    return;
  }
  LeaveRunForFight([chosen] {
    App::Game().customLocation = TheArena().Begin(chosen);
    App::FSM().Event(app::Event::NextFight);
  });
}

void ArenaScreen::FindOpponents() {
  if (TheArena().Tokens(Token::Refresh) < 1) {
    Gui().ShowPopup<ArenaTokensWindow>(Token::Refresh, [this] { FindOpponents(); });
    return;
  }
  TheArena().RequestNewOpponents();
  findOpponents.Press();
}

void ArenaScreen::ShowRanks() {
  Gui().ShowPopup<RanksWindow>();
}

}  // namespace ui
