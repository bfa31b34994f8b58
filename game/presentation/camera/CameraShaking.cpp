/*
 * Turns a list of timed shakes into one vertical offset. Each update drops the shakes that are
 * over, takes the strongest remaining power, and moves the offset between a low point and the
 * usual position.
 */
#include "game/presentation/camera/CameraShaking.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace presentation {

using engine::Vector3;

void CameraShaking::Add(float delay, float force, float duration) {
  shakes.push_back({engine::Time::Now() + delay, force, duration});
}

void CameraShaking::Update(float speed) {
  // Delayed shakes start in the future, so they stay in the list.
  std::erase_if(shakes,
                [](const CameraShake& shake) { return shake.timeStarted + shake.duration < engine::Time::Now(); });
  constexpr Vector3 usualPosition;

  const float power = GetShakePower();
  // Without an active shake, the offset returns slowly instead of jumping.
  if (power <= 0) {
    constexpr float calmingSpeed = 0.1f;
    currentShakeOffset = engine::MoveTowards(currentShakeOffset, usualPosition, engine::Time::Delta() * calmingSpeed);
    return;
  }

  const bool hasArrived = currentShakeOffset == targetShakeOffset;
  if (hasArrived) {
    const bool isDown = currentShakeOffset != usualPosition;
    targetShakeOffset = isDown ? usualPosition : -engine::up * power;
  }
  // Distance and speed both grow with the power, so a stroke takes roughly 1 / speed seconds,
  // whatever the force: 0.05 at a speed of 20.
  currentShakeOffset =
      engine::MoveTowards(currentShakeOffset, targetShakeOffset, power * engine::Time::Delta() * speed);
}

float CameraShaking::GetShakePower() const {
  float power = 0;
  for (const CameraShake& shake : shakes) {
    const auto age = static_cast<float>(engine::Time::Now() - shake.timeStarted);
    const bool hasBegun = age >= 0;
    // With force 0.4 and duration 2, the power at age 0.5 is 0.4 * (1 - 0.25) = 0.3.
    if (hasBegun) power = std::max(power, shake.force * (1 - age / shake.duration));
  }
  return power;
}

}  // namespace presentation
