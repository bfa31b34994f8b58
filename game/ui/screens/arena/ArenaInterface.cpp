/*
 * Lets the player pick an opponent, start a fight, ask for other opponents and open the ranks.
 * Open resets what was shown and reloads the arena; Refresh then redraws the opponents and token
 * counts, while OnUpdate handles what changes with time: timers, the fight button and waiting
 * popups. The id of the first opponent stands for the whole set, both to notice a new set and to
 * ask only once about a beaten one. Fights and new opponents cost tokens, and without one the
 * token popup gets a callback that tries the action again.
 */
#include "game/ui/screens/arena/ArenaInterface.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/arena/ArenaTokensView.h"
#include "game/ui/screens/arena/OpponentCard.h"
#include "game/ui/screens/arena/RanksView.h"
#include "game/ui/screens/arena/StandingView.h"
#include "game/ui/screens/arena/TheArena.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"

namespace ui {

using app::App;
using arena::Token;
using engine::Translate;

void ArenaInterface::Describe(engine::Description<ArenaInterface>& d) {
  FIELDS(opponents, standing, fights, refreshes, noOpponents, season, moreFights, moreRefreshes, fight);
  OPERATIONS(Fight, FindOpponents, ShowRanks);
}

void ArenaInterface::OnCreate() {
  RefreshOn(TheArena().OnChanged);
}

// A fight that is still pending when this screen opens never took place.
void ArenaInterface::Open() {
  Screen::Open();
  taps.Begin();
  // Without this, a set that is still the same would only have its cards refreshed, and the
  // carousel wouldn't move to the first unbeaten opponent.
  shownSet.clear();
  // Lets the question about other opponents appear again after each opening, even for the same
  // beaten set.
  askedSet.clear();
  TheArena().End(online::ArenaFightResultEnum::Unknown);
  TheArena().Reload();
  app::Session<account::Rewards>().UpdateRewards();
  Invalidate();
}

// First the standing moves to its new value, then the popups are shown.
void ArenaInterface::OnUpdate() {
  if (!IsOpen()) return;
  ShowTimes();
  UpdateFightButton();
  noOpponents->Owner().SetActive(TheArena().IsServerDown() && TheArena().Opponents().empty());
  const bool isFullyOpen = Owner().Need<engine::Popup>().State() == engine::PopupState::Shown;
  // While another window is on top nothing more is opened, so rewards appear one after another
  // instead of in a pile.
  if (isFullyOpen && Gui().Top() == this && !standing->IsMoving()) ShowNextPopup();
}

void ArenaInterface::ShowTimes() {
  season->RefreshTimer(TheArena().SeasonTimeLeft());
  moreFights->RefreshTimer(TheArena().TimeToNextToken(Token::Fight));
  // The time to the next refresh token matters only when none is left. Otherwise the timer gets
  // zero, which hides it.
  const bool hasNoRefreshes = TheArena().Tokens(Token::Refresh) < 1;
  moreRefreshes->RefreshTimer(hasNoRefreshes ? TheArena().TimeToNextToken(Token::Refresh) : engine::TimeSpan());
}

void ArenaInterface::UpdateFightButton() {
  const engine::TimeSpan timeLeft = TheArena().SeasonTimeLeft();
  // With 1 s or 0.4 s left the button is disabled, with 1.5 s it isn't yet. Exactly zero doesn't
  // count as ending.
  const bool isSeasonEnding = timeLeft > engine::TimeSpan() && timeLeft <= std::chrono::seconds(1);
  const bool isWaiting = isSeasonEnding || TheArena().AreOpponentsLoading() || TheArena().Opponents().empty();
  const char* whyNot = TheArena().CanFight(opponents->Selected()) ? "" : "arena_beaten";
  fight->SetDisabledReason(isWaiting ? "refusal_moment" : whyNot);
}

// Rewards take precedence. The exchange notes the set as asked in the same step as it compares:
// with "a" shown and nothing asked, the question appears, and in the next frame both are "a" and
// it doesn't. An empty set never leads to the question after opening, since both ids are empty.
void ArenaInterface::ShowNextPopup() {
  if (auto reward = app::Session<account::Rewards>().TakeUnseen(online::RewardPlacement::Arena))
    Gui().ShowPopup<RewardView>(std::move(*reward));
  else if (TheArena().AreAllBeaten() && std::exchange(askedSet, shownSet) != shownSet)
    AskForNewOpponents();
}

// Confirming goes straight to ReplaceOpponents, past the tap check that guards the button.
void ArenaInterface::AskForNewOpponents() {
  Gui().ShowPopup<MessageWindowView>(MessageWindow{.Title = "uilabel_menuview_arena",
                                                   .Description = "arena_allbeaten",
                                                   .ConfirmButtonText = "arena_others",
                                                   .OnConfirm = [this] { ReplaceOpponents(); }});
}

void ArenaInterface::Refresh() {
  ShowOpponents();
  const int fightsLeft = TheArena().Tokens(Token::Fight);
  fights->SetText(Translate("arena_fights", fightsLeft, TheArena().MaxTokens(Token::Fight)));
  refreshes->SetText(std::to_string(TheArena().Tokens(Token::Refresh)));
  // A hero from a game started directly in a fight is temporary, so the text names that as the
  // reason instead of a silent server.
  noOpponents->SetText(Translate(App::StartOptions().StartsInFight() ? "refusal_temporaryhero" : "arena_silent"));
}

// A new set starts at the first opponent who isn't beaten yet.
void ArenaInterface::ShowOpponents() {
  const auto& all = TheArena().Opponents();
  opponents->Owner().SetActive(!all.empty());
  const std::string newSet = all.empty() ? "" : all.front().Id;
  // Stores the new id and compares the old one at once. The same id means the same opponents, so
  // the carousel isn't set up again and only its cards are refreshed.
  if (std::exchange(shownSet, newSet) == newSet) return opponents->RefreshCards();
  // If the first two of three are beaten, this ends at 2. If all are, it ends at 3, which is no
  // valid index, and the carousel starts at 0 instead.
  int first = 0;
  while (first < std::ssize(all) && !TheArena().CanFight(first)) ++first;
  opponents->Show(static_cast<int>(all.size()), first < std::ssize(all) ? first : 0,
                  [](engine::Object& card, int number) {
                    // The list is read anew for each card, because it may have been replaced by a
                    // shorter one since the carousel was set up.
                    const auto& current = TheArena().Opponents();
                    if (number < std::ssize(current))
                      card.Need<OpponentCard>().Show(current[static_cast<size_t>(number)]);
                  });
}

void ArenaInterface::Fight() {
  if (!taps.IsSecond()) BeginFight();
}

// Kept apart from Fight so that the token popup can call it again without the tap check. Each call
// reads the selection and checks it and the tokens from the start.
void ArenaInterface::BeginFight() {
  const int chosen = opponents->Selected();
  if (!TheArena().CanFight(chosen)) return;
  if (TheArena().Tokens(Token::Fight) < 1) {
    Gui().ShowPopup<ArenaTokensView>(Token::Fight, [this] { BeginFight(); });
    return;
  }
  // The index is captured by value, so the fight is against the opponent who was checked here,
  // whatever the carousel shows later.
  Gui().LeaveRunForFight([chosen] {
    // The location has to be in place before the event sends the game into the arena.
    App::Game().CustomLocation = TheArena().Begin(chosen);
    App::FSM().Event(app::events::GoIntoArena);
  });
}

void ArenaInterface::FindOpponents() {
  if (!taps.IsSecond()) ReplaceOpponents();
}

// Shared by the button and the question about beaten opponents. After a token has been bought it
// runs again and then finds one to use.
void ArenaInterface::ReplaceOpponents() {
  if (TheArena().Tokens(Token::Refresh) < 1)
    Gui().ShowPopup<ArenaTokensView>(Token::Refresh, [this] { ReplaceOpponents(); });
  else
    TheArena().RequestNewOpponents();
}

void ArenaInterface::ShowRanks() {
  Gui().ShowPopup<RanksView>();
}

}  // namespace ui
