/*
 * Supplies rooms and items to a dungeon without the game's content. Rooms are copied from
 * templates that are built on first use, and wait under their name for reuse once they are put
 * back. Items are made anew for each request and destroyed on return. The counters show what a
 * test hasn't given back.
 */
#include "tests/support/TestPools.h"

#include "engine/scene/Instantiate.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/TestRooms.h"

using namespace world;

std::vector<std::shared_ptr<const RoomFile>> TestRoomsPool::CommonRooms() {
  MakeTemplates();
  std::vector<std::shared_ptr<const RoomFile>> common;
  for (auto& [name, room] : rooms) {
    if (room->Type() == Room::Types::Common) common.push_back(room->SharedFile());
  }
  return common;
}

std::shared_ptr<const RoomFile> TestRoomsPool::MinimalRoom() {
  MakeTemplates();
  return rooms.at("room_end_MIN")->SharedFile();
}

void TestRoomsPool::MakeTemplates() {
  // Built only once, so placeholders must be filled before the first request for a room.
  if (!rooms.empty()) return;
  auto files = TestRooms();
  const std::vector<std::string> plain(6, "000000");
  // The type's name becomes the room's name, by which GetRoom finds it for a type.
  for (auto type : {RoomTypes::Boss, RoomTypes::Bonus, RoomTypes::Maze, RoomTypes::Tower})
    files.push_back(RoomFromText(std::string(engine::NameOf(type)), plain, type));
  for (auto& file : files) {
    file->Items = placeholders;
    rooms[file->Name] = &MakeRoomTemplate(templates, file, {});
  }
}

Room& TestRoomsPool::GetRoom(const std::string& name) {
  MakeTemplates();
  ++roomsOut;
  auto& available = pooled[name];
  // An unknown name throws here, from at().
  if (available.empty()) return engine::Instantiate(rooms.at(name)->Owner(), &Owner()).Need<Room>();
  Room* room = available.back();
  available.pop_back();
  room->OnGetFromPool();
  return *room;
}

Room& TestRoomsPool::GetRoom(RoomTypes type) {
  return GetRoom(std::string(engine::NameOf(type)));
}

void TestRoomsPool::PutRoom(Room& room) {
  --roomsOut;
  room.OnPutToPool();
  // The name in the file must equal the one asked for, or the room would never be found again.
  pooled[room.File().Name].push_back(&room);
}

RoomItem* TestItemsPool::GetItem(ItemType, engine::Vector2) {
  ++itemsOut;
  auto& item = Owner().AddChild("item").Add<RoomItem>();
  item.OnGetFromPool();
  return &item;
}

InteractiveRoomItem& TestItemsPool::GetInteractiveItem(config::InteractiveType) {
  ++itemsOut;
  auto& item = Owner().AddChild("chest").Add<InteractiveRoomItem>();
  item.OnGetFromPool();
  return item;
}

void TestItemsPool::PutItem(RoomItem& item) {
  --itemsOut;
  item.OnPutToPool();
  item.Owner().Destroy();
}
