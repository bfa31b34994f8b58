#include "game/ui/controls/DoubleTap.h"

#include "engine/core/Time.h"

void ui::DoubleTap::Begin() {
  last = engine::Time::RealNow();
}

bool ui::DoubleTap::IsSecond() {
  constexpr double longest = 0.3;
  const double now = engine::Time::RealNow();
  if (now - last < longest) return true;
  last = now;
  return false;
}
