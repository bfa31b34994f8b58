#pragma once
#include "game/config/StuffStorageData.h"
#include "game/config/StuffTables.h"

namespace config {

// Makes the finished tables. An error names the table and the row: "Gems[3]: ...".
StuffTables PostProcess(StuffStorageData data);

}  // namespace config
