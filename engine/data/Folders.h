#pragma once
#include <filesystem>

namespace engine {

// What people write: scenes, templates, tables. It lies beside the program.
const std::filesystem::path& ContentFolder();
std::filesystem::path BuiltContentFolder();  // what the build makes from it: rooms, packed tables, the icon atlas
std::filesystem::path PlayerFolder();        // where the player's settings and saves lie unless he says otherwise
const char* GameVersion();

}  // namespace engine
