#pragma once

namespace foundation {

// From a to b within d seconds, fast at first. t is the time since the start and is not kept within d.
template <class V>
V EaseOutQuart(V a, V b, float d, float t) {
  const float left = t / d - 1;
  return a + (b - a) * (1 - left * left * left * left);
}

}  // namespace foundation
