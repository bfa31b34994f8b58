/*
 * Builds a square patch of faceted water as one model, centred on the origin. A grid of points is
 * filled first, its inner ones shifted at random, and the highest is noted on the way. Then the
 * grid is covered with triangles in four blues. The random numbers come from one generator made
 * from the seed, so a change in the order of the draws changes the surface.
 */
#include "game/world/scenery/WaterSurface.h"

#include "engine/core/Random.h"
#include "engine/render/shapes/ModelSource.h"
#include "game/world/rooms/RoomGrid.h"

namespace world {

using engine::Colour;
using engine::Solid;
using engine::Vector3;

WaterSurface MakeWaterSurface(int seed) {
  engine::Random random(seed);

  // A grid of 5 x 5 points. Those inside are moved at random, mostly up or down.
  constexpr int side = 5;
  constexpr float cell = RoomGrid::cellSize, distance = cell / (side - 1);
  Vector3 points[side][side];
  Vector3 highestPoint;
  for (int z = 0; z < side; ++z) {
    for (int x = 0; x < side; ++x) {
      Vector3& point = points[z][x];
      point = Vector3(x, 0, z) * distance - Vector3{cell / 2, 0, cell / 2};
      const bool isEdge = x == 0 || z == 0 || x == side - 1 || z == side - 1;
      if (!isEdge) point += {random.Range(-0.2f, 0.2f), random.Range(-1, 1), random.Range(-0.2f, 0.2f)};
      if (point.y > highestPoint.y) highestPoint = point;
    }
  }

  // Two triangles between each four points
  const Colour colours[] = {Colour::FromHex("#2A6A86"), Colour::FromHex("#255F7A"), Colour::FromHex("#2F7592"),
                            Colour::FromHex("#225871")};
  std::vector<Solid> triangles;
  // Both loops stop one short of the last point, since each step also reads z + 1 and x + 1. That
  // makes 4 x 4 squares and 32 triangles.
  for (int z = 0; z + 1 < side; ++z) {
    for (int x = 0; x + 1 < side; ++x) {
      const Vector3 southwest = points[z][x], southeast = points[z][x + 1];
      const Vector3 northwest = points[z + 1][x], northeast = points[z + 1][x + 1];
      triangles.push_back(Solid::Sheet({southwest, northwest, northeast}).Painted(colours[random.Next(4)]));
      triangles.push_back(Solid::Sheet({southwest, northeast, southeast}).Painted(colours[random.Next(4)]));
    }
  }
  constexpr engine::Shading shading{.variation = 0.02f, .atFeet = 1, .atHeight = 1};
  return {.model = engine::Model(engine::MeshOf(triangles, shading)), .highestPoint = highestPoint};
}

}  // namespace world
