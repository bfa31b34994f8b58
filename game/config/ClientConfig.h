#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Record.h"

namespace config {

// The game's tables as the server sends them.
struct ClientConfig {
  int64_t lastModified = 0;
  std::string bodyLz4Base64;  // empty when the game holds the newest
  MEMBERS(lastModified, bodyLz4Base64)
};

}  // namespace config
