#include "tests/support/GameTables.h"

#include "engine/data/Folders.h"
#include "game/config/Passes.h"
#include "tools/tables/Tables.h"

const config::StuffStorage& GameTables() {
  static const std::unique_ptr<config::StuffStorage> storage = [] {
    auto made = std::make_unique<config::StuffStorage>(engine::Files(engine::BuiltContentFolder()));
    static_cast<config::StuffTables&>(*made) =
        config::PostProcess(tables::ReadTables(engine::ContentFolder() / "tables"));
    return made;
  }();
  return *storage;
}
