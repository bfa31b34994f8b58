#include "engine/data/Folders.h"

namespace engine {

std::filesystem::path ContentFolder() {
  return CONTENT_FOLDER;
}
std::filesystem::path BuiltContentFolder() {
  return BUILT_CONTENT_FOLDER;
}
const char* GameVersion() {
  return GAME_VERSION;
}

}  // namespace engine
