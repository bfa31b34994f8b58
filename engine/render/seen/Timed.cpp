/*
 * Derives the state of an effect from the clock alone: Play and Stop just note when they were
 * called, and Now works out the rest.
 */
#include "engine/render/seen/Timed.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
constexpr float stopping = 0.25f;  // seconds to fade out once stopped
}

void Timed::Describe(Description<Timed>& d) {
  FIELDS(delay, life, again, fadeIn, fadeOut);
}

void Timed::Play() {
  started = Time::Now();
  isPlaying = true;
  isStopping = false;
}

void Timed::Stop() {
  // A second call must not start the fade anew.
  if (isStopping) return;
  stopped = Time::Now();
  isStopping = true;
}

Timed::Moment Timed::Now() const {
  const auto age = static_cast<float>(Time::Now() - started) - delay;
  if (!isPlaying || age < 0 || (age >= life && !again)) return {};
  // With a life of 0.3, an age of 0.75 gives 2.5 lives, so the share is 0.5.
  const float share = age / life - std::floor(age / life);
  const float left = isStopping ? 1 - static_cast<float>(Time::Now() - stopped) / stopping : 1;
  return {share, Faded(share, fadeIn, fadeOut) * std::max(0.0f, left)};
}

}  // namespace engine
