/*
 * Checks a search tree over components in the world by comparing it with a plain loop over all
 * positions, then with a few barrels placed for special cases. Distances are measured on the
 * ground, without the height. The radius search and the search for several neighbours give their
 * results nearest first.
 */
#include "game/foundation/geometry/KDTree.h"

#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "tests/support/TestWorld.h"

using engine::Vector3;

namespace {

struct Barrel : engine::Component {};

struct KDTreeTest : testing::Test {
  // Keeps the order of the positions, so an index into one list fits the other. The world owns the
  // barrels, and the list just points to them.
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
  const std::vector<Barrel*> barrels = At(positions);
  const Tree tree(barrels);

  for (int i = 0; i < 100; ++i) {
    const Vector3 point{random.Range(-9, 9), 0, random.Range(-9, 9)};
    std::vector<std::pair<float, int>> expected;
    for (int k = 0; k < 60; ++k) {
      Vector3 position = positions[static_cast<size_t>(k)];
      // The barrels lie at heights from 0 to 3, but the tree ignores that, so the expected
      // distance must too.
      position.y = 0;
      if (const float distance = engine::Distance(position, point); distance < 4) expected.emplace_back(distance, k);
    }
    // Sorts by distance, as the distance is the first part of the pair.
    std::ranges::sort(expected);
    std::vector<Barrel*> found;
    tree.FindInRadius(point, 4, found);
    // Stops the test here if the sizes differ, because the next line uses one index for both
    // lists.
    ASSERT_EQ(found.size(), expected.size());
    for (size_t k = 0; k < found.size(); ++k) EXPECT_EQ(found[k], barrels[static_cast<size_t>(expected[k].second)]);
    EXPECT_EQ(tree.FindNearest(point).index, tree.FindNearestK(point, 1)[0].index);
  }
}

TEST_F(KDTreeTest, RadiusSearchSkipsEqualDistancesAndThePointItself) {
  // The distances from the origin are 2, 2, 0 and 3. The radius search for 3 leaves out the barrel
  // at 0, the one at 3 and one of the two at 2.
  const auto barrels = At({{2, 0, 0}, {-2, 0, 0}, {0, 0, 0}, {3, 0, 0}});
  const Tree tree(barrels);
  std::vector<Barrel*> found;
  tree.FindInRadius({}, 3, found);
  EXPECT_EQ(found.size(), 1u);  // one of the two at distance 2; the radius itself is excluded
  EXPECT_EQ(tree.FindNearest({}).component, barrels[2]) << "only this search finds a barrel at the point itself";

  const std::vector<Tree::Neighbour> nearest = tree.FindNearestK({}, 3);
  EXPECT_EQ(nearest[0].component, found[0]);
  EXPECT_EQ(nearest[1].component, barrels[3]);
  EXPECT_EQ(nearest[1].distance, 3);
  // Three neighbours were asked for and two distinct distances exist, so the last entry is filled
  // up with the index -1.
  EXPECT_EQ(nearest[2].index, -1) << "there are no more";
}
