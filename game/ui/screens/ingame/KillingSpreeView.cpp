/*
 * Counts kills in a series. AddKill builds on Kills(), so an expired series starts again at 1.
 */
#include "game/ui/screens/ingame/KillingSpreeView.h"

#include "engine/core/Time.h"

namespace ui {

namespace {
constexpr double waitForNextKillDuration = 3;
}

void KillingSpreeView::AddKill() {
  kills = Kills() + 1;
  lastKillTime = engine::Time::Now();
}

int KillingSpreeView::Kills() const {
  return lastKillTime + waitForNextKillDuration < engine::Time::Now() ? 0 : kills;
}

}  // namespace ui
