/*
 * Checks where CircularSpawn places things around a centre and how it treats blocked positions.
 */
#include "game/run/CircularSpawn.h"

#include <gtest/gtest.h>

using engine::Vector2;
using run::CircularSpawn;

TEST(CircularSpawnTest, PositionsFillRingsStartingStraightAhead) {
  const auto positions = CircularSpawn({5, 5}, 0.6f, 4, [](Vector2) { return true; });
  // The ring has twice the given 0.6 as its radius, and goes clockwise in steps of 60 degrees.
  const Vector2 expected[] = {{5, 6.2f}, {6.04f, 5.6f}, {6.04f, 4.4f}, {5, 3.8f}};
  ASSERT_EQ(positions.size(), 4u);
  for (size_t i = 0; i < 4; ++i) EXPECT_LT(engine::Length(positions[i] - expected[i]), 0.01f);
}

TEST(CircularSpawnTest, BlockedPositionsAreSkipped) {
  const auto isFree = [](Vector2 position) { return position.x > 0.2f; };
  const auto positions = CircularSpawn({0, 0}, 0.5f, 10, isFree);
  EXPECT_EQ(positions.size(), 10u);
  EXPECT_TRUE(std::ranges::all_of(positions, isFree));
  // The search gives up when nothing is free, and returns an empty result.
  EXPECT_EQ(CircularSpawn({0, 0}, 0.5f, 10, [](Vector2) { return false; }).size(), 0u);
}
