/*
 * Checks the projection from the world to the screen and back, and how a camera view adapts to the
 * shape of the window. The first tests use plain cameras with known values. The last one takes its
 * camera from a component and resizes the global screen, so it has to restore the size at its end.
 */
#include "engine/render/components/CameraView.h"
#include "engine/render/device/Screen.h"
#include "tests/support/TestWorld.h"

using engine::Vector3;

TEST(CameraTest, ScreenAxesMatchTheWorld) {
  const engine::Camera camera{.position = {0, 0, -10}, .fieldOfView = 90, .size = {200, 100}};
  EXPECT_EQ(camera.WorldToScreen({}), (Vector3{100, 50, 10})) << "in the centre, 10 units away";
  // With a field of view of 90 degrees, the view reaches 10 units up at a distance of 10. It is
  // twice as wide as high, so it reaches 20 units to the right, and x = 10 is halfway from 100 to
  // 200.
  EXPECT_EQ(camera.WorldToScreen({10, 0, 0}), (Vector3{150, 50, 10}))
      << "+x is to the right, and the aspect ratio counts";
  EXPECT_EQ(camera.WorldToScreen({0, 10, 0}), (Vector3{100, 100, 10})) << "+y is up";
  EXPECT_LT(camera.WorldToViewport({0, 0, -11}).z, 0) << "behind the camera";
}

TEST(CameraTest, ScreenRayHitsTheProjectedPoint) {
  const engine::Camera camera{.position = {3, 12, -7}, .rotation = engine::Rotation::Euler(55, 30, 0)};
  const Vector3 point{5, 1, 2};
  const Vector3 onScreen = camera.WorldToScreen(point);
  const engine::Ray ray = camera.ScreenToRay({onScreen.x, onScreen.y});
  // Following the ray for as far as the point is from its origin must lead back to the point.
  EXPECT_LT(engine::Distance(ray.At(engine::Distance(ray.origin, point)), point), 0.01f);
}

TEST(CameraViewTest, NarrowWindowKeepsTheFullWidthVisible) {
  TestWorld world;
  auto& view = world.Add().Add<engine::CameraView>();
  view.keepsWidth = true;
  // Asks for a new camera each time, since it depends on the screen size at that moment.
  const auto viewportPosition = [&](Vector3 point) { return view.View().WorldToViewport(point); };
  engine::Screen::Resize({1600, 900});
  const Vector3 before = viewportPosition({2, 1, 5});
  engine::Screen::Resize({1200, 900});
  EXPECT_NEAR(viewportPosition({2, 1, 5}).x, before.x, 0.001f);
  EXPECT_LT(viewportPosition({2, 1, 5}).y, before.y) << "a narrow window shows more above";
  engine::Screen::Resize({1600, 800});
  EXPECT_NEAR(viewportPosition({2, 1, 5}).y, before.y, 0.001f) << "a wide window shows more at the sides";
  engine::Screen::Resize({1280, 720});  // the default, for other tests
}
