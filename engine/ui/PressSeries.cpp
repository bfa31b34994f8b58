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
  const bool isSameObject = hit && hit == first;
  const bool isTooSoon = now - lastTime < longestInterval || (isInSamePlace && now < readingEnd);
  const bool isRepeated = isTooSoon && (isInSamePlace || isSameObject);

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
  if (!hit) return false;
  if (hit == first) return true;
  const bool wasSeen = now - latestTime >= Input::longestDoubleClick;
  const bool isOnElement = key == Key::None && hit->Get<Element>();
  return wasSeen && !isOnElement;
}

void PressSeries::GiveTimeToRead() {
  constexpr double readingTime = 1.5;  // seconds; nobody reads a row and decides any faster
  readingEnd = Time::RealNow() + readingTime;
}

PressOrder PressSeries::Order() const {
  const double time = lastTime - startTime;
  if (time == 0) return PressOrder::First;
  return time < Input::longestDoubleClick ? PressOrder::DoubleClick : PressOrder::Later;
}

}  // namespace engine
