/*
 * Drives the arena through its screens: reaching it with a level-up, finding opponents, spending
 * tokens, winning, losing, reading the ranks and ending a season. The fixture enters the hall in
 * its constructor, and EnterArena() has to come before anything that taps the arena's screen. Each
 * fight is a pair of steps: Fight() starts and decides it, then the result window has to be left,
 * mostly with ReturnToArena(). Tests move the date instead of waiting for tokens or the season,
 * and check the state held by arena::Arena as well as the windows on top.
 */
#include "game/arena/Arena.h"

#include "engine/ui/Interface.h"
#include "engine/ui/ScrollRect.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/tasks/Task.h"
#include "game/online/GameClock.h"
#include "game/presentation/texts/Localisation.h"
#include "game/ui/screens/arena/ArenaScreen.h"
#include "game/ui/screens/arena/OpponentCard.h"
#include "game/ui/screens/results/RewardWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Arena : Journey {
  Arena() : Journey({}) { EnterHall(); }

  static arena::Arena& TheArena() { return app::Session<arena::Arena>(); }

  // Sets the experience one point past the table's entry for the first arena level, then closes
  // the level-up popup. The message that follows stays open: EnterArena() confirms it at once,
  // while the season test takes a picture of it first.
  void ReachArenaLevel() {
    const auto& levels = app::App::Service<config::Tables>().levelingExperience;
    Hero().SetExperience(levels.At(TheArena().FirstLevel()) + 1);
    WaitFor("LevelUpWindow/Content/Confirm");
    Tap("LevelUpWindow/Content/Confirm");
  }
  void EnterArena() {
    ReachArenaLevel();
    WaitFor("MessageWindow/Content/Buttons/Confirm");
    Tap("MessageWindow/Content/Buttons/Confirm");
    WaitForState("ArenaState");
    Play(1);
  }
  // Decides the fight by force instead of playing it. It needs a fight token: without one, the tap
  // opens ArenaTokensWindow and GameState is never reached. The result window stays open for the
  // caller.
  void Fight(bool isWon) {
    Tap("ArenaScreen/Content/Standing/Fight");
    WaitForState("GameState");
    Play(1);
    if (isWon)
      app::App::Game().fight.Win();
    else
      Fighter().ChangeHealth(-1e7f);
  }
  // The button only tells which result window to wait for; Enter is what leaves it. The second
  // Enter checks that a player who presses the key once too often doesn't start another fight.
  void ReturnToArena(const std::string& button) {
    WaitFor(button);
    Play(1);
    Press(engine::Key::Enter);
    WaitForState("ArenaState");
    Play(1);
    Press(engine::Key::Enter);
    EXPECT_EQ(State(), "ArenaState") << "the next fight costs a token, so it needs a click";
  }
  void Win() {
    Fight(true);
    ReturnToArena("VictoryWindow/Content/Buttons/Back");
  }
  // The ranks window must already be open.
  void ShowRanks(const std::string& tab, const std::string& screenshot) {
    Tap("RanksWindow/Content/Tabs/" + tab);
    Play(0.3);
    TakeScreenshots(screenshot);
  }
};

}  // namespace

TEST_F(Arena, RanksStayWhereThePlayerHasScrolledThem) {
  EnterArena();
  Tap("ArenaScreen/Content/Standing/Ranks");
  Play(0.5);
  auto& list = engine::FindShown("RanksWindow/Content/List")->Need<engine::ScrollRect>();
  // If the list started at 0, a jump back to the hero's row couldn't be told from staying in
  // place.
  EXPECT_GT(list.Position(), 0) << "it starts with the hero's own row";
  list.ScrollTo(0);
  TheArena().onChanged.Raise();
  Play(0.1);
  EXPECT_EQ(list.Position(), 0);
}

TEST_F(Arena, NamesOfOpponentsFollowTheLanguage) {
  EnterArena();
  // Both names are copied, so they keep the old language when the entries change.
  const std::string name = TheArena().Opponents().front().Name;
  const std::string ranked = TheArena().Season().Leaderboard.front().CharacterName;
  app::App::Service<presentation::Localisation>().ChangeLanguage("Russian");
  Play(0.5);
  EXPECT_NE(TheArena().Opponents().front().Name, name);
  EXPECT_NE(TheArena().Season().Leaderboard.front().CharacterName, ranked);
}

