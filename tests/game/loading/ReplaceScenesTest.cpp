/*
 * Checks that a scene which can't be loaded makes the program quit and keep the reason, while a
 * load that is overtaken by a newer one, as with the first two calls, doesn't count as failed.
 */
#include "game/loading/ReplaceScenes.h"

#include "engine/input/Application.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

TEST(ReplaceScenesTest, ProgramQuitsIfTheOnlySceneCantBeLoaded) {
  TestWorld world;
  world.BuildScene = [](const std::string& name, engine::Scene&) {
    if (name == "Broken") throw std::runtime_error("line 7");
  };
  loading::ReplaceScenes("Broken");
  loading::ReplaceScenes("Hall");  // replaces the first load, which is no failure
  world.Frames(2);
  EXPECT_FALSE(engine::Application::IsQuitting());

  ExpectLog("line 7");
  loading::ReplaceScenes("Broken");
  world.Frames(2);
  EXPECT_TRUE(engine::Application::IsQuitting());
  EXPECT_EQ(engine::Application::Failure(), "line 7");
}
