/*
 * Checks that a GateLock and a group can each keep a button from being pressed. The gate opens
 * after the lock has become active, so the lock has to follow the change.
 */
#include "game/ui/controls/GateLock.h"

#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "tests/support/TestInterface.h"

TEST(GateLockTest, ButtonNeedsBothAnOpenGateAndAnEnabledGroup) {
  TestInterface ui;
  auto& gates = app::App::Services().Make<app::Gates>();
  gates.Set(app::Gate::IsMazeOpen, false);
  engine::Object& maze = ui.canvas->Owner().AddChild("Maze");
  maze.SetActive(false);  // until its lock knows the gate
  const engine::Button& button = maze.Add<engine::Button>();
  engine::Group& group = maze.Add<engine::Group>();
  Set(maze.Add<ui::GateLock>(), "gate", "IsMazeOpen");
  maze.SetActive(true);
  EXPECT_FALSE(button.CanBePressed());
  gates.Set(app::Gate::IsMazeOpen, true);
  EXPECT_TRUE(button.CanBePressed());
  // The gate is still open here, so the group alone switches the button off.
  group.SetInteractable(false);
  EXPECT_FALSE(button.CanBePressed());
  app::App::Services().Clear();
}
