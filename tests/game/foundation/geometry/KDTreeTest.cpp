#include "game/foundation/geometry/KDTree.h"

#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "tests/support/TestWorld.h"

using engine::Vector3;

namespace {

struct Barrel : engine::Component {};

struct KDTreeTest : testing::Test {
  std::vector<Barrel*> At(const std::vector<Vector3>& positions) {
    std::vector<Barrel*> barrels;
    for (const Vector3 position : positions) {
      barrels.push_back(&world.Add().Add<Barrel>());
      barrels.back()->Owner().SetPosition(position);
    }
    return barrels;
  }
  TestWorld world;
};

using Tree = foundation::KDTree<Barrel>;

}  // namespace

TEST_F(KDTreeTest, ResultsMatchABruteForceSearch) {
  engine::Random random(3);
  std::vector<Vector3> positions;
  for (int i = 0; i < 60; ++i) positions.push_back({random.Range(-9, 9), random.Range(0, 3), random.Range(-9, 9)});
  const Tree tree = Tree::MakeFromPoints(At(positions));

  for (int i = 0; i < 100; ++i) {
    const Vector3 point{random.Range(-9, 9), 0, random.Range(-9, 9)};
    std::vector<std::pair<float, int>> expected;
    for (int k = 0; k < 60; ++k) {
      Vector3 position = positions[static_cast<size_t>(k)];
      position.y = 0;
      if (const float distance = engine::Distance(position, point); distance < 4) expected.emplace_back(distance, k);
    }
    std::ranges::sort(expected);
    const std::vector<int> found = tree.FindPointsInRadius(point, 4);
    ASSERT_EQ(found.size(), expected.size());
    for (size_t k = 0; k < found.size(); ++k) EXPECT_EQ(found[k], expected[k].second);
    EXPECT_EQ(tree.FindNearest(point), tree.FindNearestK(point, 1));
  }
}

TEST_F(KDTreeTest, RadiusSearchSkipsEqualDistancesAndThePointItself) {
  const auto barrels = At({{2, 0, 0}, {-2, 0, 0}, {0, 0, 0}, {3, 0, 0}});
  const Tree tree = Tree::MakeFromPoints(barrels);
  EXPECT_EQ(tree.FindPointsInRadius({}, 3).size(), 1u);  // one of the two at distance 2; the radius itself is excluded
  EXPECT_EQ(tree.GetNearest({}), barrels[2]) << "only this search finds a barrel at the point itself";
  // FindNearestsK returns the k nearest, with -1 for those that don't exist. FindNearestK only returns the k-th.
  EXPECT_EQ(tree.FindNearestsK({}, 3), (std::vector{tree.FindNearestK({}, 1), 3, -1}));
}
