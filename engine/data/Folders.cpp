/*
 * Works out where the game's folders are, from the path of the running executable and from the
 * environment, and reports the compiled-in version.
 */
#include "engine/data/Folders.h"

#include <commit.h>

#include <cstdlib>

namespace engine {

const std::filesystem::path& ContentFolder() {
  static const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
  return folder;
}
std::filesystem::path BuiltContentFolder() {
  return ContentFolder() / "built";
}
std::filesystem::path PlayerFolder() {
  // A variable that is set but empty counts as missing and falls through to HOME.
  if (const char* data = getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "buried-king";
  const char* home = getenv("HOME");
  return std::filesystem::path(home ? home : ".") / ".local/share/buried-king";
}
const char* GameVersion() {
  return GAME_VERSION;
}
const char* GameBuild() {
  return GAME_VERSION " (" GAME_COMMIT ")";
}

}  // namespace engine
