/*
 * Tries evenly spaced points on growing circles and keeps those that the callback accepts, until
 * there are enough or the last ring is done. The centre itself is never tried.
 */
#include "game/run/CircularSpawn.h"

#include <cmath>
#include <numbers>

namespace run {

std::vector<engine::Vector2> CircularSpawn(engine::Vector2 position, float radius, int count,
                                           const std::function<bool(engine::Vector2 candidate)>& checkPosition) {
  constexpr int lastRing = 50;
  constexpr float pi = std::numbers::pi_v<float>;
  std::vector<engine::Vector2> positions;
  const auto isFull = [&] { return static_cast<int>(positions.size()) >= count; };

  for (int ring = 1; ring <= lastRing && !isFull(); ++ring) {
    const float distance = 2 * radius * static_cast<float>(ring);
    // The radius cancels out, but must not be 0: ring 1 has 6 candidates, ring 2 has 12.
    const int candidates = static_cast<int>(distance * pi / radius);  // as many as fit side by side
    for (int i = 0; i < candidates && !isFull(); ++i) {
      const float angle = 2 * pi / static_cast<float>(candidates) * static_cast<float>(i);
      const engine::Vector2 candidate = position + engine::Vector2{std::sin(angle), std::cos(angle)} * distance;
      if (checkPosition(candidate)) positions.push_back(candidate);
    }
  }
  return positions;
}

}  // namespace run
