/*
 * Checks how lights for a location and for the hero are picked from template files. Make writes
 * empty templates and then builds the assets and templates that EnvironmentLights reads.
 * LoadEnvironments has to come before any light is instantiated, and the static light before the
 * walking one that matches it.
 */
#include "game/run/EnvironmentLights.h"

#include <gtest/gtest.h>

#include <fstream>

#include "game/assets/Templates.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

using run::EnvironmentLight;

namespace {

// A location with lights from template files of these names.
struct EnvironmentLightsTest : testing::Test {
  void Make(const std::vector<std::string>& names) {
    const auto lights = folder.path / "templates/prefabs/levels/light/sewers";
    std::filesystem::create_directories(lights);
    for (const std::string& name : names) std::ofstream(lights / (name + ".xml")) << "<object/>";
    // Comes after the files are written, so that they are there to be found. The templates refer
    // to these assets, and are declared after them to be destroyed first.
    assets = std::make_unique<engine::Assets>(std::vector{folder.path});
    templates = std::make_unique<assets::Templates>(*assets);
  }

  const TempFolder folder;
  TestWorld world;
  // A fixed seed gives the same choices in each run.
  engine::Random random{1};
  std::unique_ptr<engine::Assets> assets;
  std::unique_ptr<assets::Templates> templates;
};

}  // namespace

// A pair is a light for the location and one that follows the hero. They share a number, but 0 replaces a missing one.
TEST_F(EnvironmentLightsTest, LightsAreChosenInMatchingPairs) {
  Make({"static_env_0", "static_env_1", "static_env_2", "walking_env_0", "walking_env_2", "candle"});
  run::EnvironmentLights lights(*templates, random);
  lights.LoadEnvironments(config::Theme::Sewers);
  std::set<std::string> pairs;
  // Thirty draws are plenty for each of the three pairs to turn up; "candle" must never do so.
  for (int i = 0; i < 30; ++i) {
    // The static light is drawn first and determines the number for the walking one.
    const std::string ofLevel = lights.InstantiateEnvironmentLight(EnvironmentLight::Static, world.Add()).Name();
    pairs.insert(ofLevel + " " + lights.InstantiateEnvironmentLight(EnvironmentLight::Walking, world.Add()).Name());
  }
  EXPECT_EQ(pairs, (std::set<std::string>{"static_env_0 walking_env_0", "static_env_1 walking_env_0",
                                          "static_env_2 walking_env_2"}));
}

TEST_F(EnvironmentLightsTest, MissingFirstLightThrows) {
  // Number 0 is what replaces missing lights, so without "walking_env_0" loading fails at once.
  Make({"static_env_0", "walking_env_1"});
  run::EnvironmentLights lights(*templates, random);
  EXPECT_THROW(lights.LoadEnvironments(config::Theme::Sewers), std::runtime_error);
}
