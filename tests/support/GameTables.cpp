#include "tests/support/GameTables.h"

#include "engine/data/Folders.h"
#include "tools/tables/Tables.h"

const config::StuffTables& GameTables() {
  static const config::StuffTables shipped = config::MakeTables(tables::ReadTables(engine::ContentFolder() / "tables"));
  return shipped;
}
