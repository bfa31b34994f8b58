#pragma once
#include <filesystem>

#include "game/config/TablesDocument.h"

namespace tables {

// Returns all tables. A table with a file of its own in the folder is read from that; all others are calculated from
// the lists and the curves.
config::TablesDocument ReadTables(const std::filesystem::path& folder);

}  // namespace tables
