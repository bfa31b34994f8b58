#pragma once
#include <filesystem>

#include "game/world/floorplan/FloorPlan.h"

namespace rooms {

// The built rooms of a theme that dungeons consist of.
struct ThemeRooms {
  world::FloorPlan::Rooms common;
  std::shared_ptr<const world::RoomFile> smallest;

  std::shared_ptr<const world::RoomFile> Find(const world::RoomFile* room) const;
  bool HasPlaceholder(world::ItemType type, float size) const;
};

ThemeRooms ReadThemeRooms(const std::filesystem::path& folder);

// The walking distances from one pack to the next, in dungeons with many different seeds.
std::vector<float> DistancesBetweenPacks(const ThemeRooms& theme);

}  // namespace rooms
