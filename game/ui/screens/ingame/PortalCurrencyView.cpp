/*
 * Turns the hero's scroll count into bar progress and passes a portal click on to the player,
 * setting a lock that the next Refresh clears.
 */
#include "game/ui/screens/ingame/PortalCurrencyView.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"

namespace ui {

void PortalCurrencyView::Refresh(bool teleportationEnabled) {
  isTeleportationEnabled = teleportationEnabled;
  buttonLocked = false;
  const int scrolls = app::App::Data().Player().GetSelectedCharacter().CurrentScrolls;
  const int needed = app::App::Game().Location()->ScrollsAmount;
  // 30 scrolls of 40 give 0.75, and 50 of 40 stay at 1. A location that needs none counts as full,
  // which also avoids a division by zero.
  progress = needed > 0 ? std::min(1.0f, static_cast<float>(scrolls) / static_cast<float>(needed)) : 1;
}

void PortalCurrencyView::OnPortalButtonClick() {
  if (!CanPress()) return;
  buttonLocked = true;
  app::App::Game().Player()->OpenPortal();
}

}  // namespace ui
