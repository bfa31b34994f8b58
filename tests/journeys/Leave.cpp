/*
 * Opens the exit screen during a fight and checks that the fight stops meanwhile, which answers
 * quit the application, and what the text says about scrolls. The tests begin once "GameState" is
 * reached, call ShowExitScreen directly, and then answer by tapping or by a key.
 */
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

struct Leave : Journey {
  void SetUp() override { WaitForState("GameState", 10); }
};

TEST_F(Leave, AsksFirstAndWaitsForTheAnswer) {
  app::App::Game().Gui()->ShowExitScreen();
  // Play goes on while engine time stands still: 2 seconds of it may add at most 0.01 to Now.
  // After Cancel, 1 second must add more than 0.9 again.
  const double asked = engine::Time::Now();
  Play(2);
  EXPECT_NEAR(engine::Time::Now(), asked, 0.01) << "the fight stands still";
  TakePicture("leave");
  Tap("Buttons/Cancel");
  Play(1);
  EXPECT_GT(engine::Time::Now(), asked + 0.9);

  app::App::Game().Gui()->ShowExitScreen();
  Press(engine::Key::Escape);
  EXPECT_FALSE(engine::Application::IsQuitting());
  app::App::Game().Gui()->ShowExitScreen();
  WaitFor("Buttons/Confirm");
  // The screen has to survive Enter, because the tap below needs its Confirm button.
  Press(engine::Key::Enter);
  EXPECT_FALSE(engine::Application::IsQuitting()) << "the red button wants to be meant";
  Tap("Buttons/Confirm");
  EXPECT_TRUE(engine::Application::IsQuitting());
}

TEST_F(Leave, SaysThatTheScrollsStay) {
  // Shows the screen again on each call, so that the text is made for the scroll count set just
  // before.
  const auto question = [this] {
    app::App::Game().Gui()->ShowExitScreen();
    Play(0.4);
    return app::App::Game().Gui()->Top()->Owner().Find("Content/Description")->Need<engine::Label>().Text();
  };
  Hero().CurrentScrolls = 0;
  EXPECT_EQ(question().find("scrolls"), std::string::npos);
  Hero().CurrentScrolls = 1;
  EXPECT_NE(question().find("scrolls"), std::string::npos);
  TakePicture("leave-scrolls");
}
