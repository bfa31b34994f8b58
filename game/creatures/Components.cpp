#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/creatures/BaseMonster.h"
#include "game/creatures/Companion.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/NavData.h"
#include "game/creatures/Player.h"
#include "game/creatures/WwiseBaseCreature.h"

void creatures::RegisterCreatures() {
  engine::Register<BaseMonster, Companion, CreatureController, NavData, Player, WwiseBaseCreature>();
}
