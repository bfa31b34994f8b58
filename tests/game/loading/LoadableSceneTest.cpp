/*
 * Checks the modules that load a scene, using scenes that the test world builds in code. A module
 * is started with LoadModule and completes in a later frame. The typed variant also looks for a
 * root object by name and for exactly one component of its type on it, and hands that over before
 * it reports completion. The name of a scene decides what is in it, so a test chooses a kind of
 * damage by choosing a name.
 */
#include "game/loading/LoadableScene.h"

#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using engine::Scene;
using loading::LoadableScene;
using loading::LoadableSceneOf;

namespace {

constexpr float weight = 1;  // in the progress of a loading queue

struct Hall : engine::Component {};

struct LoadableSceneTest : testing::Test {
  void SetUp() override {
    world.HasScene = [](const std::string& name) { return name != "Nowhere"; };
    world.BuildScene = [](const std::string& name, Scene& scene) {
      if (name == "Broken") throw std::runtime_error("line 7");
      // Apart from "Broken" and "Empty", each scene starts with a valid hall, which the lines
      // below may then spoil.
      if (name != "Empty") scene.AddObject("Hall").Add<Hall>();
      if (name == "Double") scene.AddObject("Hall");
      if (name == "Crowded") scene.Find("Hall")->Add<Hall>();
      // The component moves away with the renamed object, and an empty object takes over the name.
      // The scene still has a Hall component, but not where the module looks for it.
      if (name == "Bare") scene.Find("Hall")->SetName("Wall"), scene.AddObject("Hall");
    };
  }
  // Returns an empty string if the module hasn't failed after two frames.
  std::string FailureOf(const std::string& scene) {
    const auto module = std::make_shared<LoadableSceneOf<Hall>>(scene, "Hall", weight);
    std::string reason;
    const auto connection = module->OnLoadingFailed.Connect([&](const std::string& error) { reason = error; });
    module->LoadModule();
    world.Frames(2);
    return reason;
  }
  TestWorld world;
};

}  // namespace

TEST_F(LoadableSceneTest, ModuleCompletesOnlyWithItsOwnScene) {
  const auto first = std::make_shared<LoadableScene>("Hall", weight);
  const auto second = std::make_shared<LoadableScene>("Hall", weight);
  int complete = 0;
  first->Listen(first->OnLoadingComplete, [&] { ++complete; });
  first->LoadModule();
  world.Frames();
  EXPECT_EQ(complete, 1);
  second->LoadModule();
  world.Frames();
  // The second scene has the same name, but its arrival must not complete the first module again.
  EXPECT_EQ(complete, 1);
  EXPECT_TRUE(first->IsLoaded() && second->IsLoaded());
  EXPECT_THROW(first->LoadModule(), std::logic_error);
  // An unknown scene throws at once instead of reporting a failure later.
  EXPECT_THROW(std::make_shared<LoadableScene>("Nowhere", weight)->LoadModule(), std::invalid_argument);

  first->Unload();
  world.Frames();
  // Both modules had loaded a hall, so the one of the second must remain.
  EXPECT_EQ(world.All<Hall>().size(), 1u);
}

TEST_F(LoadableSceneTest, ObjectIsHandedOverBeforeCompletion) {
  const auto module = std::make_shared<LoadableSceneOf<Hall>>("Hall", "Hall", weight);
  std::string order;
  module->Listen(module->OnLoadingComplete, [&] { order += "complete "; });
  // Connected after the completion listener but called before it, so the order doesn't depend on
  // who connects first.
  module->WhenFound([&](Hall& hall) { order += hall.Owner().Name() + " "; });
  module->LoadModule();
  EXPECT_TRUE(module->IsLoading());
  world.Frames();
  EXPECT_EQ(order, "Hall complete ");
  EXPECT_TRUE(module->IsLoaded() && !module->IsLoading());
}

TEST_F(LoadableSceneTest, FailureContainsTheReason) {
  const struct {
    std::string scene, reason;
  } cases[] = {
      {"Broken", "line 7"},
      {"Empty", "Root object \"Hall\" not found in \"Empty\""},
      {"Double", "More than one root object \"Hall\" found in \"Double\""},
      {"Crowded", "More than one component of type \"(anonymous namespace)::Hall\" found in \"Hall\""},
      {"Bare", "No component of type \"(anonymous namespace)::Hall\" found in \"Hall\""},
  };
  for (const auto& [scene, reason] : cases) {
    ExpectLog(reason);
    EXPECT_EQ(FailureOf(scene), reason);
  }
}
