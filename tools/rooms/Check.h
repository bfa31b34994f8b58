#pragma once
#include <span>

#include "tools/rooms/RoomBuilder.h"

namespace rooms {

// Checks that a room can be walked through, fought in and looked at. Throws at the first fault, with its position.
void CheckRoom(const Blueprint& blueprint, const BuiltRoom& built);

// The walking distance from each door to the nearest pack. Empty for rooms without packs.
std::vector<float> DistancesToPacks(const world::RoomFile& room, std::span<const std::byte> navigation);

}  // namespace rooms
