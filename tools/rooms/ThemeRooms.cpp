/*
 * Loads the common rooms of a theme and measures how far players walk between packs in dungeons
 * planned from them. The measuring also reads each room's navigation mesh from the built content,
 * so that must have been written before.
 */
#include "tools/rooms/ThemeRooms.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "tools/rooms/Check.h"

namespace rooms {

ThemeRooms ReadThemeRooms(const std::filesystem::path& folder) {
  ThemeRooms theme;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    if (file.path().extension() != ".room") continue;
    const auto room = world::ReadRoomFile(file.path());
    if (room->Type != world::RoomTypes::Common) continue;
    theme.common.push_back(room);
    if (room->Name.find("MIN") != std::string::npos) theme.smallest = room;
  }
  if (!theme.smallest)
    throw std::runtime_error(folder.string() + ": expected a smallest dead end, with MIN in its name");
  // The order of a directory listing is unspecified. Sorting gives the planner the same list each
  // time, so a seed means the same dungeon.
  std::ranges::sort(theme.common, {}, &world::RoomFile::Name);
  return theme;
}

std::shared_ptr<const world::RoomFile> ThemeRooms::Find(const world::RoomFile* room) const {
  // Compares addresses, not names, so the pointer must come from a room in this list.
  return *std::ranges::find(common, room, [](const auto& file) { return file.get(); });
}

bool ThemeRooms::HasPlaceholder(world::ItemType type, float size) const {
  return std::ranges::any_of(common, [&](const auto& room) {
    return std::ranges::any_of(room->Items, [&](const world::RoomItemPlaceholder& item) {
      return item.itemType == type && item.size == engine::Vector2(size, size);
    });
  });
}

std::vector<float> DistancesBetweenPacks(const ThemeRooms& theme) {
  std::map<const world::RoomFile*, std::vector<float>> toPack;
  for (const auto& room : theme.common) {
    const std::string mesh = engine::Files(engine::BuiltContentFolder()).Read(world::NavGraphPath(*room));
    toPack[room.get()] = DistancesToPacks(*room, std::as_bytes(std::span(mesh)));
  }

  constexpr int dungeons = 50, length = 20;
  std::vector<float> distances;
  // Fixed seeds make the result repeatable: 50 dungeons with 20 steps each give at most 1000
  // distances.
  for (int seed = 0; seed < dungeons; ++seed) {
    engine::Random random(seed);
    world::FloorPlan plan(theme.common, theme.smallest, random);
    plan.PlanFirstRoom();
    for (int i = 0; i < length; ++i) {
      plan.PlanNextRoom();
      const world::DirectedEdge& back = plan.PlannedRooms().Last()->toPrevMainRoom;
      // A map keeps references valid when entries are added, so the second lookup can't disturb
      // the first.
      const auto &before = toPack[back.to->roomRotation->room], &after = toPack[back.from->roomRotation->room];
      if (before.empty() || after.empty()) continue;
      // From the pack to the door between the rooms, and on from there: 12 units before it and 8
      // behind it make 20.
      distances.push_back(before[static_cast<size_t>(back.toDoor->Index)] +
                          after[static_cast<size_t>(back.fromDoor->Index)]);
    }
  }
  return distances;
}

}  // namespace rooms
