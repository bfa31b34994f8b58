/*
 * Fixes the axes and signs of rotations, and checks that Euler angles, directions and transforms
 * survive the way there and back. Results are mostly compared by distance or angle, to allow for
 * rounding.
 */
#include "engine/core/Matrix.h"

using engine::Rotation;
using engine::Vector3;

TEST(RotationTest, AnglesFollowTheWorldAxes) {
  EXPECT_EQ(Rotation::Euler(0, 90, 0) * engine::forward, engine::right) << "yaw is clockwise seen from above";
  EXPECT_EQ(Rotation::Euler(90, 0, 0) * engine::forward, -engine::up) << "positive pitch looks down";
  EXPECT_EQ(Rotation::Euler(0, 0, 90) * engine::right, engine::up);
  EXPECT_FLOAT_EQ(engine::Yaw({-1, 0, 0}), 270);
}

TEST(RotationTest, EulerAnglesRoundTrip) {
  const Vector3 cases[] = {{10, 20, 30}, {350, 200, 0}, {0, 359, 180}, {89, 1, 2}, {270, 45, 0}};
  for (Vector3 angles : cases) {
    const Rotation rotation = Rotation::Euler(angles);
    // Compares the rotations and not the angles, because different angles can describe the same
    // rotation. An example is {270, 45, 0}, which looks straight up.
    EXPECT_NEAR(engine::Angle(rotation, Rotation::Euler(rotation.EulerAngles())), 0, 0.1f)
        << angles.x << " " << angles.y;
  }
}

TEST(RotationTest, LookFacesAnyDirection) {
  // Includes straight up and down, where the direction alone doesn't determine the yaw.
  const Vector3 cases[] = {{1, 2, 3}, {0, 1, 0}, {0, -1, 0}, {0, 0, -1}, {-1, 0, 0.001f}};
  for (Vector3 direction : cases) {
    EXPECT_LT(engine::Distance(Rotation::Look(direction) * engine::forward, engine::Normalized(direction)), 1e-4f);
  }
  EXPECT_EQ(Rotation::Look({}), Rotation{});
}

TEST(MatrixTest, InverseUndoesTheTransform) {
  // The negative scale mirrors the y axis, which the inverse has to undo too.
  const auto matrix = engine::Matrix::FromTransform({1, 2, 3}, Rotation::Euler(10, 20, 30), {2, -1, 0.5f});
  EXPECT_LT(engine::Distance(matrix.Inverse().TransformPoint(matrix.TransformPoint({4, 5, 6})), Vector3{4, 5, 6}),
            1e-4f);
}
