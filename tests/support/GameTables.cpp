/*
 * The static local is filled on the first call, and later calls share it.
 */
#include "tests/support/GameTables.h"

#include "engine/data/Folders.h"
#include "tools/tables/Tables.h"

const config::Tables& GameTables() {
  static const config::Tables shipped = config::MakeTables(tables::ReadTables(engine::ContentFolder() / "tables"));
  return shipped;
}
