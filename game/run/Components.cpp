/*
 * Registers the component classes of a run, from pools and loot to the world generator, with the
 * engine in one call.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/run/DungeonInput.h"
#include "game/run/HeroFollower.h"
#include "game/run/Run.h"
#include "game/run/WorldGenerator.h"
#include "game/run/items/LootDrop.h"
#include "game/run/pools/MonsterPool.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/run/pools/RoomPool.h"

void run::RegisterRun() {
  engine::Register<RoomItemPool, LootDrop, MonsterPool, HeroFollower, DungeonInput, RoomPool, Run, WorldGenerator>();
}
