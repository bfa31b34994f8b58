#pragma once
#include <cmath>
#include <stdexcept>

// From a to b within d seconds, fast at first. t is the time since the start and is not kept within d.
namespace foundation {

template <class V>
V EaseOutQuart(V a, V b, float d, float t) {
  if (d <= 0) throw std::invalid_argument("Duration is 0");
  const float left = t / d - 1;
  return a + (b - a) * (1 - left * left * left * left);
}

}  // namespace foundation
