#include "engine/ui/PressSeries.h"

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"

namespace engine {

bool PressSeries::Add(Key key, Vector2 position, const Ref<Object>& hit) {
  constexpr double longestInterval = 0.4;  // seconds; nobody who has seen something new reacts any faster
  constexpr float longestDistance = 8;     // canvas units
  const double now = Time::RealNow();
  const float distance = Distance(position, lastPosition) * Canvas::UnitsPerPixel();
  const bool isInSamePlace = key == lastKey && distance < longestDistance;
  // An element is a single place, however large it is. The view of the world isn't: it has many things to click.
  const bool isSameElement = hit && hit == first && hit->Get<Element>();
  const bool isRepeated = now - lastTime < longestInterval && (isInSamePlace || isSameElement);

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
  const bool isMeant = key != Key::None && now - latestTime >= Input::longestDoubleClick;
  return hit && (hit == first || isMeant);
}

PressOrder PressSeries::Order() const {
  const double time = lastTime - startTime;
  if (time == 0) return PressOrder::First;
  return time < Input::longestDoubleClick ? PressOrder::DoubleClick : PressOrder::Later;
}

}  // namespace engine
