#include "engine/ui/PressSeries.h"

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

bool PressSeries::Add(Key key, Vector2 position, const Ref<Object>& hit) {
  constexpr double longestInterval = 0.4;  // seconds; nobody who has seen something new reacts any faster
  constexpr float longestDistance = 8;     // canvas units
  const double now = Time::RealNow();
  const float distance = Distance(position, lastPosition) * Canvas::UnitsPerPixel();
  const bool isInSamePlace = key == lastKey && distance < longestDistance;
  const bool isRepeated = now - lastTime < longestInterval && (isInSamePlace || hit == first);

  // Players who press a window too early, while it is still appearing, press it again. That isn't a double click.
  if (!isRepeated && !hit) {
    startTime = lastTime = never;
    return false;
  }

  if (!isRepeated) first = hit;
  if (!isRepeated || startTime == never) startTime = now;
  if (hit && hit != latest) {
    latest = hit;
    latestTime = now;
  }
  lastKey = key;
  lastPosition = position;
  lastTime = now;
  const bool isMeant = key != Key::None && now - latestTime >= PointerEvent::longestDoubleClick;
  return hit && (hit == first || isMeant);
}

}  // namespace engine
