#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/presentation/StringFromEnum.h"
#include "game/world/Level.h"
#include "game/world/LootableItem.h"
#include "game/world/PlayerRelativePositioner.h"
#include "game/world/Portal.h"
#include "game/world/RaycastHandler.h"
#include "game/world/Room.h"
#include "game/world/WorldGenerator.h"

void world::RegisterWorld() {
  presentation::StringFromEnum::Register<InteractiveType>("InteractiveType");
  presentation::StringFromEnum::Register<ItemType>("ItemType");
  engine::Register<InteractiveRoomItem, Level, LootableItem, PlayerRelativePositioner, Portal, RaycastHandler, Room,
                   RoomItem, WorldGenerator>();
}
