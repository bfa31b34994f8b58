/*
 * Registers two enums with the string converter under the names given here, then five scene
 * component types with the engine, all in one call to RegisterWorld().
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "game/world/items/InteractiveRoomItem.h"
#include "game/world/rooms/Room.h"
#include "game/world/scenery/Bedrock.h"
#include "game/world/scenery/StoneHall.h"

void world::RegisterWorld() {
  presentation::StringFromEnum::Register<config::InteractiveType>("InteractiveType");
  presentation::StringFromEnum::Register<ItemType>("ItemType");
  engine::Register<Bedrock, InteractiveRoomItem, Room, RoomItem, StoneHall>();
}
