#pragma once
#include <string>

namespace engine {

// Digits that nobody else has and nobody can guess. They don't come from the game's dice, which a seed repeats.
std::string UniqueId(size_t bytes = 16);

}  // namespace engine
