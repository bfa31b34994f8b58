/*
 * Shows the whole seconds left of a fight and rewrites the label only when that number changes.
 */
#include "game/ui/screens/ingame/SimpleTimerView.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"

namespace ui {

void SimpleTimerView::Describe(engine::Description<SimpleTimerView>& d) {
  FIELDS(timer);
}

void SimpleTimerView::Refresh() {
  const config::Location& location = *app::App::Game().Location();
  Owner().SetActive(location.FightTime > 0 && !location.AsTower());
}

void SimpleTimerView::OnLateUpdate() {
  // Rounds up, so 0.2 seconds still read as 1. A fight that gives no time left counts as 0.
  const int seconds = static_cast<int>(std::ceil(app::App::Game().Fight.TimeLeft().value_or(0)));
  if (seconds != std::exchange(shown, seconds)) timer->SetText(std::to_string(seconds));
}

}  // namespace ui
