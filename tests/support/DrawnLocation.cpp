/*
 * Supplies a level with rooms drawn in text and with bare items, instead of the built content.
 * Templates are made on first use, and rooms are instantiated from them by name. Returned rooms
 * wait to be used again, while returned items are destroyed. The two counters follow what is
 * handed out and returned, so tests can tell whether a level gives everything back.
 */
#include "tests/support/DrawnLocation.h"

#include "engine/scene/Instantiate.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/DrawnRoom.h"

using namespace world;

std::vector<std::shared_ptr<const RoomFile>> DrawnLocation::CommonRooms() {
  MakeTemplates();
  std::vector<std::shared_ptr<const RoomFile>> common;
  for (auto& [name, room] : rooms) {
    if (room->Type() == Room::Types::Common) common.push_back(room->SharedFile());
  }
  return common;
}

std::shared_ptr<const RoomFile> DrawnLocation::MinimalRoom() {
  MakeTemplates();
  return rooms.at("room_end_MIN")->SharedFile();
}

void DrawnLocation::MakeTemplates() {
  // Made only once, so `places` has to be filled before the first room or list of rooms is
  // requested.
  if (!rooms.empty()) return;
  auto files = DrawnRooms();
  const std::vector<std::string> plain(6, "000000");
  for (auto type : {RoomTypes::Boss, RoomTypes::Bonus, RoomTypes::Maze, RoomTypes::Tower})
    files.push_back(DrawnRoom(std::string(engine::NameOf(type)), plain, type));
  for (auto& file : files) {
    file->Items = places;
    rooms[file->Name] = &MakeRoomTemplate(templates, file, {});
  }
}

Room& DrawnLocation::GetRoom(const std::string& name) {
  MakeTemplates();
  ++roomsOut;
  auto& ready = waiting[name];
  // Only a room that has waited gets OnGetFromPool; a new instance is returned as it is. An
  // unknown name throws.
  if (ready.empty()) return engine::Instantiate(rooms.at(name)->Owner(), &Owner()).Need<Room>();
  Room* room = ready.back();
  ready.pop_back();
  room->OnGetFromPool();
  return *room;
}

Room& DrawnLocation::GetRoom(RoomTypes type) {
  return GetRoom(std::string(engine::NameOf(type)));
}

void DrawnLocation::PutRoom(Room& room) {
  --roomsOut;
  room.OnPutToPool();
  // The file's name is also the key of its template, so the next GetRoom with this name finds the
  // room here.
  waiting[room.File().Name].push_back(&room);
}

RoomItem* DrawnLocation::GetRoomItem(ItemType, engine::Vector2) {
  ++itemsOut;
  auto& item = Owner().AddChild("thing").Add<RoomItem>();
  item.OnGetFromPool();
  return &item;
}

InteractiveRoomItem* DrawnLocation::GetInteractiveRoomItem(config::InteractiveType) {
  ++itemsOut;
  auto& item = Owner().AddChild("chest").Add<InteractiveRoomItem>();
  item.OnGetFromPool();
  return &item;
}

void DrawnLocation::PutRoomItem(RoomItem& item) {
  --itemsOut;
  item.OnPutToPool();
  item.Owner().Destroy();
}
