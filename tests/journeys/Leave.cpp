#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "tests/journeys/support/Journey.h"

struct Leave : Journey {
  void SetUp() override { WaitForState("GameState", 10); }
  void PressEscape() {
    engine::Input::AddKey(engine::Key::Escape, true);
    engine::Input::AddKey(engine::Key::Escape, false);
    Play(0.2);
  }
};

TEST_F(Leave, AsksFirstAndWaitsForTheAnswer) {
  PressEscape();
  const double asked = engine::Time::Now();
  Play(2);
  EXPECT_NEAR(engine::Time::Now(), asked, 0.01) << "the fight stands still";
  TakePicture("leave");
  Tap("Window/Stay");
  Play(1);
  EXPECT_GT(engine::Time::Now(), asked + 0.9);

  Tap("LeaveButtonHolder/ShowSettings");
  PressEscape();
  EXPECT_FALSE(engine::Application::IsQuitting());
  PressEscape();
  Tap("Window/Leave");
  EXPECT_TRUE(engine::Application::IsQuitting());
}
