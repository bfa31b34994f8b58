#pragma once
#include <span>

#include "tools/rooms/RoomBuilder.h"

namespace rooms {

// What a room must be like to be walked through, fought in and looked at. The first fault is an error at its place.
void CheckRoom(const Blueprint& blueprint, const BuiltRoom& built);

// How far one walks from each door to the nearest pack; nothing in rooms without.
std::vector<float> WalksToPack(const world::RoomFile& room, std::span<const std::byte> navigation);

}  // namespace rooms
