#pragma once
#include <cmath>
#include <stdexcept>

// Ease from a to b over d seconds, fast at first. t is the time since the start and isn't clamped to d.
namespace foundation {

namespace detail {
template <class V>
V Ease(V a, V b, float d, float progress) {
  if (d <= 0) throw std::invalid_argument("Duration is 0");
  return a + (b - a) * progress;
}
}  // namespace detail

template <class V>
V EaseOutExpo(V a, V b, float d, float t) {
  return detail::Ease(a, b, d, 1 - std::exp2(-10 * t / d));
}

template <class V>
V EaseOutQuart(V a, V b, float d, float t) {
  const float left = t / d - 1;
  return detail::Ease(a, b, d, 1 - left * left * left * left);
}

}  // namespace foundation
