/*
 * Checks when buttons behind a tutorial gate can be pressed, and which reason they give if they
 * can't. The fixture puts a saved game and the gates into the app's services, then builds a button
 * with a group and a lock on one object. The tests open the gate, disable the group or raise the
 * hero's experience, and read the button or the lock right afterwards, without passing any frames.
 */
#include "game/ui/windows/GateLock.h"

#include "engine/data/Localisation.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/EventSender.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestInterface.h"

namespace {

// A button that the tutorial unlocks at level 25.
struct GateLockTest : testing::Test, TestInterface {
  GateLockTest() {
    savedGame.Account().AddHero("dwarf_male", "Tester", {});
    savedGame.Account().SelectHero("dwarf_male");
    gates.Set(app::Feature::Maze, false);
    gates.SetLevel(app::Feature::Maze, 25);
    maze.SetActive(false);  // until its lock knows the gate
    Set(maze.Add<ui::GateLock>(), "gate", "Maze");
    maze.SetActive(true);
  }
  // Runs before the members are destroyed, so the saved game goes while the context and the folder
  // it was made with still exist.
  ~GateLockTest() override { app::App::Services().Clear(); }

  // The context and the folder have to be declared before the saved game, whose initializer uses
  // both.
  TestContext context{GameTables()};
  TempFolder folder;
  model::SavedGame& savedGame = app::App::Services().Make<model::SavedGame>(
      GameTables(), context, context.random, context.analytics, engine::Files(folder.path));
  app::Gates& gates = app::App::Services().Make<app::Gates>();
  engine::Object& maze = canvas->Owner().AddChild("Maze");
  engine::Button& button = maze.Add<engine::Button>();
  engine::Group& group = maze.Add<engine::Group>();
};

}  // namespace

TEST_F(GateLockTest, ButtonNeedsBothAnOpenGateAndAnEnabledGroup) {
  EXPECT_FALSE(button.CanBePressed());
  // The new hero is below level 25, but this lock asks for the gate alone.
  gates.Set(app::Feature::Maze, true);
  EXPECT_TRUE(button.CanBePressed());
  group.SetInteractable(false);
  EXPECT_FALSE(button.CanBePressed());
}

// A second hero is still too young for some of the places that the player already knows.
TEST_F(GateLockTest, ButtonToTheMazeNeedsTheLessonAndItsLevel) {
  auto& toMaze = canvas->Owner().AddChild("ToMaze");
  toMaze.SetActive(false);  // until it knows the event
  Set(toMaze.Add<ui::EventSender>(), "event", "ShowMaze");
  toMaze.SetActive(true);
  const auto& button = toMaze.Add<engine::Button>();
  gates.Set(app::Feature::Maze, true);
  EXPECT_FALSE(button.CanBePressed());
  // Takes the table's entry for level 25 itself, so reaching the exact threshold has to be enough.
  savedGame.Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(25)));
  EXPECT_TRUE(button.CanBePressed());
  gates.Set(app::Feature::Maze, false);
  EXPECT_FALSE(button.CanBePressed());
}

TEST_F(GateLockTest, NamesTheLevelOnlyUntilTheHeroHasReachedIt) {
  const auto& lock = maze.Need<ui::GateLock>();
  constexpr const char* withoutLevel = "refusal_later";
  EXPECT_EQ(lock.DisabledReason(), "From level 25");
  // The lock isn't told about the new language: it has to look up the format and fill in the 25
  // whenever it is asked.
  engine::SetLanguage({{"uilabel_menuview_fromlevelformat", "С уровня {0}"}});
  EXPECT_EQ(lock.DisabledReason(), "С уровня 25");
  savedGame.Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(25)));
  EXPECT_EQ(lock.DisabledReason(), withoutLevel);
}
