/*
 * Checks when leaving the game asks for confirmation, what the question says and whether the game
 * really quits. The request comes from the Escape key, from ui::AskToQuit or from closing the
 * window, and the answer from tapping a button or pressing a key. The fixtures share the helpers
 * of QuitDialogBase and differ in where the game starts: in a dungeon run, in a boss fight or in
 * the hero selection. Engine time stands still during a pause, so several tests compare it before
 * and after playing.
 */
#include <gmock/gmock.h>

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/States.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

struct QuitDialogBase : Journey {
  using Journey::Journey;

  // Reads the message without answering it, so the window is still open afterwards. Other notices
  // use the same window, which is why this also returns their text.
  std::string Question() {
    Play(0.1);  // it may replace another message
    WaitFor("MessageWindow/Content/Buttons/Confirm");
    return engine::FindShown("MessageWindow/Content/Description")->Need<engine::Label>().Text();
  }
  // Handed to TakeScreenshots to build the dialog anew. Escape has to close the open one before
  // the next question is asked.
  void AskAgain() {
    Press(engine::Key::Escape);
    Play(0.5);
    ui::AskToQuit(Gui());
    Play(0.5);
  }
};

struct QuitDialog : QuitDialogBase {
  void SetUp() override { WaitForState("GameState", 10); }
  // Opening the portal doesn't move the hero at once, so this plays on until the boss room is
  // reached, and the boss tests can rely on a fight that can be lost.
  void GoToBoss() {
    Play(2);  // the hero is still arriving
    Fighter().BossPortal().Open();
    PlayUntil("boss room", 10, [] { return Fighter().IsInBossRoom(); });
  }
};

TEST_F(QuitDialog, QuittingAsksForConfirmationAndPausesTheFight) {
  ui::AskToQuit(Gui());
  // Taken after the question has opened. Two seconds of play may then advance engine time by no
  // more than 0.01.
  const double start = engine::Time::Now();
  Play(2);
  EXPECT_NEAR(engine::Time::Now(), start, 0.01) << "the fight is paused";
  TakeScreenshots("quit", [this] { AskAgain(); });
  Tap("Buttons/Cancel");
  Play(1);
  EXPECT_GT(engine::Time::Now(), start + 0.9);

  ui::AskToQuit(Gui());
  Press(engine::Key::Escape);
  EXPECT_FALSE(engine::Application::IsQuitting());
  ui::AskToQuit(Gui());
  // Enter is pressed once the button is there, otherwise the key would have nothing to trigger and
  // the check would prove nothing.
  WaitFor("Buttons/Confirm");
  Press(engine::Key::Enter);
  EXPECT_FALSE(engine::Application::IsQuitting()) << "the Enter key must not press the red button";
  Tap("Buttons/Confirm");
  EXPECT_TRUE(engine::Application::IsQuitting());
}

TEST_F(QuitDialog, QuitDialogStaysInFrontOfTheResult) {
  Play(2);  // the hero is still arriving
  Fighter().ChangeHealth(-1e7f);
  // Asks right after the deadly blow, so the result arrives during the next three seconds while
  // the question is open. Cancel must still be within reach, and the result must be on top
  // afterwards.
  Press(engine::Key::Escape);
  Play(3);
  Tap("Buttons/Cancel");
  Play(0.5);
  EXPECT_EQ(TopWindow()->WindowName(), "DeathInterface");
}

TEST_F(QuitDialog, NextSessionDoesntStartPaused) {
  ui::AskToQuit(Gui());
  // Lets a frame pass with the question open, so that the restart comes during the pause and
  // without an answer.
  Frame();
  app::App::FSM().Event(app::Event::RestartGame);  // for example because the hero was played on another computer
  WaitForState("GameState", 10);
  const double start = engine::Time::Now();
  Play(1);
  EXPECT_GT(engine::Time::Now(), start + 0.9);
}

TEST_F(QuitDialog, QuitDialogDoesntOpenBehindTheLoadingScreen) {
  app::App::FSM().ChangeState(app::State::LocationLoading);
  Press(engine::Key::Escape);
  // Makes sure that the key was pressed during loading. If the state had already changed, the
  // missing window below would mean nothing.
  ASSERT_EQ(State(), "LocationLoadingState");
  WaitForState("GameState");
  EXPECT_EQ(TopWindow(), nullptr);
}

TEST_F(QuitDialog, ClosingTheWindowAsksIfAFightIsLost) {
  GoToBoss();
  engine::Application::Close();
  Play(0.1);
  engine::Application::Close();  // a double click
  EXPECT_FALSE(engine::Application::IsQuitting());
  EXPECT_EQ(Question(), "Quit the game? You’ll lose this fight.");
  // Separates insisting from a double click: the second request came 0.1 seconds after the first
  // and was ignored, the third comes more than a second later and quits.
  Play(1);
  engine::Application::Close();
  EXPECT_TRUE(engine::Application::IsQuitting()) << "the player insists";
}

