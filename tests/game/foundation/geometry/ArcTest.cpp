/*
 * Checks arcs given by two angles in degrees, and unions that merge them. A union keeps its arcs
 * sorted and apart, and inversion, the search for the next angle and random choice build on that.
 * An arc across zero has an end above 360, as in 350-410, so that its end stays greater than its
 * origin.
 */
#include "game/foundation/geometry/Arc.h"

#include <gtest/gtest.h>

#include "tests/support/ExpectLog.h"

using foundation::Arc;
using foundation::ArcsUnion;

namespace {

// Prints the angles as they are stored, so ends above 360 remain visible.
std::string TextOf(const ArcsUnion& arcs) {
  std::string text;
  for (const Arc& arc : arcs.GetList()) text += fmt::format("{}-{} ", arc.OriginAngle(), arc.EndAngle());
  return text;
}

}  // namespace

TEST(ArcTest, ArcRunsTowardsIncreasingAngles) {
  const Arc across(350, 10);
  EXPECT_FLOAT_EQ(across.Measure(), 20);
  EXPECT_TRUE(across.IsAngleInside(5));
  EXPECT_TRUE(across.IsAngleInside(349.9995f)) << "there is a small tolerance";
  EXPECT_FALSE(across.IsAngleInside(340));
  // Equal angles mean the full circle, not an empty arc.
  EXPECT_FLOAT_EQ(Arc(30, 30).Measure(), 360);
  EXPECT_FLOAT_EQ(Arc(-30, 30).Measure(), 60);
}

TEST(ArcsUnionTest, TouchingArcsAreMerged) {
  // Arcs may arrive in any order: 100-200 comes last and joins the two before it. 0-200 and 180-20
  // close the circle, which becomes 0-360.
  const struct {
    std::vector<Arc> added;
    const char* merged;
  } cases[] = {
      {{{10, 20}, {20, 40}}, "10-40 "},         {{{50, 150}, {180, 250}, {100, 200}}, "50-250 "},
      {{{10, 20}, {30, 40}, {0, 50}}, "0-50 "}, {{{50, 150}, {60, 70}}, "50-150 "},
      {{{0, 50}, {350, 10}}, "350-410 "},       {{{0, 200}, {180, 20}}, "0-360 "},
  };
  for (const auto& c : cases) EXPECT_EQ(TextOf(ArcsUnion(c.added)), c.merged);
}

TEST(ArcsUnionTest, InvertedUnionContainsTheGaps) {
  EXPECT_TRUE(ArcsUnion().GetInverted().IsFull());
  EXPECT_TRUE(ArcsUnion({{0, 360}}).GetInverted().IsEmpty());
  EXPECT_EQ(TextOf(ArcsUnion({{90, 180}}).GetInverted()), "180-450 ");
  // The gap after the last arc runs on to the first one of the next turn, 10 + 360 = 370.
  EXPECT_EQ(TextOf(ArcsUnion({{30, 40}, {10, 20}}).GetInverted()), "20-30 40-370 ");
}

TEST(ArcsUnionTest, NextAngleIsCounterClockwise) {
  const ArcsUnion arcs({{10, 20}, {200, 280}});
  // An angle inside an arc is its own answer. After the last arc the search starts over, so 300
  // leads to 10.
  const struct {
    float angle, next;
  } cases[] = {{0, 10}, {15, 15}, {21, 200}, {300, 10}};
  for (const auto& c : cases) EXPECT_EQ(arcs.NextAngleInside(c.angle), c.next);
}

TEST(ArcsUnionTest, RandomAngleIsInsideTheArcs) {
  engine::Random random(1);
  const ArcsUnion arcs({{10, 20}, {200, 280}});
  int inFirst = 0;
  for (int i = 0; i < 900; ++i) {
    const float angle = arcs.RandomAngleInArcs(random);
    EXPECT_TRUE(arcs.IsAngleInside(angle));
    inFirst += angle <= 20;
  }
  // The arcs measure 10 and 80 degrees, so the first gets about 900 * 10 / 90 = 100 of the angles.
  EXPECT_NEAR(inFirst, 100, 30);

  ExpectLog("Trying to get a random angle in an empty union of arcs");
  EXPECT_EQ(ArcsUnion().RandomAngleInArcs(random), 0);
}
