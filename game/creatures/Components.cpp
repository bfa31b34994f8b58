#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/creatures/Companion.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/NavData.h"
#include "game/creatures/OrdinaryMonster.h"
#include "game/creatures/Player.h"
#include "game/creatures/RangedMonster.h"
#include "game/creatures/WwiseBaseCreature.h"
#include "game/creatures/ZergMonster.h"

void creatures::RegisterCreatures() {
  engine::Register<BaseMonster, Companion, CreatureController, NavData, OrdinaryMonster, Player, RangedMonster,
                   WwiseBaseCreature, ZergMonster>();
}
