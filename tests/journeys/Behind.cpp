/*
 * Plays a dungeon run, turns away from it to the bag, the menu or another window, and checks what
 * goes on behind: whether the hero can fall, whether the clock runs, which sounds start and where
 * the back key leads. The shared fixture begins in dungeon 1 and lets the run settle; tests then
 * tap interface paths, press keys or send events to the state machine, and play on before they
 * look at the result. Two derived fixtures alter that start, one by changing the dungeon in its
 * constructor, the other by entering a location itself.
 */
#include <gmock/gmock.h>

#include "engine/audio/Audio.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"

using namespace std::chrono_literals;

namespace {

// ChangeHealth takes a difference, not a new value, so a hit is negative. This one is meant to
// outweigh the whole life of a hero or a boss.
constexpr float deadly = -1e6f;

// A run that continues while the player looks at another screen.
struct Behind : Journey {
  explicit Behind(const app::StartOptions& start = {.dungeon = 1}) : Journey(start) {}
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(1.5);
  }

  static app::Game& Game() { return app::App::Game(); }
  static creatures::Player& Fighter() { return *Game().Player(); }
  // Returns once the hero is in the boss room and also takes orders, so callers can act at once.
  // The condition closes windows each time it is checked, so no window that a caller has opened
  // before will survive this.
  void GoToBoss() {
    Fighter().OpenPortal();
    PlayUntil("boss", 10, [] {
      Game().Gui()->CloseAll();  // there may be a level-up popup
      return Fighter().IsInBossRoom() && Fighter().TakesOrders();
    });
  }
  // Each sound name is followed by a space, so two sounds give "a b ". The callback refers to a
  // local string and must be removed before returning. Calls can't be nested, because the inner
  // one would clear the callback of the outer one.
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
    // A deadly hit behind each screen must neither change the state nor lower the life. The state
    // is read just before the hit, so a switch to the death screen would show up as a difference.
    Fighter().ChangeHealth(deadly);
    Play(1);
    EXPECT_EQ(State(), state);
    EXPECT_GE(Fighter().Parameters().CurrentLife(), life);
  }
  WaitFor("MenuView/Battle");
  Tap("MenuView/Battle");
  EXPECT_EQ(State(), "GameState");
  // The same hit in GameState does kill, which proves that the hits above failed because of the
  // screens.
  Fighter().ChangeHealth(deadly);
  WaitForState("DeathState", 1);
}

TEST_F(Behind, ALookAtAScreenCostsTheHeroNoLife) {
  Fighter().ChangeHealth(-10);
  for (const bool isInLesson : {false, true}) {
    SCOPED_TRACE(isInLesson);
    // The first pass opens the gate and the second, as in a lesson, closes it.
    app::App::Service<app::Gates>().Open(app::Gate::IsCanDeath, !isInLesson);
    WaitFor("Corner/Inventory");
    const float life = Fighter().Parameters().CurrentLife();
    Tap("Corner/Inventory");
    WaitFor("PlayerInterface/Corner");
    // Outside a lesson, the hit leaves exactly 1 life: at 90, the change is 1 - 90 = -89. A lesson
    // gets the deadly hit instead.
    Fighter().ChangeHealth(isInLesson ? deadly : 1 - Fighter().Parameters().CurrentLife());
    Tap("PlayerInterface/Corner");
    EXPECT_EQ(State(), "GameState");
    // With a maximum of 100 and 90 life before the look, anything from 80 upwards passes.
    EXPECT_GE(Fighter().Parameters().CurrentLife(), life - 0.1f * Fighter().Parameters().MaximumLife())
        << "except for a hit right after the return";
  }
}

TEST_F(Behind, TheBackKeyGoesBackToTheRunFromTheBagAndToTheHallFromItsPlaces) {
  const auto expectBack = [this](const char* shown, const char* state) {
    SCOPED_TRACE(shown);
    WaitFor("Corner/Inventory");
    Tap("Corner/Inventory");
    Tap("Footer/Hall");
    app::App::FSM().Event(shown);
    Play(1);
    Press(engine::Key::Escape);
    EXPECT_EQ(State(), state);
    // The next call starts by waiting for the bag button of the run, so a call that ended in the
    // menu has to return to the fight first.
    if (State() != "GameState") app::App::FSM().Event(app::events::GoIntoBattle);
  };
  expectBack(app::events::ShowSkills, "GameState");
  expectBack(app::events::ShowCraft, "MenuState");
  expectBack(app::events::ShowShop, "MenuState");
}

