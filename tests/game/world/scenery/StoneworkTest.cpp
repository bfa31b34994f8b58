#include "game/world/scenery/Stonework.h"

#include "game/world/scenery/PieceBuilder.h"
#include "game/world/scenery/StoneFloor.h"
#include "game/world/scenery/StoneStair.h"

using engine::Mesh;
using engine::Vector3;
using world::BarrierType;
using world::StoneFloor;
using world::Stonework;

namespace {

// How far the facets that face a direction extend in that direction.
float Reach(const Mesh& mesh, Vector3 direction) {
  float reach = -100;
  for (const engine::Vertex& v : mesh.vertices) {
    if (Dot(v.normal, direction) > 0.9f) reach = std::max(reach, Dot(v.position, direction));
  }
  return reach;
}

}  // namespace

// A wall's face is on the edge of its cell. Only its base, its top and single stones stick out a little.
TEST(StoneworkTest, WallsHaveFacesOnTheirOpenSides) {
  const Stonework stone(config::Theme::Catacomb);
  const StoneFloor floor(config::Theme::Catacomb);
  constexpr float edge = world::PieceBuilder::half;
  const Vector3 left = -engine::right, ahead = engine::forward;
  for (int variant = 0; variant < Stonework::variants; ++variant) {
    const Mesh wall = stone.Wall(BarrierType::Straight, variant), corner = stone.Wall(BarrierType::Convex, variant);
    EXPECT_NEAR(Reach(wall, ahead), edge + 0.1f, 0.15f);
    EXPECT_LT(Reach(wall, left), edge + 0.01f) << "it must not extend into the next cell";
    EXPECT_NEAR(Reach(corner, ahead), edge + 0.1f, 0.15f);
    EXPECT_NEAR(Reach(corner, left), edge + 0.1f, 0.15f);
    EXPECT_NEAR(Reach(floor.Slabs(variant), engine::up), 0, 0.05f);
  }
}

TEST(StoneworkTest, StairsEndOneLevelHigher) {
  for (BarrierType type : {BarrierType::Straight, BarrierType::Concave, BarrierType::Convex}) {
    EXPECT_NEAR(Reach(world::StoneStair(config::Theme::Sewers, type, 0), engine::up), 1, 0.05f);
  }
}
