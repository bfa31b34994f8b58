#pragma once
#include "engine/render/shapes/Mesh.h"

namespace world {

// One half of a bridge between two rooms, where rivers take the place of walls. It is one cell long and two cells wide.
// Seen from the side:
//
//             _____.-----.-----._____
//   ____.----'           |           '----.____
//   bank      this half  |  half of the     bank
//       -z             +z   next room
//
// The variants differ only in their boards.
engine::Mesh HalfBridge(int variant);

}  // namespace world
