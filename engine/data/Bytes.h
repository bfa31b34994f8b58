#pragma once
#include <string>
#include <string_view>

namespace engine {

// A string's bytes in the type that crypto libraries expect.
inline const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
inline unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}

}  // namespace engine
