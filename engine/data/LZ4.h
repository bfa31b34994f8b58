#pragma once
#include <string>
#include <string_view>

namespace engine {

// A document in a frame: its length (7 bits a byte, the lowest first), then one LZ4 block of exactly that many bytes.
// Length 0 means that the document follows as it is.
struct LZ4 {
  static std::string Compress(std::string_view document);  // short ones are only framed
  static std::string Decompress(std::string_view framed);
};

}  // namespace engine
