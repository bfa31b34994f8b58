#pragma once
#include <string>
#include <string_view>

namespace engine {

// An LZ4 block after a header with its uncompressed length, 7 bits per byte, lowest bits first. If the length is 0, the
// document follows uncompressed.
struct LZ4 {
  static std::string Compress(std::string_view document);  // leaves short documents uncompressed
  static std::string Decompress(std::string_view framed);
};

}  // namespace engine
