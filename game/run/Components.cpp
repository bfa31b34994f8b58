#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/run/PlayerRelativePositioner.h"
#include "game/run/RaycastHandler.h"
#include "game/run/Run.h"
#include "game/run/WorldGenerator.h"
#include "game/run/items/LootableItem.h"
#include "game/run/pools/ItemsResourcePool.h"
#include "game/run/pools/MonstersResourcePool.h"
#include "game/run/pools/RoomsResourcePool.h"

void run::RegisterRun() {
  engine::Register<ItemsResourcePool, LootableItem, MonstersResourcePool, PlayerRelativePositioner, RaycastHandler,
                   RoomsResourcePool, Run, WorldGenerator>();
}
