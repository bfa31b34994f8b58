/*
 * Passes holder and pool components of this namespace to the engine's registration in a single
 * call, with the classes given as template arguments.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/assets/ItemsResourcePool.h"
#include "game/assets/LocationLocalPool.h"
#include "game/assets/MonstersLocalPool.h"
#include "game/assets/RoomsResourceHolder.h"
#include "game/assets/RoomsResourcePool.h"

void assets::RegisterAssets() {
  engine::Register<ItemsResourceHolder, ItemsResourcePool, LocationLocalPool, MonstersLocalPool, MonstersResourceHolder,
                   MonstersResourcePool, RoomsResourceHolder, RoomsResourcePool>();
}
