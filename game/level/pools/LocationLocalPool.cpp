/*
 * Gives out the rooms and items of a location, switching their state as they enter and leave the
 * pools, and spawns bosses separately. `Init` has to come first, then the two loading steps, since
 * each of them also finds the pool that the later calls use. On the way out, an object is taken
 * from its pool and then activated; on the way back, it is told first and then stored. Bosses
 * bypass the pools and arrive asynchronously through an operation.
 */
#include "game/level/pools/LocationLocalPool.h"

#include "engine/scene/Instantiate.h"
#include "game/assets/ResourceManager.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/level/pools/ItemsResourcePool.h"
#include "game/level/pools/ResAddresses.h"
#include "game/level/pools/RoomsResourcePool.h"
#include "game/world/rooms/Room.h"

namespace level {

using world::InteractiveRoomItem;
using world::ItemType;
using world::Room;
using world::RoomFile;
using world::RoomItem;
using world::RoomTypes;

namespace {

// Returns the same object with its own static type, so that rooms, items and interactive items can
// all be activated within a return statement.
template <class T>
T& Activated(T& pooled) {
  pooled.OnGetFromPool();
  return pooled;
}

}  // namespace

// Loading

void LocationLocalPool::Init(const LocationContext& context) {
  // Keeps a pointer to the resource manager, not to the context, which may be gone after this
  // call. `SpawnBoss` needs it.
  resources = &context.resources;
  for (LocationPool* pool : Owner().All<LocationPool>()) pool->Init(context);
}

engine::Routine LocationLocalPool::LoadRooms() {
  // This isn't a coroutine, so the pool is found as soon as the method is called, while the
  // returned routine does the loading.
  roomsResourcePool = Owner().Need<RoomsResourcePool>();
  return roomsResourcePool->Load();
}
engine::Routine LocationLocalPool::LoadItems() {
  itemsResourcePool = Owner().Need<ItemsResourcePool>();
  return itemsResourcePool->Load();
}

// Rooms

std::vector<std::shared_ptr<const RoomFile>> LocationLocalPool::CommonRooms() {
  std::vector<std::shared_ptr<const RoomFile>> files;
  // Reads the files of the templates, so planning a floor takes no copies out of the pool.
  for (auto& room : roomsResourcePool->TemplatesOf(RoomTypes::Common)) files.push_back(room->SharedFile());
  return files;
}

std::shared_ptr<const RoomFile> LocationLocalPool::MinimalRoom() {
  return roomsResourcePool->Template(ResAddresses::GetMinimalRoomPath(roomsResourcePool->LevelClass)).SharedFile();
}

Room& LocationLocalPool::GetRoom(const std::string& name) {
  // The pool finds common rooms by address, so the name is converted first: "a" becomes
  // "Rooms/a.prefab".
  return Activated(roomsResourcePool->GetRoom(ResAddresses::GetRoomAddress(name)));
}
Room& LocationLocalPool::GetRoom(RoomTypes type) {
  return Activated(roomsResourcePool->GetRoom(type));
}

void LocationLocalPool::PutRoom(Room& room) {
  // Comes before the pool gets the room, because its lists may hold only inactive objects.
  room.OnPutToPool();
  roomsResourcePool->PutRoom(room);
}

// Items

RoomItem* LocationLocalPool::GetRoomItem(ItemType type, engine::Vector2 size) {
  RoomItem* item = itemsResourcePool->GetItem(type, size);
  return item ? &Activated(*item) : nullptr;
}

InteractiveRoomItem* LocationLocalPool::GetInteractiveRoomItem(config::InteractiveType type) {
  // Never null, unlike `GetRoomItem`: the pool returns a reference, making a copy if it has none
  // left.
  return &Activated(itemsResourcePool->GetInteractiveItem(type));
}

void LocationLocalPool::PutRoomItem(RoomItem& item) {
  item.OnPutToPool();
  itemsResourcePool->PutItem(item);
}

// Bosses

engine::Operation<LocationLocalPool::Boss> LocationLocalPool::SpawnBoss(const std::string& address) {
  const engine::Operation<Boss> result;
  // The caller gets the operation at once, and `CopyBoss` completes it later. That is why
  // `CopyBoss` takes its parameters by value: it can still be waiting when the locals here are
  // gone.
  CopyBoss(resources->LoadAt(address), result);
  return result;
}

engine::Routine LocationLocalPool::CopyBoss(engine::Operation<engine::Ref<engine::Object>> original,
                                            engine::Operation<Boss> result) {
  co_await original;
  // Errors are passed on through `result`, so whoever waits for the boss learns of a failed load
  // or an asset without a monster.
  if (original.Failed()) {
    result.Fail(original.Error());
  } else if (!original.Value()->Get<creatures::BaseMonster>()) {
    result.Fail("Obtained asset is not a monster!");
  } else {
    engine::Object& copy =
        engine::Instantiate(*original.Value(), &Owner(), [](engine::Object& boss) { boss.SetActive(false); });
    result.Succeed(copy.Need<creatures::BaseMonster>());
  }
}

}  // namespace level
