/*
 * Checks that a button under a Lock answers only while its gate is open and its group is
 * interactable, and that it follows changes of both.
 */
#include "game/ui/controls/Lock.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "tests/support/TestInterface.h"

TEST(Lock, AgreesWithWhateverElseSwitchesItsButtonOff) {
  TestInterface ui;
  auto& gates = app::App::Services().Make<app::Gates>();
  gates.Open(app::Gate::IsCanSharp, false);
  engine::Object& sharp = ui.canvas->Owner().AddChild("Sharp");
  // The object stays inactive until the lock's gate has been read, so the lock doesn't start
  // without one.
  sharp.SetActive(false);
  const engine::Button& button = sharp.Add<engine::Button>();
  engine::Group& group = sharp.Add<engine::Group>();
  ui::Lock& lock = sharp.Add<ui::Lock>();
  lock.Class().FindField("gate")->Read(lock, "IsCanSharp");
  sharp.SetActive(true);
  EXPECT_FALSE(button.Answers());
  gates.Open(app::Gate::IsCanSharp, true);
  EXPECT_TRUE(button.Answers());
  group.SetInteractable(false);
  EXPECT_FALSE(button.Answers());
  app::App::Services().Clear();
}
