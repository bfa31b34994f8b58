/*
 * Scales weights to shares and splits whole numbers by them, handing the units lost to truncation
 * to the largest shares first.
 */
#include "game/foundation/Weights.h"

#include <algorithm>
#include <numeric>

namespace foundation {

std::vector<float> NormalizeWeights(std::vector<float> weights) {
  const float sum = std::accumulate(weights.begin(), weights.end(), 0.0f);
  if (sum == 0) return weights;
  for (float& weight : weights) weight /= sum;
  return weights;
}

std::vector<int> DistributeValueByWeights(const std::vector<float>& weights, int value) {
  if (value < 1) throw std::out_of_range("Value parameter is out of range");
  const std::vector<float> shares = NormalizeWeights(weights);
  std::vector<size_t> largestFirst(shares.size());
  std::iota(largestFirst.begin(), largestFirst.end(), 0);
  // Being stable, the sort lets the earlier of two equal weights get its extra unit first.
  std::ranges::stable_sort(largestFirst, std::greater{}, [&](size_t i) { return shares[i]; });

  std::vector<int> values;
  // Weights 1, 1, 1 and value 10 give 3 each; the remainder of 1 makes that 4, 3, 3.
  for (float share : shares) values.push_back(static_cast<int>(share * static_cast<float>(value)));
  const int remainder = value - std::accumulate(values.begin(), values.end(), 0);
  for (int k = 0; k < remainder; ++k) {
    // With no weights at all, the remainder is the whole value and at() throws.
    const size_t i = largestFirst.at(static_cast<size_t>(k));
    if (shares[i] > 0) ++values[i];
  }
  return values;
}

}  // namespace foundation
