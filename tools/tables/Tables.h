#pragma once
#include <filesystem>

#include "game/config/StuffStorageData.h"

namespace tables {

// All tables: what stands in the folder under a table's name is taken as it is, the rest follows from its lists and
// the curves.
config::StuffStorageData ReadTables(const std::filesystem::path& folder);

}  // namespace tables
