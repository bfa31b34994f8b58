#include "game/online/ContentList.h"

#include <regex>

namespace online {

bool IsContentPath(std::string_view path) {
  static const std::regex plain(R"([\w-][\w.-]*(/[\w-][\w.-]*)*)");
  return std::regex_match(path.begin(), path.end(), plain);
}

}  // namespace online
