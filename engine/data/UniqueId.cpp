#include "engine/data/UniqueId.h"

#include <fmt/format.h>
#include <sodium.h>

namespace engine {

std::string UniqueId(size_t bytes) {
  std::string drawn(bytes, '\0'), digits;
  randombytes_buf(drawn.data(), bytes);
  for (const char byte : drawn) digits += fmt::format("{:02x}", static_cast<unsigned char>(byte));
  return digits;
}

}  // namespace engine
