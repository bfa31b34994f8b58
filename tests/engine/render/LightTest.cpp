/*
 * Checks which lamps are chosen for drawing and how the scene's light changes over time.
 * ChooseLamps reduces a draw list to at most maxLamps visible lamps and dims those that are close
 * to being dropped. SceneLightView blends over 30 frames towards the active light that has the
 * highest order and, among equals, was activated last.
 */
#include "engine/render/components/SceneLightView.h"
#include "engine/render/drawing/SceneBlock.h"
#include "tests/support/TestWorld.h"

using engine::Lamp;
using engine::SceneLightView;

namespace {

constexpr size_t most = engine::SceneBlock::maxLamps;

std::vector<Lamp> Chosen(const std::vector<Lamp>& lamps) {
  engine::DrawList list;  // the camera looks along the z axis
  list.lamps = lamps;
  std::vector<Lamp> chosen;
  engine::SceneBlock::ChooseLamps(list, chosen);
  return chosen;
}

Lamp At(float distance) {
  return {.position = {0, 0, distance}, .strength = 2};
}

}  // namespace

TEST(LampsTest, DistantLampsDimBeforeTheyAreDropped) {
  std::vector<Lamp> lamps{At(10)};
  for (size_t i = 1; i < most; ++i) lamps.push_back(At(1));
  for (const Lamp& lamp : Chosen(lamps)) EXPECT_EQ(lamp.strength, 2) << "no lamp has to be dropped";

  constexpr float dimmingDistance = 1.5f;  // lamps dim if they are less than this nearer than a dropped one
  // One lamp too many, at 10.75. The lamp at 10 is 0.75 nearer, half the dimming distance, so its
  // strength falls from 2 to 1.
  lamps.push_back(At(10 + dimmingDistance / 2));
  const std::vector<Lamp> chosen = Chosen(lamps);  // from the nearest to the farthest
  EXPECT_EQ(chosen.size(), most);
  EXPECT_FLOAT_EQ(chosen.back().strength, 1) << "the farthest lamp is halfway to being dropped";
  EXPECT_FLOAT_EQ(chosen.front().strength, 2);
}

TEST(LampsTest, LampsOutsideTheViewDontReplaceVisibleOnes) {
  std::vector<Lamp> lamps{At(20)};
  // These lamps are behind the camera but nearer than the one at 20. Choosing by distance alone
  // would fill every place with them.
  for (size_t i = 0; i < most; ++i) lamps.push_back(At(-10));
  const std::vector<Lamp> chosen = Chosen(lamps);
  ASSERT_EQ(chosen.size(), 1u);
  EXPECT_EQ(chosen.front(), At(20));
}

TEST(SceneLightViewTest, LightBlendsToTheLatestViewAndBack) {
  TestWorld world;
  const auto add = [&](float exposure, int order = 0) -> engine::Object& {
    engine::Object& object = world.Add();
    // Inactive while its fields are set, so that the light takes part only once it has its
    // exposure and order.
    object.SetActive(false);
    auto& light = object.Add<SceneLightView>();
    light.exposure = exposure;
    light.order = order;
    object.SetActive(true);
    return object;
  };
  add(1);
  EXPECT_FLOAT_EQ(SceneLightView::Current().exposure, 1) << "the first light takes effect immediately";

  constexpr int blendFrames = 30;
  engine::Object& boss = add(2);
  world.Frames(blendFrames / 2);
  EXPECT_NEAR(SceneLightView::Current().exposure, 1.5f, 0.05f);
  world.Frames(blendFrames);
  EXPECT_FLOAT_EQ(SceneLightView::Current().exposure, 2);

  boss.SetActive(false);
  // Switching the light off must not cause a jump: the blend back starts from the current value.
  EXPECT_FLOAT_EQ(SceneLightView::Current().exposure, 2);
  world.Frames(blendFrames);
  EXPECT_FLOAT_EQ(SceneLightView::Current().exposure, 1);

  add(3, 1);
  // Activated last, but its order of 0 is below the 1 of the light before it.
  add(4);
  world.Frames(blendFrames);
  EXPECT_FLOAT_EQ(SceneLightView::Current().exposure, 3) << "a light of lower order has no effect";
}
