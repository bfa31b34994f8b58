#include "engine/data/Folders.h"

#include <SDL.h>
#include <commit.h>

#include <memory>
#include <stdexcept>

namespace engine {

namespace {

std::filesystem::path ProgramFolder() {
  const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetBasePath(), SDL_free);
  if (!folder) throw std::runtime_error("Can't find the folder of the executable");
  return folder.get();
}

}  // namespace

const std::filesystem::path& ContentFolder() {
  static const std::filesystem::path folder = ProgramFolder() / "content";
  return folder;
}
std::filesystem::path BuiltContentFolder() {
  return ContentFolder() / "built";
}
std::filesystem::path PlayerFolder() {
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
