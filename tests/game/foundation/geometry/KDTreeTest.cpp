#include "game/foundation/geometry/KDTree.h"

#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "tests/support/TestWorld.h"

using engine::Vector3;

namespace {

struct Barrel : engine::Component {};
using Tree = foundation::KDTree<Barrel>;

struct KDTreeTest : testing::Test {
  std::vector<Barrel*> At(const std::vector<Vector3>& places) {
    std::vector<Barrel*> barrels;
    for (const Vector3 place : places) {
      barrels.push_back(&world.Add().Add<Barrel>());
      barrels.back()->Owner().SetPosition(place);
    }
    return barrels;
  }
  static std::vector<Barrel*> Within(const Tree& tree, Vector3 point, float radius) {
    std::vector<Barrel*> found;
    tree.GetPointsInRadius(point, radius, found);
    return found;
  }
  TestWorld world;
};

}  // namespace

TEST_F(KDTreeTest, FindsWhatASearchOfAllFinds) {
  engine::Random random(3);
  std::vector<Vector3> places;
  for (int i = 0; i < 60; ++i) places.push_back({random.Range(-9, 9), random.Range(0, 3), random.Range(-9, 9)});
  const auto barrels = At(places);
  const Tree tree(barrels);

  for (int i = 0; i < 100; ++i) {
    const Vector3 point{random.Range(-9, 9), 0, random.Range(-9, 9)};
    std::vector<std::pair<float, size_t>> expected;
    for (size_t k = 0; k < places.size(); ++k) {
      Vector3 place = places[k];
      place.y = 0;
      if (const float distance = engine::Distance(place, point); distance < 4) expected.emplace_back(distance, k);
    }
    std::ranges::sort(expected);
    const auto found = Within(tree, point, 4);
    ASSERT_EQ(found.size(), expected.size());
    for (size_t k = 0; k < found.size(); ++k) EXPECT_EQ(found[k], barrels[expected[k].second]);
  }
}

TEST_F(KDTreeTest, LeavesOutEqualDistancesAndTheVeryPoint) {
  const auto barrels = At({{2, 0, 0}, {-2, 0, 0}, {0, 0, 0}, {3, 0, 0}});
  const auto found = Within(Tree(barrels), {}, 3);
  ASSERT_EQ(found.size(), 1u) << "the one at 3 is at the radius";
  EXPECT_EQ(std::abs(found[0]->Owner().Position().x), 2);
}
