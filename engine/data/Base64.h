#pragma once
#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);  // throws std::invalid_argument if the text isn't valid

}  // namespace engine
