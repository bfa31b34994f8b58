/*
 * Checks the sizes of generated decorations, for 50 variants in each dungeon theme. Things at
 * walls and patches on the floor have separate limits, and a theme without one of them passes with
 * a size of 0.
 */
#include "game/world/scenery/dressing/Dressing.h"

#include "game/config/DungeonThemes.h"

TEST(DressingTest, DecorationsDontObstructOrHideCreatures) {
  constexpr float stepHeight = 0.3f, bodyRadius = 0.8f, hidingHeight = 1;
  for (const config::Theme theme : config::dungeonThemes) {
    const world::Dressing dressing(theme);
    for (int variant = 0; variant < 50; ++variant) {
      std::vector<engine::Mesh> atWalls;
      if (!config::HasRivers(theme)) atWalls = {dressing.WallLitter(variant), dressing.WallSupplies(variant)};
      const engine::Mesh onFloor = dressing.HasPatches() ? dressing.Patch(variant) : engine::Mesh();
      float patch = 0, depth = 0, height = 0;
      for (const auto& v : onFloor.vertices) patch = std::max(patch, v.position.y);
      for (const auto& mesh : atWalls) {
        for (const auto& v : mesh.vertices) {
          height = std::max(height, v.position.y);
          // Only what is higher than a step counts towards the depth. A vertex at height 0.25 may
          // be 1.2 away from z = 0, but at height 0.5 it would break the limit of 0.8.
          if (v.position.y > stepHeight) depth = std::max(depth, -v.position.z);
        }
      }
      EXPECT_LT(patch, stepHeight) << engine::NameOf(theme) << ' ' << variant;
      EXPECT_LT(depth, bodyRadius) << engine::NameOf(theme) << ' ' << variant;
      EXPECT_LT(height, hidingHeight) << engine::NameOf(theme) << ' ' << variant;
    }
  }
}
