#pragma once
#include <filesystem>

namespace engine {

std::filesystem::path ContentFolder();       // what people write: scenes, templates, tables
std::filesystem::path BuiltContentFolder();  // what the build makes from it: rooms, packed tables, the icon atlas
const char* GameVersion();

}  // namespace engine
