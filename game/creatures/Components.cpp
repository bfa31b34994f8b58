#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/creatures/NavData.h"
#include "game/creatures/Player.h"

void creatures::RegisterCreatures() {
  engine::Register<NavData, Player>();
}
