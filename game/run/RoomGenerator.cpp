/*
 * Moves rooms between the pools and the world. A room is first fetched and placed, then filled
 * through its node, and finally put back. The flag isEmpty links the last two steps: filling sets
 * it to false, and only then are the room's contents returned before the room itself.
 */
#include "game/run/RoomGenerator.h"

#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/run/pools/MonsterPool.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/run/pools/RoomPool.h"
#include "game/world/floorplan/RoomGraph.h"

namespace run {

using world::PlacedRooms;
using world::Room;
using world::RoomItem;
using world::RoomItemSlot;
using world::RoomNode;
using world::RoomRotation;
using world::RoomTypes;

RoomGenerator::RoomGenerator(const PlacedRooms& placedRooms, const RunContext& context)
    : context(context), itemsGenerator(placedRooms, context) {
  const bool hasMonsters = !context.game.Location()->monsterSignatures.empty();
  if (hasMonsters) enemiesGenerator = std::make_unique<EnemiesGenerator>(context);
}

Room& RoomGenerator::GetRoom(const RoomRotation& roomRotation, engine::Vector2 position, float height) {
  Room& room = context.rooms->GetRoom(roomRotation.room->Name);
  room.Place(roomRotation, position, height);
  return room;
}

Room& RoomGenerator::GetRoom(RoomTypes type, engine::Vector2 position) {
  Room& room = context.rooms->GetRoom(type);
  // Special rooms aren't fitted to a neighbour's door, so the first rotation will do; the room's
  // file must have one.
  room.Place(room.File().rotations[0], position, 0);
  return room;
}

void RoomGenerator::FillRoom(const RoomNode& node, bool isEnemiesRequired) {
  Room& room = *node.Room();
  itemsGenerator.Spawn(node, context.game.worldRnd.Next());
  // The boss comes even if isEnemiesRequired is false or the location has no monster signatures.
  if (room.IsBossRoom())
    SpawnBoss(room, context);
  else if (enemiesGenerator && isEnemiesRequired)
    enemiesGenerator->Spawn(node, context.game.worldRnd.Next());
  room.isEmpty = false;
}

void RoomGenerator::PutBack(Room& room) {
  // Branches of the main path are marked empty when they are placed, so they skip this.
  if (!room.isEmpty) Clear(room);
  context.rooms->PutRoom(room);
}

// All monsters have to go, dead or alive, so that none wakes up when the room is reused.
void RoomGenerator::Clear(Room& room) {
  for (creatures::BaseMonster* monster : creatures::MonstersIn(room).All()) context.monsters->Put(*monster);
  for (RoomItemSlot& slot : room.items) {
    RoomItem* item = slot.spawnedItem.Get();
    // A slot has no item if the pool had none to give.
    if (!item) continue;
    if (slot.IsStatic())
      item->OnPutToPool();  // but it stays in the room
    else
      context.items->PutItem(*item);
  }
}

}  // namespace run
