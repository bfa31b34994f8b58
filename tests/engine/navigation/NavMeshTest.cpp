/*
 * Bakes small floors into navigation meshes and checks the paths, containment and ray queries on
 * them, then lets two walkers steer past each other. BakeNavMesh turns triangles and obstacles
 * into bytes, which the NavMesh constructor checks and loads. FindPath hands back its corners
 * through a vector, which stays empty if there is no way.
 */
#include "engine/navigation/NavMesh.h"

#include "engine/navigation/Avoidance.h"

using engine::Vector2;
using engine::Vector3;

namespace {

// Adds a rectangle as the triangles abc and acd. Both list their corners in the same turning
// direction, so that both face up.
void AddFloor(engine::NavGround& ground, float x, float z, float width, float depth, float height = 0) {
  const Vector3 a{x, height, z}, b{x, height, z + depth}, c{x + width, height, z + depth}, d{x + width, height, z};
  for (Vector3 corner : {a, b, c, a, c, d}) ground.triangles.push_back(corner);
}

engine::NavMesh Bake(const engine::NavGround& ground) {
  return engine::NavMesh(engine::BakeNavMesh(ground, 0.8f));
}

}  // namespace

TEST(NavMeshTest, PathsLeadAroundCorners) {
  engine::NavGround ground;
  AddFloor(ground, 0, 0, 12, 4);
  AddFloor(ground, 8, 4, 4, 8);
  const engine::NavMesh mesh = Bake(ground);

  EXPECT_TRUE(mesh.Contains({2, 0, 2}));
  EXPECT_FALSE(mesh.Contains({0.5f, 0, 2})) << "the mesh keeps the agent's radius away from the edge";
  std::vector<Vector3> corners;
  mesh.FindPath({2, 0, 2}, {10, 0, 10}, corners);
  ASSERT_GE(corners.size(), 2u);
  // The floors form an L with its inner corner at (8, 4). Keeping the radius of 0.8 away from both
  // edges gives (8.8, 3.2).
  EXPECT_LT(engine::Distance(corners.front(), {8.8f, 0, 3.2f}), 0.8f) << "the mesh cuts the corner a little";
  EXPECT_EQ(corners.back(), Vector3(10, 0, 10));

  EXPECT_FALSE(mesh.Raycast({2, 0, 2}, {10, 0, 2}));
  // The floor ends at z = 4 here, so the ray leaves the mesh at 4 - 0.8 = 3.2.
  EXPECT_NEAR(mesh.Raycast({2, 0, 2}, {2, 0, 10})->z, 3.2f, 0.15f);
}

TEST(NavMeshTest, PathsCanStartOutsideTheMesh) {
  engine::NavGround ground;
  AddFloor(ground, 0, 0, 12, 4);
  std::vector<Vector3> corners;
  Bake(ground).FindPath({2, 0, -5}, {10, 0, 2}, corners);
  ASSERT_FALSE(corners.empty());
  EXPECT_EQ(corners.back(), Vector3(10, 0, 2));
}

TEST(NavMeshTest, HeightSeparatesFloorsButIsIgnoredInQueries) {
  engine::NavGround ground;
  AddFloor(ground, 0, 0, 6, 6);
  // This floor touches the first one but lies 2 higher, which is too high a step for a path.
  AddFloor(ground, 6, 0, 6, 6, 2);
  const engine::NavMesh mesh = Bake(ground);
  std::vector<Vector3> corners;
  mesh.FindPath({3, 0, 3}, {9, 0, 3}, corners);
  EXPECT_TRUE(corners.empty());
  EXPECT_TRUE(mesh.Contains({9, 5, 3}));
}

TEST(NavMeshTest, PathsLeadAroundObstacles) {
  engine::NavGround ground;
  AddFloor(ground, 0, 0, 12, 12);
  ground.obstacles.push_back({{6, 0.5f, 6}, {2, 2, 2}});
  const engine::NavMesh mesh = Bake(ground);
  EXPECT_FALSE(mesh.Contains({6, 0, 6}));
  std::vector<Vector3> corners;
  mesh.FindPath({2, 0, 6}, {10, 0, 6}, corners);
  EXPECT_GE(corners.size(), 2u);
}

TEST(NavMeshTest, EmptyAndDamagedMeshesAreRejected) {
  const std::vector<std::byte> bytes(500, std::byte{7});
  EXPECT_THROW(engine::NavMesh{bytes}, std::runtime_error);
  EXPECT_THROW(engine::BakeNavMesh({}, 1), std::runtime_error);

  engine::NavGround ground;
  AddFloor(ground, 0, 0, 12, 4);
  std::vector<std::byte> damaged = engine::BakeNavMesh(ground, 0.8f);
  // A single flipped bit must be noticed, even though the size and the beginning of the data are
  // intact.
  damaged[damaged.size() / 2] ^= std::byte{1};
  EXPECT_THROW(engine::NavMesh{damaged}, std::runtime_error);
}

TEST(AvoidanceTest, WalkersAvoidEachOther) {
  engine::Avoidance avoidance;
  constexpr float speed = 2, radius = 0.5f, secondsAhead = 1.5f;
  // The small sideways offset of 0.05 keeps the two from meeting exactly head-on.
  engine::Walker a{{0, 0}, {speed, 0}, radius}, b{{6, 0.05f}, {-speed, 0}, radius};
  float nearest = 100;
  for (int i = 0; i < 240; ++i) {
    const Vector2 next = avoidance.Steer(a, {speed, 0}, speed, secondsAhead, {&b, 1});
    b.velocity = avoidance.Steer(b, {-speed, 0}, speed, secondsAhead, {&a, 1});
    // Set only after b has been steered, so that both walkers react to the velocities of the
    // previous step.
    a.velocity = next;
    a.position += a.velocity / 60;
    b.position += b.velocity / 60;
    nearest = std::min(nearest, engine::Distance(a.position, b.position));
  }
  EXPECT_GT(nearest, 2 * radius - 0.15f) << "they may touch slightly";
  EXPECT_GT(a.position.x, 5);
}
