#include "game/arena/Arena.h"

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/ui/screens/arena/OpponentCard.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Arena : Journey {
  Arena() : Journey({}) { EnterHall(); }

  static arena::Arena& TheArena() { return app::Session<arena::Arena>(); }

  void ComeOfAge() {
    const auto& levels = app::App::Service<config::StuffTables>().LevelingExperience;
    Hero().SetExperience(levels.At(TheArena().FirstLevel()) + 1);
    WaitFor("LevelUpView/Content/Confirm");
    Tap("LevelUpView/Content/Confirm");
  }
  void Fight(bool isWon) {
    Tap("ArenaInterface/Content/Standing/Fight");
    WaitForState("GameState");
    Play(1);
    isWon ? app::App::Game().Fight.Win() : app::App::Game().Player()->ChangeHealth(-1e7f);
  }
  void ComeBack(const std::string& button) {
    WaitFor(button);
    Play(1);
    Tap(button);
    WaitForState("ArenaState");
    Play(1);
  }
  void Win() {
    Fight(true);
    ComeBack("VictoryInterface/Content/Buttons/Back");
  }
  void LookAtRanks(const std::string& tab, const std::string& picture) {
    Tap("RanksView/Content/Tabs/" + tab);
    Play(0.3);
    TakePicture(picture);
  }
};

}  // namespace

TEST_F(Arena, RaisesAHeroLeagueByLeagueAndPaysHimForTheSeason) {
  SetDate({2026, 5, 6, 12});
  ComeOfAge();
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  Play(0.5);
  TakePicture("newplace_arena");
  Tap("MessageWindowView/Content/Buttons/Confirm");
  WaitForState("ArenaState");
  Play(1);
  TakePicture("arena");
  ASSERT_EQ(TheArena().Opponents().size(), 3u);
  online::ArenaBotDto stranger = TheArena().Opponents().front();
  stranger.Skills.front().Id = "of_a_newer_server";
  app::App::Game().Gui()->Owner().GetBelow<ui::OpponentCard>()->Show(stranger);

  Tap("ArenaInterface/Content/Standing/Fight");
  WaitForState("GameState");
  app::App::Game().OnFightFailed.Raise("The opponent does not come");
  WaitForState("ArenaState");
  Play(1);
  EXPECT_EQ(TheArena().Tokens(arena::Token::Fight), 3) << "a fight that never began costs no token";

  const int crystals = app::App::Data().Player().Hard;
  Fight(true);
  WaitFor("VictoryInterface/Content/Buttons/Back");
  Play(1);
  TakePicture("arena_victory");
  ComeBack("VictoryInterface/Content/Buttons/Back");
  TakePicture("arena_beaten");
  EXPECT_EQ(TheArena().Own().Stars, 1);
  EXPECT_EQ(app::App::Data().Player().Hard, crystals + 1);
  Fight(false);
  ComeBack("DefeatedInterface/Content/Buttons/Back");
  EXPECT_EQ(TheArena().Own().Stars, 0);

  Win();
  Tap("ArenaInterface/Content/Standing/Fight");
  WaitFor("ArenaTokensView/Content/Ways/Video");
  Play(0.5);
  TakePicture("arena_nofights");
  Tap("ArenaTokensView/Content/Ways/Video");
  WaitForState("GameState");
  app::App::Game().Fight.Win();
  ComeBack("VictoryInterface/Content/Buttons/Back");
  PlayUntil("question about new opponents", 5,
            [] { return dynamic_cast<ui::MessageWindowView*>(TopWindow()) != nullptr; });
  Play(0.5);
  TakePicture("arena_allbeaten");
  Tap("MessageWindowView/Content/Buttons/Confirm");
  Play(1);
  EXPECT_TRUE(TheArena().CanFight(0));

  SetDate({2026, 5, 6, 15, 30});
  Play(0.5);
  Win();
  Win();
  Win();
  EXPECT_FALSE(dynamic_cast<ui::RewardView*>(TopWindow())) << "the last star and the new league are animated first";
  PlayUntil("league reward", 5, [] { return dynamic_cast<ui::RewardView*>(TopWindow()) != nullptr; });
  Play(0.5);
  TakePicture("arena_newleague");
  Tap("RewardView/Content/Agree");
  Play(1);
  Tap("MessageWindowView/Content/Close");
  Play(0.5);
  TakePicture("arena_league");

  Tap("ArenaInterface/Content/Standing/Ranks");
  Play(0.5);
  TakePicture("arena_players");
  LookAtRanks("Leagues", "arena_leagues");
  LookAtRanks("Season", "arena_season");
  Drag({400, 460}, {400, 160});
  Drag({400, 460}, {400, 160});
  Play(0.5);
  TakePicture("arena_prizes");
  Tap("RanksView/Content/Close");
  Play(0.5);

  SetDate({2026, 5, 11, 9});
  PlayUntil("season prize", 5, [] { return dynamic_cast<ui::RewardView*>(TopWindow()) != nullptr; });
  Play(0.5);
  TakePicture("arena_paid");
  EXPECT_EQ(TheArena().Own().Stars, 2) << "half of the stars remain";
}
