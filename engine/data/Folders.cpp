#include "engine/data/Folders.h"

namespace engine {

std::filesystem::path ContentFolder() {
  return CONTENT_FOLDER;
}
std::filesystem::path BuiltContentFolder() {
  return BUILT_CONTENT_FOLDER;
}
std::filesystem::path PlayerFolder() {
  if (const char* data = getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "buried-king";
  const char* home = getenv("HOME");
  return std::filesystem::path(home ? home : ".") / ".local/share/buried-king";
}
const char* GameVersion() {
  return GAME_VERSION;
}

}  // namespace engine
