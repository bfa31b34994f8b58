/*
 * Checks that SmoothView blends what is drawn between the last two world frames, where progress 0
 * is the earlier one and 1 the latest. Place moves the hero and the camera together, a world frame
 * makes that a step, and Show builds a draw list for a given progress. To get an expected list,
 * the tests put the objects at the blended position themselves and build with progress 1, which
 * shows them where they are now.
 */
#include "engine/render/components/SmoothView.h"

#include "engine/assets/Models.h"
#include "engine/render/components/CameraView.h"
#include "engine/render/components/FloorMarkView.h"
#include "engine/render/components/LampView.h"
#include "engine/render/components/ModelView.h"
#include "engine/render/components/Particles.h"
#include "engine/render/components/PreviewStage.h"
#include "tests/support/TestWorld.h"

using engine::Vector3;

namespace {

struct SmoothViewTest : testing::Test {
  // The hero carries a floor mark, a lamp and a model, so comparing whole draw lists covers these
  // kinds of view along with the camera.
  SmoothViewTest() {
    hero.Add<engine::FloorMarkView>();
    hero.AddChild("Lamp").Add<engine::LampView>();
    hero.AddChild("Barrel").Add<engine::ModelView>().SetModel(engine::Models::Shipped().Get("props/common/barrel"));
    camera.Add<engine::CameraView>();
    Place({}, 0);
  }
  // Moves the hero, and the camera with them.
  void Place(Vector3 position, float yaw) {
    hero.SetPosition(position);
    hero.SetRotation(engine::Rotation::Euler(0, yaw, 0));
    camera.SetPosition(position + Vector3{0, 10, -5});
    camera.Need<engine::CameraView>().focus = position;
  }
  engine::DrawList Show(float progress) {
    engine::DrawList list;
    EXPECT_TRUE(view.Build(list, progress));
    return list;
  }

  TestWorld world;
  engine::Object &hero = world.Add("Hero"), &camera = world.Add("Camera");
  engine::SmoothView view;
};

}  // namespace

TEST_F(SmoothViewTest, EverythingMovesEvenlyBetweenWorldFrames) {
  world.Frame(1.0 / 60);
  Show(0.5f);
  Place({1, 0, 0.5f}, 0);
  world.Frame(1.0 / 60);
  // Both lists must be built before the hero is placed again, as that changes what the view would
  // show.
  const engine::DrawList start = Show(0), quarter = Show(0.25f);

  Place({0, 0, 0}, 0);
  EXPECT_EQ(start, Show(1));
  // A quarter of the step {1, 0, 0.5}. These fractions are exact in binary, which helps as the
  // lists are compared for equality.
  Place({0.25f, 0, 0.125f}, 0);
  EXPECT_EQ(quarter, Show(1));
}

TEST_F(SmoothViewTest, EverythingMovesEvenlyIfTheWorldHadTwoFramesAtOnce) {
  world.Frame(1.0 / 60);
  Show(0.5f);
  Place({0.4f, 0, 0}, 0);
  world.Frame(1.0 / 60);
  Place({0.8f, 0, 0}, 0);
  world.Frame(1.0 / 60);
  // Nothing was shown between the two frames. Progress 0 must still mean the first of them, with x
  // = 0.4, and not the state that was last shown, with x = 0.
  const engine::DrawList lastButOne = Show(0);

  Place({0.4f, 0, 0}, 0);
  EXPECT_EQ(lastButOne, Show(1));
}

TEST_F(SmoothViewTest, JumpsAndNewObjectsAreNotBlended) {
  world.Frame(1.0 / 60);
  Show(0.5f);
  Place({30, 0, 0}, 0);
  hero.AddChild("Torch").Add<engine::LampView>();
  world.Frame(1.0 / 60);
  // 30 units in one frame count as a jump, and the torch has no earlier position to blend from.
  // Halfway therefore looks the same as the end.
  EXPECT_EQ(Show(0.5f), Show(1));

  // The hero stays in place but turns half a circle in one frame, which isn't blended for the
  // lamps either.
  Place({30, 0, 0}, 180);
  world.Frame(1.0 / 60);
  EXPECT_EQ(Show(0.5f).lamps, Show(1).lamps);
}

TEST_F(SmoothViewTest, ModelsInTheInterfaceMoveEvenly) {
  auto& stage = world.Add("Stage").Add<engine::PreviewStage>();
  engine::Object& lamp = stage.Owner().AddChild("Lamp");
  lamp.Add<engine::LampView>();
  world.Frame(1.0 / 60);
  stage.Build(0.5f);
  lamp.SetPosition({1, 0, 0});
  world.Frame(1.0 / 60);
  // The stage blends its own objects, without the fixture's `view`. A quarter of the way from x =
  // 0 to 1 is 0.25.
  EXPECT_EQ(stage.Build(0.25f).lamps.back().position, Vector3(0.25f, 0, 0));
}

TEST_F(SmoothViewTest, ParticlesAreNotConfusedWhenSomeOfThemExpire) {
  hero.SetActive(false);
  auto& sparks = hero.Add<engine::Particles>();
  // About 10 new particles appear in each frame. Their lifetimes differ widely, so they don't
  // expire in the order in which they were emitted, and a particle's index changes between frames.
  sparks.rate = 600;
  sparks.life = {0.02f, 0.2f};
  sparks.area = {1, 0, 1};
  sparks.speed = {3, 3};  // straight up
  hero.SetActive(true);
  for (int i = 0; i < 30; ++i) {
    world.Frame(1.0 / 60);
    const engine::DrawList between = Show(0.5f), now = Show(1);
    ASSERT_EQ(between.sprites.size(), now.sprites.size());
    for (size_t k = 0; k < now.sprites.size(); ++k) {
      // What remains of the step at its halfway point. Particles start at different x and only
      // rise, so a sideways difference would mean that two different ones had been blended.
      const Vector3 left = now.sprites[k].position - between.sprites[k].position;
      EXPECT_NEAR(left.x, 0, 1e-5f);
      const bool isOldest = k == 0 && i > 0;  // so it was there in the previous frame
      if (isOldest) {
        // A speed of 3 is 0.05 units per frame, of which half, 0.025, is left.
        EXPECT_NEAR(left.y, 3 / 60.0f / 2, 1e-4f);
      }
    }
  }
}
