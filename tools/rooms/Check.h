#pragma once
#include "tools/rooms/RoomBuilder.h"

namespace rooms {

// What a room must be like to be walked through, fought in and looked at. The first fault is an error at its place.
void CheckRoom(const Blueprint& blueprint, const BuiltRoom& built);

// How far one walks from each door to the nearest pack.
std::vector<float> WalksToPack(const BuiltRoom& built);

}  // namespace rooms