TEST_F(QuitDialog, ClosingTheWindowAsksInEverySituation) {
  GoToBoss();
  const auto expectQuestion = [this](const char* when) {
    engine::Application::Close();
    EXPECT_FALSE(engine::Application::IsQuitting()) << when;
    EXPECT_THAT(Question(), testing::HasSubstr("Quit the game?")) << when;
    Tap("Buttons/Cancel");
    // Gives the window time to close, and keeps the next request from counting as a repetition of
    // this one.
    Play(1);
  };
  Gui().ShowNotice("Something went wrong.");
  expectQuestion("while another message is open");
  EXPECT_EQ(Question(), "Something went wrong.") << "comes back after the answer";
  engine::Application::Pause(true);
  expectQuestion("from the taskbar");
  EXPECT_FALSE(engine::Application::IsPaused()) << "otherwise, the player wouldn't see the question";
}

// The hero may have gained it while the game was in the background.
TEST_F(QuitDialog, NewLevelWaitsUntilThePlayerHasDecidedWhetherToQuit) {
  GoToBoss();
  engine::Application::Pause(true);
  engine::Application::Close();
  Hero().AddExperience(1000);
  // Time for the level window to push itself in front, which it mustn't do before the answer.
  Play(1);
  EXPECT_THAT(Question(), testing::HasSubstr("Quit the game?"));
  Tap("Buttons/Cancel");
  WaitFor("LevelUpWindow/Content/Confirm");
}

// The hero could still get up again and win.
TEST_F(QuitDialog, ClosingTheWindowAfterADefeatAsks) {
  GoToBoss();
  Play(1);
  Fighter().ChangeHealth(-1e7f);
  // The first round asks a second after the defeat. Its WaitFor brings up the defeat window, so
  // the second round asks on top of that.
  for (const char* when : {"before the result is shown", "on the defeat screen"}) {
    Play(1);
    engine::Application::Close();
    EXPECT_FALSE(engine::Application::IsQuitting()) << when;
    EXPECT_EQ(Question(), "Quit the game? You’ll lose this fight.") << when;
    Play(0.5);  // the second time, its button has appeared under the pointer
    Tap("Buttons/Cancel");
    WaitFor("DefeatWindow/Content/Buttons/Next");
  }
}

TEST_F(QuitDialog, ChangingTheHeroDuringABossFightAsks) {
  GoToBoss();
  bool hasLeft = false;
  // The callback stands for the actual change and has to wait for the answer, so it mustn't have
  // run when the question appears.
  ui::ConfirmChangeOfHero([&] { hasLeft = true; });
  EXPECT_FALSE(hasLeft);
  EXPECT_THAT(Question(), testing::HasSubstr("You’ll lose this fight."));
}

TEST_F(QuitDialog, ClosingTheWindowQuitsImmediatelyIfNothingIsLost) {
  // The fixture starts in a dungeon run, which goes on without the player, so a single request is
  // enough and no question comes up.
  engine::Application::Close();
  EXPECT_TRUE(engine::Application::IsQuitting());
}

// Unlike a dungeon run, a boss fight is lost when the player quits.
struct QuitDialogInBossFight : QuitDialogBase {
  QuitDialogInBossFight() : QuitDialogBase({.portal = 1}) {}
};

TEST_F(QuitDialogInBossFight, QuitDialogWarnsThatTheFightIsLost) {
  WaitForState("GameState");
  Press(engine::Key::Escape);
  EXPECT_EQ(Question(), "Quit the game? You’ll lose this fight.");
  TakeScreenshots("quit-fight", [this] { AskAgain(); });
  Tap("Buttons/Cancel");
  // The same key now leads to a different text, because the question depends on the state of the
  // fight at the moment of asking.
  app::App::Game().fight.Win();
  Play(0.4);
  Press(engine::Key::Escape);
  EXPECT_EQ(Question(), "Quit the game? Your hero fights on alone.");
}

struct QuitDialogInHeroSelection : QuitDialogBase {
  // Default options lead to the hero selection, where the question has no second sentence about a
  // hero or a fight.
  QuitDialogInHeroSelection() : QuitDialogBase(app::StartOptions{}) {}
};

TEST_F(QuitDialogInHeroSelection, QuitDialogMentionsNoHeroBeforeOneExists) {
  WaitForState("CharacterSelectionState");
  Play(1);
  Press(engine::Key::Escape);
  EXPECT_EQ(Question(), "Quit the game?");
}

TEST_F(QuitDialogInHeroSelection, PlayerCanQuitWithoutAcceptingTheLegalDocuments) {
  AcceptLegalDocuments(false);
  WaitForState("CharacterSelectionState");
  // Escape has to arrive while this window is open, as it must not block the way out.
  WaitFor("GDPRWindow/Content/Accept");
  Press(engine::Key::Escape);
  EXPECT_EQ(Question(), "Quit the game?");
}
