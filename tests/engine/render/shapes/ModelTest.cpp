#include "engine/render/shapes/Model.h"

using engine::Vector3;

// Each wall sinks on its own, so it needs sections of its own.
TEST(ModelTest, LargeMeshHasASectionForEachPart) {
  constexpr int parts = 300, trianglesPerPart = 20;
  engine::Mesh mesh;
  for (int i = 0; i < parts * trianglesPerPart; ++i) {
    for (Vector3 corner : {Vector3{0, 0, 0}, Vector3{0, 0, 1}, Vector3{1, 0, 0}})
      mesh.vertices.push_back({.position = corner, .normal = engine::up, .part = static_cast<uint16_t>(i % parts)});
  }
  const engine::Model model(mesh);
  EXPECT_EQ(model.PartCount(), parts);
  ASSERT_EQ(model.Sections().size(), size_t{parts});
  const auto wall = std::ranges::find(model.Sections(), parts - 1, &engine::Model::Section::part);
  ASSERT_NE(wall, model.Sections().end());
  EXPECT_EQ(wall->count, 3 * trianglesPerPart);
}

// Lets the renderer leave a room's floor out of the shadow pass, and skip the parts that are out of view.
TEST(ModelTest, LargeMeshIsSplitByPositionAndHeight) {
  engine::Mesh mesh;
  const auto add = [&](float x, float y, float z) {
    for (Vector3 corner : {Vector3{0, 0, 0}, Vector3{0, 0, 0.2f}, Vector3{0.2f, 0, 0}}) {
      mesh.vertices.push_back({Vector3{x, y, z} + corner, engine::up});
    }
  };
  for (int i = 0; i < 5000; ++i) add(static_cast<float>(i % 20), i % 4 == 0 ? 3 : 0, static_cast<float>(i / 20 % 20));

  const engine::Model model(mesh);
  constexpr float largest = 4;  // sections are squares of 3 units, but triangles at their edges reach further
  int drawn = 0, casting = 0;
  for (const auto& section : model.Sections()) {
    drawn += section.count;
    casting += section.castsShadow ? section.count : 0;
    EXPECT_LE(section.bounds.size.x, largest);
    EXPECT_LE(section.bounds.size.z, largest);
  }
  EXPECT_EQ(drawn, 15000);
  EXPECT_EQ(casting, 15000 / 4);
}
