#include "game/foundation/geometry/Ground.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using namespace foundation;
using engine::Vector2;
using engine::Vector3;

TEST(GroundTest, AnglesStartAtThePositiveXAxis) {
  const struct {
    Vector2 dir;
    float angle;
  } cases[] = {{{1, 0}, 0}, {{1, 1}, 45}, {{0, 1}, 90}, {{-1, 0}, 180}, {{0, -1}, 270}};
  for (const auto& [dir, angle] : cases) {
    EXPECT_FLOAT_EQ(DirToAngle(dir), angle);
    EXPECT_EQ(AngleToDir(angle), engine::Normalized(dir));
    EXPECT_EQ(Rotate({1, 0}, angle), engine::Normalized(dir));
  }
}

TEST(GroundTest, AngleBetweenDirectionsHasASign) {
  EXPECT_FLOAT_EQ(SignedAngle({0, 1}, {1, 0}), -90) << "clockwise angles are negative";
  EXPECT_FLOAT_EQ(SignedAngle({1, 0}, {0, 1}), 90);
}

// The first corner is at the box's +x and +z side. The third is opposite the first, and the fifth is below the first.
TEST(GroundTest, CornersOfARotatedBoxAreFound) {
  TestWorld world;
  engine::Object& holder = world.Add();
  holder.SetPosition({10, 0, 0});
  holder.SetRotation(engine::Rotation::Euler(0, 90, 0));  // its forward is +x
  const auto corners = BoxToVertices2D(holder, {0, 0, 3}, {2, 8, 4});
  EXPECT_EQ(corners[0], Vector2(15, -1));
  EXPECT_EQ(corners[2], Vector2(11, 1));
  EXPECT_EQ(BoxToVertices(holder, {0, 0, 3}, {2, 8, 4})[4], Vector3(15, -4, -1));
}
