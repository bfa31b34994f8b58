/*
 * Checks sharing out a whole number by weight, a weighted random choice and a shuffled deck. For
 * the random parts a second generator with the same seed predicts the draws, which pins down how
 * many numbers are used and for what.
 */
#include "game/foundation/Weights.h"

#include <gtest/gtest.h>

#include <set>

using namespace foundation;

// Shares are rounded down. The remainder goes to the largest weights, one each.
TEST(WeightsTest, ValueIsDistributedByWeight) {
  // With 3 and weights 0.5, 0.3 and 0.2, the shares 1.5, 0.9 and 0.6 become 1, 0 and 0. The
  // remaining 2 go to the first two weights. If all weights are zero, nothing is shared out.
  const struct {
    std::vector<float> weights;
    int value;
    std::vector<int> shares;
  } cases[] = {
      {{0.5f, 0.3f, 0.2f}, 3, {2, 1, 0}},
      {{1, 1}, 3, {2, 1}},
      {{1, 2, 3}, 10, {1, 3, 6}},
      {{0, 0}, 2, {0, 0}},
  };
  for (const auto& [weights, value, shares] : cases) EXPECT_EQ(DistributeValueByWeights(weights, value), shares);
  EXPECT_THROW(DistributeValueByWeights({1}, 0), std::out_of_range);
  EXPECT_THROW(DistributeValueByWeights({}, 1), std::out_of_range);
}

TEST(WeightsTest, RandomChoiceFollowsTheWeights) {
  engine::Random random(7), twin(7);
  const std::vector<std::pair<char, float>> values = {{'a', 1}, {'b', 0}, {'c', 3}};
  int a = 0;
  for (int i = 0; i < 1000; ++i) {
    const char chosen = WeightedRandom(values, random);
    // The weights add up to 4. Draws below 1 choose a, the rest c, and b with weight 0 is left
    // out.
    EXPECT_EQ(chosen, twin.NextFloat() * 4 < 1 ? 'a' : 'c');
    a += chosen == 'a';
  }
  EXPECT_NEAR(a, 250, 50);
  EXPECT_THROW(WeightedRandom<char>({}, random), std::invalid_argument);
  EXPECT_THROW(WeightedRandom<char>({{'a', 0}}, random), std::out_of_range);
}

TEST(ShuffleTest, ShuffleUsesOneRandomNumberPerItemTaken) {
  engine::Random random(7), twin(7);
  Shuffle<int> cards({1, 2, 3, 4, 5}, random);
  std::set<int> taken = {cards.Next(), cards.Next()};
  // The range of each draw is the number of cards left. The next line shows that both generators
  // are at the same point.
  twin.Next(5), twin.Next(4);
  EXPECT_EQ(random.Next(), twin.Next());

  while (cards.Any()) taken.insert(cards.Next());
  EXPECT_EQ(taken, (std::set{1, 2, 3, 4, 5}));
}
