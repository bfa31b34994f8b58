#pragma once
#include <filesystem>

namespace engine {

// Authored content: scenes, templates and tables. Installed next to the executable.
const std::filesystem::path& ContentFolder();
std::filesystem::path BuiltContentFolder();  // generated from it by the build: rooms, packed tables, the icon atlas
std::filesystem::path PlayerFolder();        // default folder for settings and saves
const char* GameVersion();

}  // namespace engine
