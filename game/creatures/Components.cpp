#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/creatures/Player.h"

void creatures::RegisterCreatures() {
  engine::Register<Player>();
}
