#pragma once
#include "engine/core/Vector.h"

namespace world {

// A number for the cell with this centre, to choose one of several models: `models[CellHash(centre) % 3]`.
// With 3 or 5 models, cells that share a side always get different ones.
unsigned CellHash(engine::Vector2 centre);

}  // namespace world
