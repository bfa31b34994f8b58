#pragma once
#include <filesystem>

#include "game/world/floor/FloorPlan.h"

namespace rooms {

// What the floor of one kind of location is made of, as it was built.
struct Location {
  world::FloorPlan::Rooms common;
  std::shared_ptr<const world::RoomFile> smallest;

  std::shared_ptr<const world::RoomFile> Find(const world::RoomFile* room) const;
  bool HasPlace(world::ItemType type, float size) const;
};

Location ReadLocation(const std::filesystem::path& folder);

// How far a hero walks from one pack to the next, again and again on floors of many seeds.
std::vector<float> WalksBetweenPacks(const Location& location);

}  // namespace rooms