// In fights with a result, the back key asks whether to quit the game.
TEST_F(Behind, NobodyTurnsAwayFromAFightThatHasAResult) {
  const auto expectNoWayOut = [this](const char* place) {
    SCOPED_TRACE(place);
    for (const char* button : {"Corner/Inventory", "Corner/Leave"})
      EXPECT_FALSE(engine::FindShown(button)->Need<engine::Button>().Answers()) << button;
    // The bag must stay closed here. If this key opened it, Escape would lead back to the run
    // instead of asking, and the wait for the Cancel button would fail.
    Press(engine::Key::I);
    Press(engine::Key::Escape);
    WaitFor("MessageWindowView/Content/Buttons/Cancel");
    Tap("MessageWindowView/Content/Buttons/Cancel");
    Play(0.5);
    EXPECT_EQ(State(), "GameState");
  };
  GoToBoss();
  TakePicture("boss-no-way-out");
  expectNoWayOut("boss");
  const std::pair<const char*, app::StartOptions> places[] = {{"tower", {.tower = 1, .level = 30}},
                                                              {"maze", {.maze = 1, .level = 30}},
                                                              {"portals", {.portal = 1, .level = 30}},
                                                              {"arena", {.arena = 1, .level = 30}}};
  for (const auto& [place, start] : places) {
    // SetUp only ran for the first start, so its waiting is repeated for each new place.
    StartAgain(start);
    WaitForState("GameState");
    Play(1.5);
    expectNoWayOut(place);
  }
}

TEST_F(Behind, TheFightWaitsUntilANewLevelHasBeenRead) {
  const double then = engine::Time::Now();
  const std::string heard = Heard([this] {
    Hero().AddExperience(1000);
    WaitFor("LevelUpView/Content/Confirm");
    Play(2);
  });
  EXPECT_NE(heard.find("level_up"), std::string::npos);
  // The first and the last occurrence are the same only if there is one. Both would also be equal
  // if the sound were missing, which is why the check above comes first.
  EXPECT_EQ(heard.find("level_up"), heard.rfind("level_up")) << "the fanfare is only played once";
  // The clock has to stand still although Play(2) has passed behind the window. If it showed 5
  // before, it may show 5.1 at most now, and must be past 5.9 after the window is closed and
  // Play(1) has run.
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
  // The bag is opened before the recording starts, so only sounds from the way back are returned.
  std::string HeardAfterTheBag() {
    Tap("Corner/Inventory");
    WaitFor("PlayerInterface/Corner");
    return Heard([this] { Tap("PlayerInterface/Corner"); });
  }
};

}  // namespace

TEST_F(BehindSound, IsThatOfTheRoomAgainAfterALookIntoTheBag) {
  PlayUntil("obelisk", 60, [] { return !Fighter().CurrentRoom()->InteractiveItems().empty(); });
  // Other sounds may follow these three, but their order is fixed. The last space makes sure that
  // the third name ends there.
  EXPECT_THAT(HeardAfterTheBag(), testing::StartsWith("mine deep_hall obelisk_hums "));

  GoToBoss();
  Fighter().ChangeHealth(deadly);
  WaitForState("DefeatedByBossState", 1);
  const auto rise = [] { app::App::FSM().Event(app::events::DefeatResurrect); };
  EXPECT_THAT(Heard(rise), testing::Not(testing::HasSubstr("deep_hall"))) << "the boss theme continues";
  EXPECT_EQ(Heard([] { app::App::FSM().Event(app::events::ConnectionLost); }), "by_the_fire ");
}

namespace {

struct BehindAway : Behind {
  BehindAway() : Behind({}) {}
  // Replaces the waiting of the base class, because with empty options the test has to enter the
  // location itself.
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
  // The date moves while the application is paused, so that on its return eight hours seem to have
  // passed.
  SetDate(engine::DateTime::UtcNow() + 8h);
  Play(1);
  engine::Application::Pause(false);
  Play(1);
  Game().Gui()->CloseAll();
  EXPECT_EQ(State(), "GameState") << "the report doesn't interrupt the fight";
  Game().Level()->Boss()->ChangeHealth(deadly);
  WaitFor("VictoryInterface/Content/Buttons/Back");
  Tap("VictoryInterface/Content/Buttons/Back");
  WaitFor("OfflineProgressView/Content/Double");
}
