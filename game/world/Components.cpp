#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "game/world/PlayerRelativePositioner.h"
#include "game/world/RaycastHandler.h"
#include "game/world/items/LootableItem.h"
#include "game/world/level/Level.h"
#include "game/world/level/WorldGenerator.h"
#include "game/world/pools/ItemsResourcePool.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/pools/MonstersLocalPool.h"
#include "game/world/pools/RoomsResourceHolder.h"
#include "game/world/pools/RoomsResourcePool.h"
#include "game/world/rooms/Room.h"
#include "game/world/scenery/Bedrock.h"
#include "game/world/scenery/StoneHall.h"

void world::RegisterWorld() {
  presentation::StringFromEnum::Register<config::InteractiveType>("InteractiveType");
  presentation::StringFromEnum::Register<ItemType>("ItemType");
  engine::Register<Bedrock, InteractiveRoomItem, ItemsResourceHolder, ItemsResourcePool, Level, LocationLocalPool,
                   LootableItem, MonstersLocalPool, MonstersResourceHolder, MonstersResourcePool,
                   PlayerRelativePositioner, RaycastHandler, Room, RoomItem, RoomsResourceHolder, RoomsResourcePool,
                   StoneHall, WorldGenerator>();
}
