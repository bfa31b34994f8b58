/*
 * Compares the real time of each tap with the previous tap and with the first of its quick series.
 */
#include "game/ui/controls/DoubleTap.h"

#include <utility>

#include "engine/core/Time.h"

void ui::DoubleTap::Begin() {
  firstTap = lastTap = engine::Time::RealNow();
}

// With `longest` = 0.3 and taps at 5.0, 5.2 and 5.4 s, only the second is ignored: the third is
// quick too, but 0.4 s after the first.
bool ui::DoubleTap::IsSecond() {
  constexpr double maxInterval = 0.3;
  const double previousTap = std::exchange(lastTap, engine::Time::RealNow());
  const bool isQuick = lastTap - previousTap < maxInterval;
  if (!isQuick) firstTap = lastTap;
  return isQuick && lastTap - firstTap < longest;
}
