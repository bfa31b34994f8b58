/*
 * Checks that CellHash, reduced to a small number of models, never gives the same model to two
 * cells side by side within the tested area.
 */
#include "game/world/scenery/CellHash.h"

#include <gtest/gtest.h>

#include "game/world/rooms/RoomGrid.h"

using engine::Vector2;
using world::CellHash;

// Rooms can begin anywhere, so the centres of their cells can be anywhere, too.
TEST(CellHashTest, NeighboursGetDifferentModels) {
  constexpr float cell = world::RoomGrid::cellSize;
  for (const float firstCentre : {0.0f, 0.5f, 1.5f}) {
    for (int x = -9; x <= 9; ++x) {
      for (int y = -9; y <= 9; ++y) {
        const Vector2 centre = Vector2(firstCentre, firstCentre) + Vector2(x, y) * cell;
        for (const unsigned modelCount : {3u, 5u}) {
          const unsigned model = CellHash(centre) % modelCount;
          // Comparing with the next cell in x and in y is enough, as the neighbours on the other
          // sides make the same comparison from their own position.
          EXPECT_NE(model, CellHash(centre + Vector2(cell, 0)) % modelCount) << x << " " << y;
          EXPECT_NE(model, CellHash(centre + Vector2(0, cell)) % modelCount) << x << " " << y;
        }
      }
    }
  }
}
