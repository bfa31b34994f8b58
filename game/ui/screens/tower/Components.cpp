#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/tower/FloorRewardsView.h"
#include "game/ui/screens/tower/TowerDoor.h"
#include "game/ui/screens/tower/TowerFloorView.h"
#include "game/ui/screens/tower/TowerInterface.h"
#include "game/ui/screens/tower/TowerWall.h"

void ui::RegisterTower() {
  engine::Register<FloorRewardsView, TowerDoor, TowerFloorView, TowerInterface, TowerWall>();
}
