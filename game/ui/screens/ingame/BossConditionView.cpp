/*
 * Stores which boss the view shows and whether it is active.
 */
#include "game/ui/screens/ingame/BossConditionView.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/world/level/Level.h"

namespace ui {

void BossConditionView::Refresh(bool active) {
  // The level is read even when active is false, so there must be one.
  Refresh(active, app::App::Game().Level()->Boss());
}

void BossConditionView::Refresh(bool active, creatures::BaseMonster* shown) {
  isActive = active;
  boss = shown;
}

}  // namespace ui
