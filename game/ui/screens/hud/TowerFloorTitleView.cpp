/*
 * Shows the tower floor and its countdown. Refresh hides the view outside the tower and sets the
 * title; OnLateUpdate then writes the bar and timer while the fight runs.
 */
#include "game/ui/screens/hud/TowerFloorTitleView.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/common/Names.h"

namespace ui {

using engine::Translate;

void TowerFloorTitleView::Describe(engine::Description<TowerFloorTitleView>& d) {
  FIELDS(floorTitle, timer, slider);
}

void TowerFloorTitleView::Refresh() {
  const config::TowerLocation* floor = app::App::Game().Location()->AsTower();
  Owner().SetActive(floor);
  if (!floor) return;
  // No countdown value is -1, so the next OnLateUpdate surely writes the timer.
  shown = -1;
  floorTitle->SetText(fmt::format("{} · {}", Translate("location_tower"), FloorText(floor->towerFloor)));
}

void TowerFloorTitleView::OnLateUpdate() {
  const float timeLeft = app::App::Game().fight.TimeLeft().value_or(0);
  slider->SetAmount(timeLeft / app::App::Game().Location()->fightTime);
  // Rounded up: 12.3 s left reads 13, and 0 appears only once the time is out.
  const int seconds = static_cast<int>(std::ceil(timeLeft));
  if (seconds != std::exchange(shown, seconds)) timer->SetText(Translate("location_tower_timer_format", seconds));
}

}  // namespace ui
