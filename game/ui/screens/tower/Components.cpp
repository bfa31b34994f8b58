#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/tower/TowerDoor.h"
#include "game/ui/screens/tower/TowerFloorView.h"
#include "game/ui/screens/tower/TowerInterface.h"
#include "game/ui/screens/tower/TowerLevelView.h"
#include "game/ui/screens/tower/TowerWall.h"

void ui::RegisterTower() {
  engine::Register<TowerDoor, TowerFloorView, TowerInterface, TowerLevelView, TowerWall>();
}
