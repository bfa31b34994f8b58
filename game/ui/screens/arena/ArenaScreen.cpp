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
  FIELDS(opponents, noOpponents, newOpponents, standing, season, fight);
  FIELDS(fightTokens, refreshTokens, nextFightToken, nextRefreshToken);
  FUNCTIONS(Fight, RequestNewOpponents, ShowRanks);
}

void ArenaScreen::OnCreate() {
  Listen(TheArena().onNoNewOpponents, [this] {
    if (IsOpen()) Gui().Notify(Translate("arena_silent"), "info");
  });
}

void ArenaScreen::Open() {
  Screen::Open();
  // Refresh() selects the first one that can be fought, but only if there seem to be new ones.
  shownOpponents.clear();
  TheArena().Reload();
  app::Session<account::Rewards>().UpdateRewards();
}

void ArenaScreen::Refresh() {
  const auto& all = TheArena().Opponents();
  opponents->Owner().SetActive(!all.empty());
  // If the game was started directly in a fight, the hero is temporary, and the server has no opponents for them.
  const bool isHeroTemporary = App::StartOptions().StartsInFight();
  noOpponents->SetText(Translate(isHeroTemporary ? "refusal_temporaryhero" : "arena_silent"));

  const std::string current = all.empty() ? "" : all.front().Id;
  if (current == shownOpponents) {
    opponents->RefreshCards();
    return;
  }
  shownOpponents = current;
  wereNewOnesSuggested = false;
  const auto showCard = [](engine::Object& card, int number) {
    const auto& latest = TheArena().Opponents();
    if (number < std::ssize(latest)) card.Need<OpponentCard>().Show(latest[static_cast<size_t>(number)]);
  };
  opponents->Show(static_cast<int>(all.size()), FirstUnbeaten(), showCard);
}

void ArenaScreen::OnUpdate() {
  if (!IsOpen()) return;
  ShowTokens();
  season->RefreshTimer(TheArena().SeasonTimeLeft());
  fight->SetDisabledReason(WhyNoFight());
  newOpponents->SetActive(replacing.IsVisible());
  noOpponents->Owner().SetActive(TheArena().IsServerDown() && TheArena().Opponents().empty());

  // Popups wait until the player has seen how the last fight has changed the standing.
  const bool isOpening = Owner().Need<engine::Popup>().State() != engine::PopupState::Shown;
  const bool isCovered = Gui().Top() != this;
  if (isOpening || isCovered || standing->IsMoving()) return;
  ShowNextPopup();
}

// Tokens refill while the player watches. A timer with no time left is hidden.
void ArenaScreen::ShowTokens() {
  const int fights = TheArena().tokens.Count(Token::Fight), refreshes = TheArena().tokens.Count(Token::Refresh);
  fightTokens->SetText(Translate("arena_fights", fights, TheArena().tokens.Max(Token::Fight)));
  nextFightToken->RefreshTimer(TheArena().tokens.TimeToNext(Token::Fight));
  // On other buttons, a number alone is a price. So the maximum is there, too.
  refreshTokens->SetText(fmt::format("{} / {}", refreshes, TheArena().tokens.Max(Token::Refresh)));
  // The next refresh token only matters when there is none left.
  nextRefreshToken->RefreshTimer(refreshes > 0 ? engine::TimeSpan() : TheArena().tokens.TimeToNext(Token::Refresh));
}

const char* ArenaScreen::WhyNoFight() const {
  if (TheArena().Opponents().empty() || TheArena().AreOpponentsLoading()) return "refusal_moment";

  // In the last second of a season, it is too late for another fight. Before the server has sent the season, its time
  // left is 0.
  const engine::TimeSpan seasonLeft = TheArena().SeasonTimeLeft();
  const bool isSeasonEnding = seasonLeft > engine::TimeSpan() && seasonLeft <= std::chrono::seconds(1);
  if (isSeasonEnding) return "refusal_moment";

  return TheArena().CanFight(opponents->Selected()) ? "" : "arena_beaten";
}

// The rewards come first, one after another.
void ArenaScreen::ShowNextPopup() {
  if (auto reward = app::Session<account::Rewards>().TakeUnseen(online::RewardPlacement::Arena)) {
    Gui().ShowPopup<RewardWindow>(std::move(*reward));
    return;
  }
  const bool areAllBeaten = !shownOpponents.empty() && TheArena().AreAllBeaten();
  if (areAllBeaten && !wereNewOnesSuggested) SuggestNewOpponents();
}

void ArenaScreen::SuggestNewOpponents() {
  wereNewOnesSuggested = true;
  Gui().ShowPopup<MessageWindow>(Message{.title = "uilabel_menuview_arena",
                                         .description = "arena_allbeaten",
                                         .confirmButtonText = "arena_others",
                                         .onConfirm = [this] { RequestNewOpponents(); },
                                         .costsMoreThanGold = true});
}

void ArenaScreen::Fight() {
  const int chosen = opponents->Selected();
  if (!TheArena().CanFight(chosen)) return;
  if (TheArena().tokens.Count(Token::Fight) < 1) {
    Gui().ShowPopup<ArenaTokensWindow>(Token::Fight, [this] { Fight(); });
    return;
  }
  App::Game().nextLocation = TheArena().Begin(chosen);
  App::FSM().Event(app::Event::NextFight);
}

void ArenaScreen::RequestNewOpponents() {
  if (TheArena().tokens.Count(Token::Refresh) < 1) {
    Gui().ShowPopup<ArenaTokensWindow>(Token::Refresh, [this] { RequestNewOpponents(); });
    return;
  }
  TheArena().RequestNewOpponents();
  replacing.Press();
}

void ArenaScreen::ShowRanks() {
  Gui().ShowPopup<RanksWindow>();
}

}  // namespace ui
