/*
 * Turns clock times into the progress and strength of an effect. Play records the start and Stop
 * the beginning of a fade-out, while Current derives the rest from them on demand, so nothing
 * needs a per-frame update.
 */
#include "engine/render/components/TimedEffect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
constexpr float stopTime = 0.25f;  // seconds to fade out once stopped
}

void TimedEffect::Describe(Description<TimedEffect>& d) {
  FIELDS(delay, life, loops, fadeIn, fadeOut);
}

void TimedEffect::Play() {
  started = Time::Now();
  isPlaying = true;
  isStopping = false;
}

void TimedEffect::Stop() {
  // A second Stop must not restart the fade.
  if (isStopping) return;
  stopped = Time::Now();
  isStopping = true;
}

TimedEffect::Moment TimedEffect::Current() const {
  const auto age = static_cast<float>(Time::Now() - started) - delay;
  if (!isPlaying || age < 0 || (age >= life && !loops)) return {};
  // With a life of 0.3, an age of 0.75 is 2.5 lives, so the fraction is 0.5.
  const float fraction = age / life - std::floor(age / life);
  const float remaining = isStopping ? 1 - static_cast<float>(Time::Now() - stopped) / stopTime : 1;
  return {fraction, FadeOpacity(fraction, fadeIn, fadeOut) * std::max(0.0f, remaining)};
}

}  // namespace engine
