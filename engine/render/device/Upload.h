#pragma once
#include <span>

namespace engine {

// Replaces the contents of the bound buffer. Uploads in small chunks: a driver with its own thread accepts those
// immediately, whereas a large one would block the game until all earlier drawing is done.
void Upload(unsigned target, std::span<const std::byte> data, unsigned usage);

}  // namespace engine
