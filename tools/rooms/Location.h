#pragma once
#include <filesystem>

#include "game/world/floor/FloorPlan.h"

namespace rooms {

// The built rooms that form the floors of one kind of location.
struct Location {
  world::FloorPlan::Rooms common;
  std::shared_ptr<const world::RoomFile> smallest;

  std::shared_ptr<const world::RoomFile> Find(const world::RoomFile* room) const;
  bool HasPlaceholder(world::ItemType type, float size) const;
};

Location ReadLocation(const std::filesystem::path& folder);

// The walking distances from one pack to the next, on floors with many different seeds.
std::vector<float> DistancesBetweenPacks(const Location& location);

}  // namespace rooms
