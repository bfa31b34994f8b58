#pragma once
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/core/Random.h"

namespace foundation {

std::vector<float> NormalizeWeights(std::vector<float> weights);  // to a sum of 1; a sum of 0 stays

// Shares out a whole number, at least 1. What is left after cutting the shares goes to the largest weights, one each.
std::vector<int> DistributeValueByWeights(const std::vector<float>& weights, int value);

// One item by chance, with a single draw. An item of weight 0 never comes.
template <class T>
const T& WeightedRandom(const std::vector<std::pair<T, float>>& values, engine::Random& random) {
  if (values.empty()) throw std::invalid_argument("values is null or empty");
  float total = 0, sum = 0;
  for (const auto& [item, weight] : values) total += weight;
  const float target = random.NextFloat() * total;
  for (const auto& [item, weight] : values) {
    if ((sum += weight) > target) return item;
  }
  throw std::out_of_range("No item has a weight");
}

// Hands out items in random order. There is a draw for each item taken, so who stops early leaves the chance of others
// as it was.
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
