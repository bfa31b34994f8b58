/*
 * Turns random bytes from libsodium into two hex digits each, so 16 bytes give 32 digits.
 */
#include "engine/data/UniqueId.h"

#include <fmt/format.h>
#include <sodium.h>

namespace engine {

std::string UniqueId(size_t bytes) {
  std::string random(bytes, '\0'), digits;
  randombytes_buf(random.data(), bytes);
  for (const char byte : random) digits += fmt::format("{:02x}", static_cast<unsigned char>(byte));
  return digits;
}

}  // namespace engine
