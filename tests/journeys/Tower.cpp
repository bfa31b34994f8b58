/*
 * Plays the tower through its screens: starting a climb, clearing floors, resetting, skipping, and
 * losing. Most tests begin with EnterTower, which sets up the progress and opens the tower screen.
 * Climb then starts the fight, and ClearFloor or Die ends it, each leaving the game in the state
 * whose window the test taps next. Expectations compare the stored progress with what the screen
 * shows. A last fixture starts a Drow directly on a tower floor to check the advice after a
 * defeat.
 */
#include "game/model/modes/Tower.h"
#include "game/app/Game.h"

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/tasks/Task.h"
#include "game/ui/screens/results/Advice.h"
#include "tests/journeys/support/HeroJourney.h"

namespace {

struct Tower : HeroJourney {
  Tower() : HeroJourney({.dungeon = 1, .level = 36}) {}

  static model::Tower& Progress() { return app::Session<model::Tower>(); }
  // The cast gives null if the current location isn't a tower floor, which is how a test can tell
  // that the hero is back in the dungeon.
  static const config::TowerLocation* Floor() {
    return dynamic_cast<const config::TowerLocation*>(app::App::Game().Location());
  }

  // The number of floors cleared in the current climb.
  static int ClearedFloors() { return Progress().NextFloorIndex(); }
  // The count is also the index of the next floor, since indices start at 0 and the numbers on the
  // doors at 1. After 11 cleared floors, the next has index 11 and number 12.
  static void SetClearedFloors(int count) { Progress().GoToFloor(count); }

  // The hero has cleared twelve floors in an earlier climb, and eleven in this one.
  void EnterTower() {
    // The order matters. The first call makes twelve the furthest progress, and the second steps
    // back to eleven. So floor 12 is next and may be skipped, because it was cleared before, while
    // floor 13 may not.
    SetClearedFloors(12);
    SetClearedFloors(11);
    OpenHall();
    Tap("HallScreen/Tower");
    WaitForState("TowerState");
    WaitFor("TowerScreen/Content/Buttons/Start");
    Play(0.5);
  }
  // The number of the floor whose door is lit; 0 if it's out of view.
  static int FloorShownAsNext() {
    // A floor counts as next if it is active, has an icon named "battle" and can be pressed. The
    // icon sits two levels below the floor object, and the number is read from the label on the
    // floor's plate.
    for (const auto* sign : engine::FindShown("TowerScreen/Content/Floors")->AllInSubtree<engine::Icon>()) {
      const engine::Object& floor = *sign->Owner().Parent()->Parent();
      if (floor.Active() && sign->Name() == "battle" && engine::Interface::Current().CanPress(floor))
        return std::stoi(floor.Find("Plate/Number")->Need<engine::Label>().Text());
    }
    return 0;
  }
  void Climb() {
    Tap("TowerScreen/Content/Buttons/Start");
    WaitForState("GameState");
    Play(2);
  }
  // The loss is far beyond any life the hero has here, so a single call is enough.
  void Die() {
    Fighter().ChangeHealth(-1e6f);
    WaitForState("DefeatedByTowerState", 10);
  }
  void ClearFloor() {
    // The condition is checked again and again while the game plays, so monsters that appear later
    // are killed as well. It only holds once the victory state is reached.
    PlayUntil("victory", 20, [] {
      for (auto* monster : engine::World::Current().All<creatures::BaseMonster>())
        if (monster->Owner().Active() && monster->IsAlive()) monster->ChangeHealth(-1e6f);
      return app::App::FSM().StateName() == "TowerVictoryState";
    });
    Tap("Header/Soft");
    EXPECT_EQ(app::App::FSM().StateName(), "TowerVictoryState") << "nothing can be opened before the result";
    WaitFor("VictoryWindow/Content/Buttons/Next");
    Play(2);
  }
};

struct TowerWithDrow : HeroJourney {
  TowerWithDrow() : HeroJourney({.tower = 1, .hero = config::PlayerClass::Drow, .level = 30}) {}
};

}  // namespace

