#include <gmock/gmock.h>

#include "engine/audio/Audio.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"

using namespace std::chrono_literals;

namespace {

constexpr float deadly = -1e6f;

// A run that goes on while the player looks at something else.
struct Behind : Journey {
  explicit Behind(const app::StartOptions& start = {.dungeon = 1}) : Journey(start) {}
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(1.5);
  }

  static app::Game& Game() { return app::App::Game(); }
  static creatures::Player& Fighter() { return *Game().Player(); }
  void GoToBoss() {
    Fighter().OpenPortal();
    PlayUntil("boss", 10, [] {
      Game().Gui()->CloseAll();  // a new level
      return Fighter().IsInBossRoom() && Fighter().TakesOrders();
    });
  }
  static std::string Heard(const std::function<void()>& meanwhile) {
    std::string heard;
    engine::Audio::Current()->OnPlayed = [&heard](const std::string& sound) { heard += sound + " "; };
    meanwhile();
    engine::Audio::Current()->OnPlayed = {};
    return heard;
  }
};

}  // namespace

TEST_F(Behind, OnHisWayTheHeroFallsOnlyWhileSomebodyLooks) {
  Fighter().ChangeHealth(-10);
  const float life = Fighter().Parameters().CurrentLife();
  Tap("Corner/Inventory");
  for (const char* screen : {"Equipment", "Inventory", "Skills", "Hall"}) {
    Tap(std::string("Footer/") + screen);
    const std::string state = State();
    Fighter().ChangeHealth(deadly);
    Play(1);
    EXPECT_EQ(State(), state);
    EXPECT_GE(Fighter().Parameters().CurrentLife(), life);
  }
  WaitFor("MenuView/Battle");
  Tap("MenuView/Battle");
  EXPECT_EQ(State(), "GameState");
  Fighter().ChangeHealth(deadly);
  WaitForState("DeathState", 1);
}

TEST_F(Behind, ABossIsFoughtToTheEnd) {
  GoToBoss();
  Tap("Corner/Leave");
  WaitForState("MenuState", 1);
  Fighter().ChangeHealth(deadly);
  WaitForState("DefeatedByBossState", 1);
  Play(4);
  TakePicture("defeat-behind");
}

TEST_F(Behind, TheFightWaitsUntilANewLevelHasBeenRead) {
  Hero().AddExperience(1000);
  const double then = engine::Time::Now();
  WaitFor("LevelUpView/Content/Confirm");
  Play(2);
  EXPECT_NEAR(engine::Time::Now(), then, 0.1);
  Press(engine::Key::Enter);
  Play(1);
  EXPECT_GT(engine::Time::Now(), then + 0.9);
}

namespace {

struct BehindSound : Behind {
  BehindSound() {
    OwnDungeon().Interactives = {{config::InteractiveType::Obelisk, 1.0f}};
    OwnDungeon().MonsterSignatures.clear();
  }
  std::string HeardAfterTheBag() {
    Tap("Corner/Inventory");
    WaitFor("PlayerInterface/Corner");
    return Heard([this] { Tap("PlayerInterface/Corner"); });
  }
};

}  // namespace

TEST_F(BehindSound, IsThatOfTheRoomAgainAfterALookIntoTheBag) {
  PlayUntil("obelisk", 60, [] { return !Fighter().CurrentRoom()->InteractiveItems().empty(); });
  EXPECT_THAT(HeardAfterTheBag(), testing::StartsWith("mine deep_hall obelisk_hums "));
  GoToBoss();
  EXPECT_THAT(HeardAfterTheBag(), testing::StartsWith("mine king_wakes "));

  Fighter().ChangeHealth(deadly);
  WaitForState("DefeatedByBossState", 1);
  const auto rise = [] { app::App::FSM().Event(app::events::DefeatResurrect); };
  EXPECT_THAT(Heard(rise), testing::Not(testing::HasSubstr("deep_hall"))) << "the boss keeps his theme";
  EXPECT_EQ(Heard([] { app::App::FSM().Event(app::events::ConnectionLost); }), "by_the_fire ");
}

namespace {

struct BehindAway : Behind {
  BehindAway() : Behind({}) {}
  void SetUp() override {
    EnterLocation();
    Play(1.5);
  }
};

}  // namespace

TEST_F(BehindAway, TheReportOfTheTimeAwayWaitsForTheEndOfABossFight) {
  Hero().AddExperience(3000);
  GoToBoss();
  engine::Application::Pause(true);
  SetDate(engine::DateTime::UtcNow() + 8h);
  Play(1);
  engine::Application::Pause(false);
  Play(1);
  Game().Gui()->CloseAll();
  EXPECT_EQ(State(), "GameState") << "nobody calls him away";
  WaitFor("Corner/Leave");
  Tap("Corner/Leave");
  Play(2);
  EXPECT_EQ(TopWindow(), &Game().Gui()->Screen<ui::MenuView>());
  Game().Level()->Boss()->ChangeHealth(deadly);
  WaitFor("VictoryInterface/Content/Buttons/Map");
  Tap("VictoryInterface/Content/Buttons/Map");
  WaitFor("OfflineProgressView/Content/Double");
}