TEST_F(Arena, QuickClicksFindNewOpponentsOnce) {
  EnterArena();
  const int tokens = TheArena().tokens.Count(arena::Token::Refresh);
  Tap("ArenaScreen/Content/Standing/Others");
  // Together with the tap above, these are nine clicks in about a second (8 * 0.12 = 0.96). They
  // go to the pointer's position instead of a named button, so they hit whatever is there by then.
  for (int taps = 0; taps < 8; ++taps) {
    Play(0.12);
    Tap(engine::Input::Pointer());
  }
  Play(0.5);
  EXPECT_EQ(TheArena().tokens.Count(arena::Token::Refresh), tokens - 1);
}

// The tokens refill while the player is deciding whether to buy crystals for more.
TEST_F(Arena, NobodyHasToBuyATokenThatTheyGetForFree) {
  EnterArena();
  // Taking away the exact balance makes the purchase below end in ShortageWindow.
  app::App::SavedGame().Account().ChangeCrystals(-app::App::SavedGame().Account().Crystals(), "gift");
  while (TheArena().tokens.Count(arena::Token::Refresh) > 0) {
    TheArena().RequestNewOpponents();
    Play(0.5);
  }
  Tap("ArenaScreen/Content/Standing/Others");
  WaitFor("ArenaTokensWindow/Content/Buttons/Buy");
  Play(0.5);
  Tap("ArenaTokensWindow/Content/Buttons/Buy");
  WaitFor("ShortageWindow/Content/Buttons/Buy");
  // Jumps to the moment when the next token is due. Both windows must then close by themselves,
  // which leaves the arena's screen on top.
  SetDate(Hero().Context().clock.Time() + TheArena().tokens.TimeToNext(arena::Token::Refresh));
  Play(2);
  EXPECT_EQ(TopWindow(), &Gui().GetWindow<ui::ArenaScreen>());
}

TEST_F(Arena, EscapeLeadsBackFromADefeat) {
  EnterArena();
  Fight(false);
  WaitFor("DefeatWindow/Content/Buttons/Back");
  Press(engine::Key::Escape);
  WaitForState("ArenaState");
}

TEST_F(Arena, TokensFollowTheTimeServerInsteadOfTheComputersClock) {
  EnterArena();
  Fight(false);
  ReturnToArena("DefeatWindow/Content/Buttons/Back");
  EXPECT_EQ(TheArena().tokens.Count(arena::Token::Fight), 2);
  const engine::DateTime now = engine::DateTime::UtcNow();
  // Only the server's time moves, to two hours ahead of the computer's. That is enough to bring
  // back the token spent on the fight, from 2 to 3.
  app::App::Service<online::GameClock>().serverTime = online::NtpTime(now + std::chrono::hours(2), now);
  Play(1);
  EXPECT_EQ(TheArena().tokens.Count(arena::Token::Fight), 3);
}

