/*
 * Registers the tower's components with the engine in a single call, so a new component for these
 * screens belongs in this list.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/tower/FloorRewardsWindow.h"
#include "game/ui/screens/tower/TowerDoor.h"
#include "game/ui/screens/tower/TowerFloorView.h"
#include "game/ui/screens/tower/TowerScreen.h"
#include "game/ui/screens/tower/TowerWall.h"

void ui::RegisterTower() {
  engine::Register<FloorRewardsWindow, TowerDoor, TowerFloorView, TowerScreen, TowerWall>();
}