// Otherwise, players could begin the same floor again and again, and quit before its last monster dies.
TEST_F(Tower, MonstersOnlyPayOnceTheFloorIsCleared) {
  EnterTower();
  Climb();
  // The first kill is announced as rewarded, yet experience must stay the same until the rest of
  // the floor is cleared. Comparing with this value twice shows both halves of the rule.
  const int experience = Hero().Experience();
  int kills = 0;
  const auto connection = app::App::Game().onKillRewarded.Connect([&kills] { ++kills; });
  creatures::MonstersIn(*Fighter().CurrentRoom()).All().front()->ChangeHealth(-1e6f);
  PlayUntil("first kill", 5, [&kills] { return kills > 0; });
  EXPECT_EQ(Hero().Experience(), experience);
  ClearFloor();
  EXPECT_GT(Hero().Experience(), experience);
}

TEST_F(Tower, TowerIsClimbedFloorByFloor) {
  int counted = 0;  // for quests and achievements
  // The comparison adds 1 for a cleared floor and 0 for any other deed. Two floors are cleared
  // below, so the sum must be 2.
  const auto connection =
      Hero().onDeed.Connect([&](model::Deed deed, int) { counted += deed == model::Deed::ClearTowerFloor; });
  EnterTower();
  TakeScreenshots("tower");
  Tap("View/Things/Floor");
  WaitFor("FloorRewardsWindow/Content/Ok");
  Play(0.3);
  TakeScreenshots("tower-floor");
  Tap("FloorRewardsWindow/Content/Ok");
  Play(0.3);

  Climb();
  EXPECT_EQ(Floor()->towerFloor, 12);
  TakeScreenshots("tower-fight");
  ClearFloor();
  TakeScreenshots("tower-victory");
  Tap("VictoryWindow/Content/Buttons/Next");
  WaitForState("GameState");
  EXPECT_EQ(Floor()->towerFloor, 13);
  Play(2);
  ClearFloor();
  Tap("VictoryWindow/Content/Buttons/Back");
  WaitForState("TowerState");
  EXPECT_EQ(ClearedFloors(), 13);
  EXPECT_EQ(counted, 2);
  EXPECT_EQ(app::App::Game().nextLocation, nullptr) << "the next battle is in the dungeon";
}

TEST_F(Tower, ResettingTheTowerCostsAToken) {
  EnterTower();
  const int tokens = Progress().TowerTokens();
  // Without a token there would be nothing to reset with, so the test stops here.
  ASSERT_GT(tokens, 0);
  Tap("TowerScreen/Content/Buttons/Reset");
  Play(0.3);
  TakeScreenshots("tower-start");
  EXPECT_EQ(ClearedFloors(), 0);
  EXPECT_EQ(FloorShownAsNext(), 1);
  EXPECT_EQ(Progress().TowerTokens(), tokens - 1);
  const auto canPress = [](const char* button) {
    return engine::FindShown(std::string("TowerScreen/Content/Buttons/") + button)
        ->Need<engine::Button>()
        .CanBePressed();
  };
  // After the reset no floor of this climb is cleared, so there is nothing to reset, but floor 1
  // was cleared before and can be skipped.
  EXPECT_FALSE(canPress("Reset"));
  EXPECT_TRUE(canPress("Blitz"));
  while (Progress().TowerTokens() > 0) Hero().Spend(*Items().GetToken(config::TokenTypesEnum::Tower, 1), 1, "test");
  // Progress has to be above zero again. Otherwise the reset button would be blocked for that
  // reason, and not for the lack of tokens.
  SetClearedFloors(12);
  Play(0.3);
  EXPECT_EQ(FloorShownAsNext(), 13);
  EXPECT_FALSE(canPress("Reset")) << "there are no tokens left";
  EXPECT_FALSE(canPress("Blitz")) << "the next floor has never been cleared";
  SetDate(Hero().Context().clock.Time() + std::chrono::days(1));
  Play(0.3);
  EXPECT_TRUE(canPress("Reset")) << "a new day brings more tokens";

  // With as many cleared floors as the table has, no next floor is left to start or to skip.
  SetClearedFloors(static_cast<int>(Hero().Context().tables.towerFloors.Count()));
  Play(0.3);
  TakeScreenshots("tower-top");
  for (const char* button : {"Start", "Blitz"}) EXPECT_FALSE(canPress(button)) << button;
}

