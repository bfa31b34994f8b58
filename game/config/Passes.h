#pragma once
#include <string_view>

#include "game/config/StuffStorageData.h"
#include "game/config/StuffTables.h"

namespace config {

// Make the finished tables from the document's text or from its records. An error names the table and the row:
// "Gems[3]: An entry with the same key exists already: 5".
StuffTables Receive(std::string_view document);
StuffTables PostProcess(StuffStorageData data);

}  // namespace config