TEST_F(Arena, WinsRaiseTheLeagueAndEarnASeasonPrize) {
  // A Wednesday, so that the season is still running until the jump to Monday at the end.
  SetDate({2026, 5, 6, 12});
  ReachArenaLevel();
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  TakeScreenshots("newplace_arena");
  Tap("MessageWindow/Content/Buttons/Confirm");
  WaitForState("ArenaState");
  Play(1);
  TakeScreenshots("arena");
  Press(engine::Key::Escape);
  WaitFor("SpecialOfferWindow/Content/Sheet/Refuse");  // each visit to the hall may bring an offer
  Play(0.4);
  Tap("SpecialOfferWindow/Content/Sheet/Refuse");
  Play(0.6);
  Tap("HallScreen/Arena/Sign");
  WaitForState("ArenaState");
  Play(1);
  ASSERT_EQ(TheArena().Opponents().size(), 3u);
  // A copy, so the changed skill reaches the card but not the arena's own opponent.
  online::ArenaBotDto opponent = TheArena().Opponents().front();
  opponent.Skills.front().Id = "of_a_newer_server";  // the card must leave out unknown skills
  Gui().Owner().GetInSubtree<ui::OpponentCard>()->Show(opponent);

  Tap("ArenaScreen/Content/Standing/Fight");
  WaitForState("GameState");
  app::App::Game().onFightFailed.Raise("Can't spawn the opponent");
  WaitForState("ArenaState");
  Play(1);
  EXPECT_EQ(TheArena().tokens.Count(arena::Token::Fight), 3) << "a fight that never began costs no token";

  int counted = 0;  // for the quest
  const auto connection =
      Hero().onDeed.Connect([&](model::Deed deed, int) { counted += deed == model::Deed::FightInArena; });
  const int crystals = app::App::SavedGame().Account().Crystals();
  Fight(true);
  WaitFor("VictoryWindow/Content/Buttons/Back");
  Play(1);
  TakeScreenshots("arena_victory");
  ReturnToArena("VictoryWindow/Content/Buttons/Back");
  TakeScreenshots("arena_beaten");
  EXPECT_EQ(TheArena().OwnEntry().Stars, 1);
  EXPECT_EQ(app::App::SavedGame().Account().Crystals(), crystals + 1);
  Fight(false);
  ReturnToArena("DefeatWindow/Content/Buttons/Back");
  EXPECT_EQ(TheArena().OwnEntry().Stars, 0);
  EXPECT_EQ(counted, 2) << "one was won, one lost";

  // The third and last token: the win and the defeat above took the other two. The next tap on
  // Fight therefore opens the token window.
  Win();
  Tap("ArenaScreen/Content/Standing/Fight");
  WaitFor("ArenaTokensWindow/Content/Buttons/Video");
  Play(0.5);
  TakeScreenshots("arena_nofights");
  Tap("ArenaTokensWindow/Content/Buttons/Video");
  WaitForState("GameState");
  app::App::Game().fight.Win();
  ReturnToArena("VictoryWindow/Content/Buttons/Back");
  // The question comes after the third win, since there are three opponents and the defeat left
  // one unbeaten.
  PlayUntil("question about new opponents", 5, [] { return dynamic_cast<ui::MessageWindow*>(TopWindow()) != nullptr; });
  Play(0.5);
  TakeScreenshots("arena_allbeaten");
  Tap("MessageWindow/Content/Buttons/Confirm");
  Play(1);
  EXPECT_TRUE(TheArena().CanFight(0));

  SetDate({2026, 5, 6, 15, 30});  // by now, three fight tokens have been refilled
  Play(0.5);
  Win();
  Win();
  Win();
  EXPECT_FALSE(dynamic_cast<ui::RewardWindow*>(TopWindow())) << "the last star and the new league are animated first";
  PlayUntil("league reward", 5, [] { return dynamic_cast<ui::RewardWindow*>(TopWindow()) != nullptr; });
  Play(0.5);
  TakeScreenshots("arena_newleague");
  Tap("RewardWindow/Content/Agree");
  Play(1);
  Tap("MessageWindow/Content/Close");  // offers new opponents, because all have been beaten again
  Play(0.5);
  TakeScreenshots("arena_league");

  Tap("ArenaScreen/Content/Standing/Ranks");
  Play(0.5);
  TakeScreenshots("arena_players");
  ShowRanks("Leagues", "arena_leagues");
  ShowRanks("Season", "arena_season");
  Drag({400, 460}, {400, 160});
  Drag({400, 460}, {400, 160});
  Play(0.5);
  TakeScreenshots("arena_prizes");
  Tap("RanksWindow/Content/Close");
  Play(0.5);

  // The stars so far: 1 for the first win, 0 after the defeat, 2 after the next two wins, and 5
  // after three more. Half of 5, rounded down, gives the 2 expected below.
  ASSERT_EQ(TheArena().OwnEntry().Stars, 5);
  SetDate({2026, 5, 11, 9});  // Monday, after the end of the season
  PlayUntil("season prize", 5, [] { return dynamic_cast<ui::RewardWindow*>(TopWindow()) != nullptr; });
  Play(0.5);
  TakeScreenshots("arena_paid");
  EXPECT_EQ(TheArena().OwnEntry().Stars, 2) << "half of the stars remain, rounded down";
}
