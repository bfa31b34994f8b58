/*
 * Hands the component classes of the level code to the engine's registration in one call.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/level/Level.h"
#include "game/level/PlayerRelativePositioner.h"
#include "game/level/RaycastHandler.h"
#include "game/level/WorldGenerator.h"
#include "game/level/items/LootableItem.h"
#include "game/level/pools/ItemsResourcePool.h"
#include "game/level/pools/MonstersResourcePool.h"
#include "game/level/pools/RoomsResourcePool.h"

void level::RegisterLevel() {
  // The classes are template arguments, so a new one needs its header included above as well as
  // its name here.
  engine::Register<ItemsResourcePool, Level, LootableItem, MonstersResourcePool, PlayerRelativePositioner,
                   RaycastHandler, RoomsResourcePool, WorldGenerator>();
}
