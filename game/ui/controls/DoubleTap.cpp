#include "game/ui/controls/DoubleTap.h"

#include "engine/core/Time.h"

void ui::DoubleTap::Begin() {
  lastTap = engine::Time::RealNow();
}

bool ui::DoubleTap::IsSecond() {
  constexpr double maxInterval = 0.3;
  const double now = engine::Time::RealNow();
  if (now - lastTap < maxInterval) return true;
  lastTap = now;
  return false;
}
