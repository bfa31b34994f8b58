#pragma once
#include <string>
#include <string_view>

#include "engine/core/Random.h"

namespace foundation {

// The MD5 checksum of a text, as 32 hexadecimal digits. Non-ASCII characters count as question marks.
std::string CreateMD5(std::string_view source);

// Random numbers that are always the same for this text
engine::Random RandomFor(std::string_view text);

}  // namespace foundation
