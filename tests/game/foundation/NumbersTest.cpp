#include "game/foundation/Numbers.h"

#include <gtest/gtest.h>

#include "game/foundation/geometry/Rectangles.h"

using namespace foundation;

TEST(Numbers, RoundHalfAStepTowardsZero) {
  const struct { float from, to; } cases[] = {{0.25f, 0}, {0.26f, 0.5f}, {0.74f, 0.5f}, {-0.25f, 0}, {-0.8f, -1}};
  for (const auto& [from, to] : cases) EXPECT_FLOAT_EQ(RoundToStep(from, 0.5f), to) << from;
}

TEST(Numbers, BringAnglesIntoTheirRange) {
  const struct {
    float angle, within180, within360;
  } cases[] = {{190, -170, 190}, {-190, 170, 170}, {540, 180, 180}, {-30, -30, 330}, {720, 0, 0}};
  for (const auto& [angle, within180, within360] : cases) {
    EXPECT_EQ(NormalizeAngle180(angle), within180) << angle;
    EXPECT_EQ(NormalizeAngle360(angle), within360) << angle;
  }
}

TEST(Rectangles, TurnAboutTheirCentre) {
  const engine::Rect wide{0, 0, 4, 2}, high{1, -1, 2, 4};
  for (int count : {-1, 0, 2}) EXPECT_EQ(RotateRect(wide, count), wide) << count;
  for (int count : {1, 3}) EXPECT_EQ(RotateRect(wide, count), high) << count;
}
