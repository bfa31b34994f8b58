#include "engine/core/Time.h"

#include <algorithm>
#include <chrono>

namespace engine {

namespace {
constexpr int64_t steppedStart = 1'767'261'600'000'000;  // 2026-01-01 10:00, a Thursday
constexpr double longestFrame = 1.0 / 3;  // seconds; after a longer stall the game only advances by this much
}  // namespace

void Time::SetScale(float value) {
  scale = std::clamp(value, 0.0f, 100.0f);
}
void Time::SetSpeed(float value) {
  speed = std::clamp(value, 1e-6f, 100.0f);  // never 0, because the game divides by the frame time
}

int64_t Time::UnixMicroseconds() {
  if (stepped) return unixStart + static_cast<int64_t>(realNow * 1e6);
  const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch).count();
}

void Time::ShiftUnixTime(double seconds) {
  unixStart += static_cast<int64_t>(seconds * 1e6);
}

void Time::Restart(bool isStepped) {
  now = realNow = 0;
  delta = realDelta = 0;
  scale = speed = 1;
  frame = 0;
  unixStart = steppedStart;
  stepped = isStepped;
}

void Time::Advance(double realSeconds) {
  realSeconds = std::clamp(realSeconds, 0.0, longestFrame);
  const double seconds = realSeconds * scale * speed;
  realDelta = static_cast<float>(realSeconds);
  delta = static_cast<float>(seconds);
  realNow += realSeconds;
  now += seconds;
  ++frame;
}

}  // namespace engine