TEST_F(Tower, ClearedFloorsCanBeSkippedForAVideo) {
  EnterTower();
  Tap("TowerScreen/Content/Buttons/Blitz");
  WaitFor("VictoryWindow/Content/Buttons/Back");
  Play(2);
  TakeScreenshots("tower-skipped");
  // Remembered after the skipped floor has paid, so that the refused second attempt can be shown
  // to pay nothing.
  const int gold = Hero().Gold();
  EXPECT_GT(gold, 0);
  Tap("VictoryWindow/Content/Buttons/Back");
  WaitForState("TowerState");
  EXPECT_EQ(ClearedFloors(), 12);
  WaitFor("TowerScreen/Content/Buttons/Blitz");

  SetDate(engine::DateTime::UtcNow() + std::chrono::hours(1));  // the next video is only available after a while
  Tap("TowerScreen/Content/Buttons/Blitz");
  Play(0.3);
  TakeScreenshots("tower-unskippable");
  EXPECT_EQ(app::App::FSM().StateName(), "TowerState") << "the next floor has never been cleared";
  EXPECT_EQ(Hero().Gold(), gold);
}

TEST_F(Tower, DefeatedHeroCanRetryOrLeaveTheTower) {
  EnterTower();
  Climb();
  Die();
  WaitFor("DefeatWindow/Content/Buttons/Next");
  TakeScreenshots("tower-defeat");
  Tap("DefeatWindow/Content/Buttons/Next");
  WaitForState("GameState");
  EXPECT_EQ(Floor()->towerFloor, 12);
  Play(2);
  Die();
  WaitFor("DefeatWindow/Content/Buttons/Back");
  Tap("DefeatWindow/Content/Buttons/Back");
  WaitForState("TowerState");
  // A defeat doesn't count as progress: the retry was on floor 12 again, and eleven floors are
  // still cleared.
  EXPECT_EQ(ClearedFloors(), 11);
  WaitFor("ScreenFrame/Corner");
  Tap("ScreenFrame/Corner");
  WaitForState("MenuState");
  WaitFor("HallScreen/Battle");
  Tap("HallScreen/Battle");
  WaitForState("GameState");
  EXPECT_EQ(Floor(), nullptr);
}

// Root Shot has a single target. That is the enemy who is about to strike.
TEST_F(TowerWithDrow, AdviceHelpsAgainstSeveralEnemies) {
  Hero().UnequipAllSkills();
  const auto slam = std::make_shared<combat::Skill>();
  slam->isHeavyBlow = true;
  slam->parts = {{.payloads = {{.area = std::make_shared<combat::CircularArea>(3.0f)}}}};
  PlayUntil("monsters", 5, [] { return !creatures::MonstersIn(*Fighter().CurrentRoom()).All().empty(); });
  creatures::BaseMonster& troll = *creatures::MonstersIn(*Fighter().CurrentRoom()).All().front();
  combat::AttackExecution execution(slam, &troll);
  // Ten times the maximum life kills with one blow. The advice still speaks of 100%, not of 1000%.
  execution.strikes.front().damage = 10 * Fighter().Stats().MaximumLife();
  Fighter().TakeDamage(execution.strikes.front(), &troll, {});
  EXPECT_EQ(ui::AdviceAfterDefeat().text, "One heavy blow took 100% of your life. Root Shot would have helped.");
}
