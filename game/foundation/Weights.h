#pragma once
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/core/Random.h"

namespace foundation {

std::vector<float> NormalizeWeights(std::vector<float> weights);  // scales them to a sum of 1, unless the sum is 0

// Splits a whole number (at least 1) in proportion to the weights. Shares are truncated; what remains goes to the
// largest weights, one each. At least one weight must be above 0.
std::vector<int> DistributeValueByWeights(const std::vector<float>& weights, int value);

// Picks an item by weight with a single random number. Never picks items of weight 0.
template <class T>
const T& WeightedRandom(const std::vector<std::pair<T, float>>& values, engine::Random& random) {
  if (values.empty()) throw std::invalid_argument("values is null or empty");
  float total = 0, sum = 0;
  for (const auto& [item, weight] : values) total += weight;
  const float target = random.NextFloat() * total;
  for (const auto& [item, weight] : values) {
    if ((sum += weight) > target) return item;
  }
  throw std::out_of_range("All weights are 0");
}

// Hands out items in random order. Draws a random number for each item when it is handed out, not for all in advance.
template <class T>
class Shuffle {
 public:
  Shuffle(std::vector<T> source, engine::Random& rng) : items(std::move(source)), rng(rng) {}

  bool Any() const { return !items.empty(); }
  T Next() {
    std::swap(items.at(static_cast<size_t>(rng.Next(static_cast<int>(items.size())))), items.back());
    T item = std::move(items.back());
    items.pop_back();
    return item;
  }

 private:
  std::vector<T> items;
  engine::Random& rng;
};

}  // namespace foundation
