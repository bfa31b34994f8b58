#include "game/level/pools/RoomsResourcePool.h"

#include "engine/core/Random.h"
#include "game/level/pools/RoomsResourceHolder.h"
#include "game/world/rooms/Room.h"

namespace level {

using world::Room;
using world::RoomTypes;

namespace {

// How many copies of a common room to make in advance. The names of rooms say what they are: the smallest branch of the
// mineshaft is called mineshaft_room_end_MIN.
int CountOfCopies(const Room& original) {
  const std::string& name = original.Owner().Name();
  const bool isSmallest = name.find("MIN") != std::string::npos;
  const bool isBranch = name.find("end") != std::string::npos;
  if (isSmallest && isBranch) return 8;  // fits behind every exit, so there may be many at the same time
  if (isSmallest) return 2;              // may be used twice in a row
  return 1;
}

}  // namespace

const RoomsResourceHolder& RoomsResourcePool::Originals() const {
  return Owner().Need<RoomsResourceHolder>();
}

engine::Routine RoomsResourcePool::MakeCopies() {
  const RoomsResourceHolder& originals = Originals();
  const bool hasBossRooms = !originals.RoomsOf(RoomTypes::Boss).empty();
  if (hasBossRooms) bossRoom = MakeCopy(originals.GetRoom(RoomTypes::Boss), Owner());
  PreloadBonusRooms();
  for (const auto& original : originals.RoomsOf(RoomTypes::Common)) {
    for (int i = 0; i < CountOfCopies(*original); ++i) {
      common[original->resourcePath].push_back(MakeCopy(*original, Owner()));
      co_await engine::EndOfFrame();
    }
  }
}

// A run uses its bonus rooms in turn, in random order.
void RoomsResourcePool::PreloadBonusRooms() {
  const RoomsResourceHolder& originals = Originals();
  std::multimap<int, engine::Ref<Room>> shuffled;  // sorted by random numbers
  for (const auto& original : originals.RoomsOf(RoomTypes::Bonus))
    shuffled.emplace(originals.GameRnd().Next(), original);
  if (shuffled.empty()) return;

  constexpr int count = 3;  // if there are fewer originals, they are repeated
  auto next = shuffled.begin();
  for (int i = 0; i < count; ++i) {
    special[RoomTypes::Bonus].push_back(MakeCopy(*next->second, Owner()));
    if (++next == shuffled.end()) next = shuffled.begin();
  }
}

Room& RoomsResourcePool::GetRoom(const std::string& path) {
  Room* copy = TakeFirst(common[path]);
  return copy ? *copy : MakeCopy(Originals().GetRoom(path), Owner());
}

Room& RoomsResourcePool::GetRoom(RoomTypes type) {
  if (type == RoomTypes::Boss && bossRoom) return *bossRoom;
  Room* copy = TakeFirst(special[type]);
  return copy ? *copy : MakeCopy(Originals().GetRoom(type), Owner());
}

void RoomsResourcePool::PutRoom(Room& room) {
  if (&room == bossRoom.Get()) return;  // not kept in a list: `GetRoom` always returns this one
  if (room.Type() == RoomTypes::Common) return common[room.resourcePath].push_back(room);

  // Mazes also use the templates of boss rooms. So any other boss room was taken out as a maze room.
  const RoomTypes usedAs = room.Type() == RoomTypes::Boss ? RoomTypes::Maze : room.Type();
  special[usedAs].push_back(room);
}

}  // namespace level
