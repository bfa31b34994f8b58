/*
 * Checks the arithmetic helpers of the foundation: rounding and wrapping of numbers, angles,
 * server values, rectangles, rotated grids and easing curves. Tables of inputs run against literal
 * results, and the streamed input names the row that failed. The tests share no state, so their
 * order doesn't matter.
 */
#include "game/foundation/Numbers.h"

#include <gtest/gtest.h>

#include "game/foundation/Easing.h"
#include "game/foundation/geometry/Rectangles.h"

using namespace foundation;

TEST(NumbersTest, GridRoundingRoundsHalvesTowardsZero) {
  // The grid step is 0.5, so 0.25 and -0.25 lie exactly between two grid points and both go to 0.
  // -0.8 is nearer to -1 than to -0.5.
  const struct {
    float from, to;
  } cases[] = {{0.25f, 0}, {0.26f, 0.5f}, {0.74f, 0.5f}, {-0.25f, 0}, {-0.8f, -1}};
  for (const auto& [from, to] : cases) EXPECT_FLOAT_EQ(RoundToGrid(from), to) << from;
}

TEST(NumbersTest, RouletteStepWrapsAroundOnce) {
  EXPECT_EQ(RouletteStep(4, 1, 0, 4), 0);
  EXPECT_EQ(RouletteStep(0, -1, 0, 4), 4);
  // Both bounds belong to the range, so 0 to 4 has five values. 2 + 12 = 14 is reduced by 5 just
  // once and stays outside, at 9. Callers that need a result in range must keep the step small.
  EXPECT_EQ(RouletteStep(2, 12, 0, 4), 9);
}

TEST(NumbersTest, AnglesAreNormalized) {
  // The half turn is 180 and not -180: 540 gives 180 in both forms.
  const struct {
    float angle, within180, within360;
  } cases[] = {{190, -170, 190}, {-190, 170, 170}, {540, 180, 180}, {-30, -30, 330}, {720, 0, 0}};
  for (const auto& [angle, within180, within360] : cases) {
    EXPECT_EQ(NormalizeAngle180(angle), within180) << angle;
    EXPECT_EQ(NormalizeAngle360(angle), within360) << angle;
  }
}

TEST(NumbersTest, ServerValuesAreTruncatedToThousandths) {
  EXPECT_EQ(ToServerValue(0.9999f), 999);
  // Truncation goes towards zero. -1.9 thousandths become -1, where rounding down would give -2.
  EXPECT_EQ(ToServerValue(-0.0019f), -1);
  EXPECT_EQ(FromServerValue(1500), 1.5f);
}

// `Quantize` rounds the magnitude down to a power of 1.001.
TEST(NumbersTest, QuantizeRoundsToSteps) {
  EXPECT_EQ(Quantize(0), 0);
  EXPECT_NEAR(Quantize(1000), 1000, 1);
  EXPECT_LE(Quantize(1000.5f), 1000.5f);
  EXPECT_EQ(Quantize(-7), -Quantize(7));
  // Near 1000 neighbouring steps are about 1 apart, so two inputs this close share a step.
  EXPECT_EQ(Quantize(1000.2f), Quantize(1000.3f));
}

TEST(RectanglesTest, RectanglesRotateAboutTheirCentre) {
  // Both have the centre (2, 1). An odd number of quarter turns swaps width and height, so the
  // corner moves to (2 - 1, 1 - 2) = (1, -1).
  const engine::Rect wide{0, 0, 4, 2}, high{1, -1, 2, 4};
  for (int quarterTurns : {0, 2}) EXPECT_EQ(RotateRect(wide, quarterTurns), wide) << quarterTurns;
  for (int quarterTurns : {1, 3}) EXPECT_EQ(RotateRect(wide, quarterTurns), high) << quarterTurns;
}

TEST(RectanglesTest, IntersectionIsTheSharedArea) {
  EXPECT_EQ(IntersectionRect({0, 0, 4, 4}, {2, 3, 9, 9}), (engine::Rect{2, 3, 2, 1}));
  // Rectangles that touch give an empty strip that keeps its position. A gap between them gives
  // the default rectangle.
  EXPECT_EQ(IntersectionRect({0, 0, 4, 4}, {4, 0, 4, 4}), (engine::Rect{4, 0, 0, 4}));
  EXPECT_EQ(IntersectionRect({0, 0, 4, 4}, {5, 0, 4, 4}), engine::Rect{});
}

TEST(RectanglesTest, GridsRotateCounterclockwise) {
  const std::vector<std::vector<char>> columns = {{'a', 'b'}, {'c', 'd'}, {'e', 'f'}};  // 3 wide, 2 high
  EXPECT_EQ(RotateArray(columns, 0), columns);
  // The outer index is x and the inner one is y, upwards. The top row b, d, f becomes the left
  // column, read from the bottom.
  EXPECT_EQ(RotateArray(columns, 90), (std::vector<std::vector<char>>{{'b', 'd', 'f'}, {'a', 'c', 'e'}}));
  EXPECT_EQ(RotateArray(columns, 180), (std::vector<std::vector<char>>{{'f', 'e'}, {'d', 'c'}, {'b', 'a'}}));
  EXPECT_EQ(RotateArray(columns, 270), (std::vector<std::vector<char>>{{'e', 'c', 'a'}, {'f', 'd', 'b'}}));
}

TEST(EasingTest, EasingReachesItsEndOnTime) {
  EXPECT_EQ(EaseOutQuart(1.0f, 5.0f, 2, 2), 5);
  // The usual curve ends at 1 - 2^-10 of the way, here about 999.02.
  EXPECT_NEAR(EaseOutExpo(0.0f, 1000.0f, 2, 2), 999, 0.1) << "this curve ends a thousandth short";
  EXPECT_THROW(EaseOutExpo(0.0f, 1.0f, 0, 1), std::invalid_argument);
}
