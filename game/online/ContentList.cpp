#include "game/online/ContentList.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Text.h"

namespace online {

static bool IsName(std::string_view name) {
  return !name.empty() && name.front() != '.' && std::ranges::all_of(name, [](unsigned char letter) {
    return std::isalnum(letter) || letter == '.' || letter == '_' || letter == '-';
  });
}

// Deliberately not a std::regex: that recurses for every character, and a malicious path could be arbitrarily long.
bool IsContentPath(std::string_view path) {
  return std::ranges::all_of(engine::Split(path, '/'), IsName);
}

}  // namespace online
