#pragma once
#include <string>

namespace engine {

// Unique, unguessable hex digits. They don't come from the game's random generators, whose output repeats with the
// seed.
std::string UniqueId(size_t bytes = 16);

}  // namespace engine
