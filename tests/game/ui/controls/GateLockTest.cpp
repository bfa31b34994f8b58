#include "game/ui/controls/GateLock.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "tests/support/TestInterface.h"

TEST(GateLockTest, ButtonNeedsBothAnOpenGateAndAnEnabledGroup) {
  TestInterface ui;
  auto& gates = app::App::Services().Make<app::Gates>();
  gates.Open(app::Gate::IsCanSharp, false);
  engine::Object& sharp = ui.canvas->Owner().AddChild("Sharp");
  sharp.SetActive(false);
  const engine::Button& button = sharp.Add<engine::Button>();
  engine::Group& group = sharp.Add<engine::Group>();
  ui::GateLock& lock = sharp.Add<ui::GateLock>();
  lock.Class().FindField("gate")->Read(lock, "IsCanSharp");
  sharp.SetActive(true);
  EXPECT_FALSE(button.CanBePressed());
  gates.Open(app::Gate::IsCanSharp, true);
  EXPECT_TRUE(button.CanBePressed());
  group.SetInteractable(false);
  EXPECT_FALSE(button.CanBePressed());
  app::App::Services().Clear();
}
