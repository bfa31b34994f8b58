/*
 * Keeps a label at the whole seconds left in the current fight, read again in every late update,
 * while Refresh hides the view in towers and at locations without a time limit.
 */
#include "game/ui/screens/hud/FightTimerView.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"

namespace ui {

void FightTimerView::Describe(engine::Description<FightTimerView>& d) {
  FIELDS(timer);
}

void FightTimerView::Refresh() {
  const config::Location& location = *app::App::Game().Location();
  Owner().SetActive(location.fightTime > 0 && !location.AsTower());
}

void FightTimerView::OnLateUpdate() {
  // Rounded up, so 0.2 s still reads 1, and 0 means that no time is left or that the fight has
  // none to give.
  const int seconds = static_cast<int>(std::ceil(app::App::Game().fight.TimeLeft().value_or(0)));
  if (seconds != std::exchange(shown, seconds)) timer->SetText(std::to_string(seconds));
}

}  // namespace ui
