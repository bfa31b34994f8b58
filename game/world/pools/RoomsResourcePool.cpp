/*
 * Hands out room copies from queues, and makes another copy when a queue is empty. PreloadPrefabs
 * must run first, because it finds the holder of the templates; until then, GetRoom throws. Rooms
 * that are put back join the end of their queue, except the boss room, which never leaves its own
 * field.
 */
#include "game/world/pools/RoomsResourcePool.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/world/pools/RoomsResourceHolder.h"
#include "game/world/rooms/Room.h"

namespace world {

namespace {

constexpr int commonRoomsCount = 1;
constexpr int minRoomsCount = 2;  // they may be used twice in a row
constexpr int endRoomsCount = 8;
constexpr size_t bonusRoomsCount = 3;

// The smallest dead ends close off every spare door, so many of them are in use at the same time.
int GetPrefabsCount(const Room& room) {
  // Case matters here: a name with both "MIN" and "end" gets 8 copies, one with just "MIN" gets 2,
  // and any other gets 1, even if it contains "end".
  const std::string& name = room.Owner().Name();
  if (name.find("MIN") == std::string::npos) return commonRoomsCount;
  return name.find("end") == std::string::npos ? minRoomsCount : endRoomsCount;
}

}  // namespace

engine::Routine RoomsResourcePool::PreloadPrefabs() {
  resourceHolder = Owner().Need<RoomsResourceHolder>();
  // A theme without a boss room has no template to copy, so it must be skipped.
  if (!resourceHolder->RoomsOf(RoomTypes::Boss).empty()) GetRoom(RoomTypes::Boss);  // creates it
  PreloadBonusRooms();
  for (auto& original : resourceHolder->RoomsOf(RoomTypes::Common)) {
    for (int i = 0; i < GetPrefabsCount(*original); ++i) {
      common[original->resourcePath].push_back(MakeCopy(*original, Owner()));
      // Spreads the work, with one common room per frame.
      co_await engine::EndOfFrame();
    }
  }
}

void RoomsResourcePool::PreloadBonusRooms() {
  std::vector<std::pair<int, engine::Ref<Room>>> drawn;
  for (auto& original : resourceHolder->RoomsOf(RoomTypes::Bonus))
    drawn.emplace_back(resourceHolder->GameRnd().Next(), original);
  if (drawn.empty()) return;
  // Sorting by random numbers shuffles the templates. Equal numbers keep the order of the
  // templates, so the same random state gives the same result.
  std::ranges::stable_sort(drawn, {}, [](auto& entry) { return entry.first; });
  // With two templates, the copies are made from the first, the second and the first again. With
  // five, the last two are left out.
  for (size_t i = 0; i < bonusRoomsCount; ++i)
    special[RoomTypes::Bonus].push_back(MakeCopy(*drawn[i % drawn.size()].second, Owner()));
}

const RoomsResourceHolder& RoomsResourcePool::Originals(std::string_view requested) const {
  if (resourceHolder) return *resourceHolder;
  throw std::logic_error(fmt::format("Getting {} before RoomsResourcePool initialization", requested));
}

Room& RoomsResourcePool::GetRoom(const std::string& path) {
  const RoomsResourceHolder& originals = Originals("room");
  // An address without a queue gets an empty one here, which leads to a new copy.
  Room* copy = TakeFirst(common[path]);
  return copy ? *copy : MakeCopy(originals.GetRoom(path), Owner());
}

Room& RoomsResourcePool::GetRoom(RoomTypes type) {
  const RoomsResourceHolder& originals = Originals(engine::Lowered(engine::NameOf(type)) + " room");
  if (type == RoomTypes::Boss) {
    if (!bossRoom) bossRoom = MakeCopy(originals.GetRoom(type), Owner());
    return *bossRoom;
  }
  // Of the types that get here, only bonus rooms are preloaded. Others are copied on first use,
  // and reused once they have been put back.
  Room* copy = TakeFirst(special[type]);
  return copy ? *copy : MakeCopy(originals.GetRoom(type), Owner());
}

void RoomsResourcePool::PutRoom(Room& room) {
  if (bossRoom == &room) return;
  if (room.Type() == RoomTypes::Common) return common[room.resourcePath].push_back(room);
  // A boss room other than `bossRoom` must have been taken as a maze.
  special[room.Type() == RoomTypes::Boss ? RoomTypes::Maze : room.Type()].push_back(room);
}

}  // namespace world
