#pragma once
#include "engine/render/shapes/Mesh.h"

namespace world {

// One half of a bridge between two rooms of the plains, two cells wide. It leads from the bank at the edge of its cell,
// at -z, up to the middle of the bridge at +z, where the half of the next room begins. The variants differ only in
// their boards.
engine::Mesh HalfBridge(int variant);

}  // namespace world
