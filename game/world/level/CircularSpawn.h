#pragma once
#include <functional>
#include <vector>

#include "engine/core/Vector.h"

namespace world {

// Places for a pack around a thing: ring after ring, where one can stand. Radius is that of one member. Where there is
// little room there may be fewer than asked for.
std::vector<engine::Vector2> CircularSpawn(engine::Vector2 position, float radius, int count,
                                           const std::function<bool(engine::Vector2 place)>& checkPosition);

}  // namespace world
