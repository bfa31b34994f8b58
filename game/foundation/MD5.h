#pragma once
#include <string>
#include <string_view>

namespace foundation {

// The MD5 checksum of a text, as 32 hexadecimal digits. Non-ASCII characters count as question marks.
std::string CreateMD5(std::string_view source);

}  // namespace foundation
