/*
 * Plays the real game into a location with the tutorial running, then uses the tutorial panel to
 * jump to another lesson. Each click goes through the engine's input, a paint and a frame of the
 * game, until one of them makes the game leave its state.
 */
#include "engine/render/drawing/Painter.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/devtools/panels/TutorialPanel.h"
#include "game/model/account/SavedGame.h"
#include "game/tutorial/Tutorial.h"
#include "tests/bots/GameDriver.h"

namespace {

// In the middle of the tutorial, clicks the panel's buttons from the bottom up, starting with the last lesson.
struct TutorialPanelTest : testing::Test, GameDriver {
  // The fixed seed keeps the run repeatable.
  TutorialPanelTest() : GameDriver({.offscreen = true, .seed = 1}) {
    EnableTutorial();
    EnterLocation();
  }
  void Paint() {
    painter.Start({1280, 720});
    engine::Interface::Current().Paint(painter);
  }
  void PressAt(engine::Vector2 position) {
    engine::Input::AddPointer(position);
    engine::Input::AddPress(true);
    engine::Input::Advance();
    Paint();
    engine::Input::AddPress(false);
    Frame();
    // The click may have ended the game in this frame, and then there is nothing to paint.
    if (app::App::HasGame()) Paint();
  }
  engine::Painter painter;
};

}  // namespace

TEST_F(TutorialPanelTest, PanelRestartsTheGameAtTheChosenLesson) {
  auto& panel = *engine::World::Current().All<devtools::TutorialPanel>().at(0);
  panel.OnOff();
  Paint();
  // Stops at the first click that leaves "GameState", so just one lesson is chosen. The limit of
  // 700 ends the loop after 63 clicks if no button responds.
  for (float y = 10; y < 700 && State() == "GameState"; y += 11) PressAt({40, y});
  WaitForState("MenuState");
  EXPECT_EQ(app::App::SavedGame().Hero().Level(), 30) << "the panel raises the hero to the level of the lesson";
  EXPECT_EQ(app::App::Service<tutorial::Tutorial>().CurrentStep().id.name, "TutorialEnded");
}
