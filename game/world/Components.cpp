#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/world/Level.h"
#include "game/world/PlayerRelativePositioner.h"
#include "game/world/RaycastHandler.h"
#include "game/world/Room.h"
#include "game/world/WorldGenerator.h"

void world::RegisterWorld() {
  engine::Register<InteractiveRoomItem, Level, PlayerRelativePositioner, RaycastHandler, Room, RoomItem,
                   WorldGenerator>();
}
