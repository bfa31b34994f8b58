/*
 * Checks a run that goes on while the player looks at the bag, the hall or another screen: deaths,
 * loot, sounds, popups and the ways back. The base fixture starts in a dungeon and waits in
 * SetUp() until the run is on screen. Derived fixtures pass other start options or edit the custom
 * dungeon in their constructors, which run before SetUp(). Tests switch screens with taps or state
 * machine events, let time pass with Play(), and force deaths with lethalDamage.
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
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"
#include "game/run/Run.h"
#include "game/ui/screens/results/LevelUpWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/Toast.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"

using namespace std::chrono_literals;

namespace {

// Negative, because ChangeHealth() takes a difference. It is large enough for heroes and bosses
// alike.
constexpr float lethalDamage = -1e6f;

// A run that continues while the player looks at another screen.
struct BackgroundRun : Journey {
  // The default argument lets TEST_F create this fixture directly, while derived fixtures choose
  // their own start.
  explicit BackgroundRun(const app::StartOptions& start = {.dungeon = 1}) : Journey(start) {}
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(1.5);
  }

  static app::Game& Game() { return app::App::Game(); }
  // Opens the portal directly instead of playing up to it. Popups are closed before each check,
  // not just once, because one may appear at any time on the way. Being in the room isn't enough:
  // the hero must also accept input before a test goes on.
  void GoToBoss() {
    Fighter().BossPortal().Open();
    PlayUntil("boss", 10, [] {
      Gui().CloseAll();  // there may be a level-up popup
      return Fighter().IsInBossRoom() && Fighter().AcceptsInput();
    });
  }
  // Returns the names of all sounds played during the action, in order, each followed by a space:
  // "mine" and then "deep_hall" give "mine deep_hall ". Calls can't be nested, because the inner
  // one would replace the outer one's callback and then remove it.
  static std::string SoundsDuring(const std::function<void()>& action) {
    std::string sounds;
    engine::Audio::Current()->onPlayed = [&sounds](const std::string& sound) { sounds += sound + " "; };
    action();
    // The callback refers to the local string, so it must be gone before this returns.
    engine::Audio::Current()->onPlayed = {};
    return sounds;
  }
};

}  // namespace

// Otherwise, the bag would be a shield.
TEST_F(BackgroundRun, HeroCanDieWhileAnotherScreenIsOpen) {
  // Gives the hero something to lose. Without scrolls, the zero expected at the end would prove
  // nothing.
  Hero().SetScrolls(3);
  Tap("Corner/Inventory");
  Fighter().ChangeHealth(lethalDamage);
  for (const char* screen : {"Inventory", "Skills", "Hall"}) {
    const std::string state = State();
    Play(10);
    EXPECT_EQ(State(), state) << "the player isn't disturbed";
    // The tap comes after the check, so the first round watches the bag opened above, and the hall
    // only opens with the last tap.
    Tap(std::string("Footer/") + screen);
  }
  WaitFor("HallScreen/Battle");
  // The hero has been dead since the bag was open, but only the return to the battle shows it.
  Tap("HallScreen/Battle");
  EXPECT_EQ(State(), "DeathState");
  WaitFor("DeathWindow/Content/Rise");
  TakeScreenshots("death-behind-the-hall");
  Tap("DeathWindow/Content/Rise");
  EnterLocation();
  EXPECT_TRUE(Fighter().IsAlive());
  EXPECT_EQ(Hero().Scrolls(), 0);
}

// Otherwise, players who begin another fight would never know why their scrolls are gone.
TEST_F(BackgroundRun, PlayersInTheHallLearnOfTheDeath) {
  app::App::FSM().Event(app::Event::ShowHall);
  Play(1);
  Fighter().ChangeHealth(lethalDamage);
  Play(0.5);
  EXPECT_TRUE(Gui().Owner().GetInSubtree<ui::Toast>()->Running());
  TakeScreenshots("death-notice");
}

TEST_F(BackgroundRun, KillsOnlyCountAsPlayedIfThePlayerCanSeeThem) {
  model::Account& account = app::App::SavedGame().Account();
  const auto waitForLoot = [this] {
    // Noted anew in each call. Experience and gold must both rise, so the wait covers a complete
    // reward.
    const int experience = Hero().Experience(), gold = Hero().Gold();
    PlayUntil("loot", 60, [=] { return Hero().Experience() > experience && Hero().Gold() > gold; });
  };
  // What was gained in the player's absence is recorded separately and taken off: 500 points, 200
  // of them while away, count as 300 played. Loot behind the bag raises both numbers, so the
  // difference stays the same.
  const auto playedExperience = [] { return Hero().Experience() - Hero().Record().awayExperience; };
  const int64_t start = playedExperience();
  waitForLoot();
  EXPECT_GT(playedExperience(), start);

  Tap("Corner/Inventory");
  const int64_t played = playedExperience();
  const int actions = account.Write().actions;
  waitForLoot();
  EXPECT_EQ(playedExperience(), played);
  EXPECT_EQ(account.Write().actions, actions) << "kills never count as actions of the player";
  // Shows that the counter does react to deeds. Otherwise, the check above would also pass if it
  // never moved.
  Hero().ReportDeed(model::Deed::Sharpen);
  EXPECT_GT(account.Write().actions, actions);
}

namespace {
struct BackgroundRunAtLevel12 : BackgroundRun {
  BackgroundRunAtLevel12() : BackgroundRun({.dungeon = 15}) {}
};
}  // namespace

// Players who return would be hit by a blow that they haven't seen coming.
TEST_F(BackgroundRunAtLevel12, NoHeavyBlowIsAnnouncedWhileThePlayerIsAway) {
  int announced = 0;
  onFrame = [&announced] {
    for (creatures::BaseMonster* monster : creatures::MonstersIn(*Fighter().CurrentRoom()).All()) {
      const auto* mark = monster->Owner().Get<creatures::DangerMark>();
      // Adds up frames rather than blows, so one mark that fills for 30 frames counts 30 times.
      // That is enough here, as only zero passes. Monsters without a mark are skipped.
      if (mark && mark->IsFilling()) ++announced;
    }
  };
  Tap("Corner/Inventory");
  Play(200);  // enough for several heavy monsters
  EXPECT_EQ(announced, 0);
}

// From equipment, inventory and skills back to the run, from other places back to the hall.
TEST_F(BackgroundRun, BackKeyReturnsToTheRunOrTheHall) {
  // Goes through the bag to the hall before raising the event, so all screens are opened from the
  // same place and only the event decides where Escape leads.
  const auto expectBack = [this](app::Event event, const char* state) {
    SCOPED_TRACE(engine::NameOf(event));
    WaitFor("Corner/Inventory");
    Tap("Corner/Inventory");
    Tap("Footer/Hall");
    app::App::FSM().Event(event);
    Play(1);
    Press(engine::Key::Escape);
    EXPECT_EQ(State(), state);
    // The next call looks for the corner button of the run, so the run must be on screen again.
    if (State() != "GameState") app::App::FSM().Event(app::Event::GoIntoBattle);
  };
  expectBack(app::Event::ShowSkills, "GameState");
  expectBack(app::Event::ShowCraft, "MenuState");
  expectBack(app::Event::ShowShop, "MenuState");
}

// In fights with a result, the back key asks whether to quit the game.
TEST_F(BackgroundRun, BossTowerAndArenaFightsCantBeLeft) {
  const auto expectNoWayOut = [this](const char* fight) {
    SCOPED_TRACE(fight);
    for (const char* button : {"Corner/Inventory", "Corner/Leave"})
      EXPECT_FALSE(engine::FindShown(button)->Need<engine::Button>().CanBePressed()) << button;
    // This key must have no effect either. If it opened another screen, Escape would leave that
    // screen instead of asking the question awaited below.
    Press(engine::Key::I);
    Press(engine::Key::Escape);
    WaitFor("MessageWindow/Content/Buttons/Cancel");
    Tap("MessageWindow/Content/Buttons/Cancel");
    Play(0.5);
    EXPECT_EQ(State(), "GameState");
  };
  GoToBoss();
  TakeScreenshots("boss-no-way-out");
  expectNoWayOut("boss");
  // The boss is reached from the dungeon already running. These fights need start options of their
  // own, hence a restart for each.
  const std::pair<const char*, app::StartOptions> fights[] = {{"tower", {.tower = 1, .level = 30}},
                                                              {"maze", {.maze = 1, .level = 30}},
                                                              {"portals", {.portal = 1, .level = 30}},
                                                              {"arena", {.arena = 1, .level = 30}}};
  for (const auto& [fight, start] : fights) {
    Restart(start);
    WaitForState("GameState");
    Play(1.5);
    expectNoWayOut(fight);
  }
}

TEST_F(BackgroundRun, LevelUpPopupPausesTheFight) {
  const double start = engine::Time::Now();
  const std::string sounds = SoundsDuring([this] {
    Hero().AddExperience(1000);
    WaitFor("LevelUpWindow/Content/Confirm");
    Play(2);
  });
  EXPECT_NE(sounds.find("level_up"), std::string::npos);
  // The first and the last occurrence are the same only if there is exactly one.
  EXPECT_EQ(sounds.find("level_up"), sounds.rfind("level_up")) << "the fanfare is only played once";
  // Play(2) ran with the popup open, yet game time has to stand still. After Enter, one second of
  // play must move it by about one second again.
  EXPECT_NEAR(engine::Time::Now(), start, 0.1);
  Press(engine::Key::Enter);
  Play(1);
  EXPECT_GT(engine::Time::Now(), start + 0.9);
}

namespace {

// There is nothing to find here. Otherwise, the chime for gear could also come from the run: it sounds whenever the
// hero finds some.
struct BackgroundRunInEmptyDungeon : BackgroundRun {
  BackgroundRunInEmptyDungeon() {
    CustomDungeon().interactives.clear();
    CustomDungeon().monsterSignatures.clear();
  }
};

}  // namespace

TEST_F(BackgroundRunInEmptyDungeon, GearFromTheWheelIsNotHeardBeforeItIsSeen) {
  app::App::FSM().Event(app::Event::ShowHall);
  app::App::FSM().Event(app::Event::ShowWheel);
  constexpr const char* firstSpin = "WheelScreen/Content/Buttons/Free";  // always wins a weapon
  WaitFor(firstSpin);
  const std::string sounds = SoundsDuring([this] {
    Tap(firstSpin);
    Play(1);
  });
  // Two recordings separate early from late sounds: the first covers the tap and one second of the
  // spin, the second the wait for the reward window. A chime that gives the prize away falls into
  // the first and fails the test.
  constexpr const char *newItem = "notice", *reward = "gem_better";
  EXPECT_THAT(sounds, testing::Not(testing::HasSubstr(newItem)));
  EXPECT_THAT(SoundsDuring([this] { WaitFor("RewardWindow/Content/Agree"); }), testing::HasSubstr(reward));
}

namespace {

struct BackgroundRunSound : BackgroundRun {
  BackgroundRunSound() {
    // Obelisks are the only things to use, and the monster signatures are gone, so the sounds of a
    // room can be predicted by name and order.
    CustomDungeon().interactives = {{config::InteractiveType::Obelisk, 1.0f}};
    CustomDungeon().monsterSignatures.clear();
  }
  std::string SoundsAfterClosingTheBag() {
    Tap("Corner/Inventory");
    WaitFor("ScreenFrame/Corner");
    // Only the closing tap is recorded, not the sounds of opening the bag.
    return SoundsDuring([this] { Tap("ScreenFrame/Corner"); });
  }
};

}  // namespace

TEST_F(BackgroundRunSound, RoomSoundsResumeAfterClosingTheBag) {
  PlayUntil("obelisk", 60, [] { return !Fighter().CurrentRoom()->InteractiveItems().empty(); });
  EXPECT_THAT(SoundsAfterClosingTheBag(), testing::StartsWith("mine deep_hall obelisk_hums "));
}

TEST_F(BackgroundRunSound, HallStaysSilentWhenTheHeroFindsSomethingToUse) {
  app::App::FSM().Event(app::Event::ShowHall);
  // The first room may already hold an obelisk that was found before the recording. Waiting for a
  // different room makes sure that the discovery happens while the hall is open.
  const world::Room* room = Fighter().CurrentRoom();
  const std::string sounds = SoundsDuring([&] {
    PlayUntil("obelisk", 60,
              [&] { return Fighter().CurrentRoom() != room && !Fighter().CurrentRoom()->InteractiveItems().empty(); });
  });
  EXPECT_THAT(sounds, testing::Not(testing::HasSubstr("notice")));
}

TEST_F(BackgroundRunSound, BossThemePlaysUntilTheConnectionIsLost) {
  GoToBoss();
  Fighter().ChangeHealth(lethalDamage);
  WaitForState("DefeatedByBossState", 1);
  const auto resurrect = [] { app::App::FSM().Event(app::Event::Resurrect); };
  // "deep_hall" is among the sounds that start when the player returns to an ordinary room, so
  // hearing it here would mean that the boss theme had been replaced.
  EXPECT_THAT(SoundsDuring(resurrect), testing::Not(testing::HasSubstr("deep_hall"))) << "the boss theme continues";
  // Compares the whole recording, including the space that SoundsDuring() adds, so no other sound
  // may be played.
  EXPECT_EQ(SoundsDuring([] { app::App::FSM().Event(app::Event::StopGame); }), "by_the_fire ") << "as in the hall";
}

namespace {

// After a start with --dungeon, the hall would show no offline report.
struct BackgroundRunNormalStart : BackgroundRun {
  BackgroundRunNormalStart() : BackgroundRun({}) {}
  // Replaces the wait for GameState in the base fixture, because without a dungeon in the options
  // the location has to be entered first.
  void SetUp() override {
    EnterLocation();
    Play(1.5);
  }
};

}  // namespace

TEST_F(BackgroundRunNormalStart, OfflineReportWaitsForTheEndOfABossFight) {
  GoToBoss();
  // The absence must begin during the fight itself, not merely in the boss's room.
  PlayUntil("fight", 10, [] { return Fighter().IsInFight(); });
  engine::Application::Pause(true);
  SetDate(engine::DateTime::UtcNow() + 8h);
  Play(1);
  engine::Application::Pause(false);
  Play(1);
  Gui().CloseAll();
  EXPECT_EQ(State(), "GameState") << "the report doesn't interrupt the fight";
  // Ends the fight, after which the delayed report may appear as soon as the player has left the
  // victory window.
  app::Session<run::Run>().Boss()->ChangeHealth(lethalDamage);
  WaitFor("VictoryWindow/Content/Buttons/Back");
  Tap("VictoryWindow/Content/Buttons/Back");
  WaitFor("OfflineProgressWindow/Content/Double");
}
