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
  FIELDS(opponents, standing, fights, others, nobody, season, moreFights, moreOthers, fight);
  OPERATIONS(Fight, FindOthers, ShowRanks);
}

void ArenaInterface::OnCreate() {
  Follow(TheArena().OnChanged);
}

// A fight that is still pending when this screen opens never took place.
void ArenaInterface::Open() {
  Screen::Open();
  shown.clear();
  asked.clear();
  TheArena().End(online::ArenaFightResultEnum::Unknown);
  TheArena().Look();
  app::Session<account::Rewards>().UpdateRewards();
  MarkOld();
}

// First the standing moves to its new value, then the rewards are shown.
void ArenaInterface::OnUpdate() {
  if (!IsOpen()) return;
  ShowTimes();
  nobody->Owner().SetActive(TheArena().IsSilent() && TheArena().Opponents().empty());
  const bool hasCome = Owner().Need<engine::Popup>().State() == engine::PopupState::Shown;
  if (hasCome && Gui().Top() == this && !standing->IsMoving()) TellOfRewards();
}

void ArenaInterface::ShowTimes() {
  const engine::TimeSpan left = TheArena().TimeOfSeason();
  season->RefreshTimer(left);
  moreFights->RefreshTimer(TheArena().TimeToMore(Token::Fight));
  const bool isOut = TheArena().Tokens(Token::Refresh) < 1;
  moreOthers->RefreshTimer(isOut ? TheArena().TimeToMore(Token::Refresh) : engine::TimeSpan());
  const bool isEnding = left > engine::TimeSpan() && left <= std::chrono::seconds(1);
  const bool isWaiting = isEnding || TheArena().AreOthersComing() || TheArena().Opponents().empty();
  const char* whyNot = TheArena().CanFight(opponents->Selected()) ? "" : "arena_beaten";
  fight->Refuse(isWaiting ? "refusal_moment" : whyNot);
}

void ArenaInterface::TellOfRewards() {
  if (auto given = app::Session<account::Rewards>().TakeGiven(online::RewardPlacement::Arena))
    Gui().ShowPopup<RewardView>(std::move(*given));
  else if (TheArena().AreAllBeaten() && std::exchange(asked, shown) != shown)
    AskForOthers();
}

void ArenaInterface::AskForOthers() {
  Gui().ShowPopup<MessageWindowView>(MessageWindow{.Title = "uilabel_menuview_arena",
                                                   .Description = "arena_allbeaten",
                                                   .ConfirmButtonText = "arena_others",
                                                   .OnConfirm = [this] { TakeOthers(); }});
}

void ArenaInterface::Refresh() {
  ShowOpponents();
  const int left = TheArena().Tokens(Token::Fight);
  fights->SetText(Translate("arena_fights", left, TheArena().MostTokens(Token::Fight)));
  others->SetText(std::to_string(TheArena().Tokens(Token::Refresh)));
}

// A new set starts at the first opponent who isn't beaten yet.
void ArenaInterface::ShowOpponents() {
  const auto& all = TheArena().Opponents();
  const std::string set = all.empty() ? "" : all.front().Id;
  if (std::exchange(shown, set) == set) return opponents->Rewrite();
  int first = 0;
  while (first < std::ssize(all) && !TheArena().CanFight(first)) ++first;
  opponents->Show(static_cast<int>(all.size()), first < std::ssize(all) ? first : 0,
                  [](engine::Object& card, int number) {
                    const auto& now = TheArena().Opponents();
                    if (number < std::ssize(now)) card.Need<OpponentCard>().Show(now[static_cast<size_t>(number)]);
                  });
}

void ArenaInterface::Fight() {
  const int chosen = opponents->Selected();
  if (!TheArena().CanFight(chosen)) return;
  if (TheArena().Tokens(Token::Fight) < 1)
    return void(Gui().ShowPopup<ArenaTokensView>(Token::Fight, [this] { Fight(); }));
  Gui().LeaveRunForFight([chosen] {
    App::Game().CustomLocation = TheArena().Begin(chosen);
    App::FSM().Event(app::events::GoIntoArena);
  });
}

void ArenaInterface::FindOthers() {
  if (!taps.IsSecond()) TakeOthers();
}

void ArenaInterface::TakeOthers() {
  if (TheArena().Tokens(Token::Refresh) < 1)
    return void(Gui().ShowPopup<ArenaTokensView>(Token::Refresh, [this] { TakeOthers(); }));
  TheArena().TakeOthers();
}

void ArenaInterface::ShowRanks() {
  Gui().ShowPopup<RanksView>();
}

}  // namespace ui
