#pragma once
#include <span>

namespace engine {

// Replaces what the bound buffer holds. In small pieces: the driver's own thread takes those over at once, while for a
// large one the game would have to wait until all drawing before it is done.
void Upload(unsigned target, std::span<const std::byte> data, unsigned usage);

}  // namespace engine
