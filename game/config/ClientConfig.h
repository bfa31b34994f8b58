#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Record.h"

namespace config {

// The game tables as sent by the server.
struct ClientConfig {
  int64_t lastModified = 0;
  std::string bodyLz4Base64;  // empty if the client is up to date
  MEMBERS(lastModified, bodyLz4Base64)
};

}  // namespace config
