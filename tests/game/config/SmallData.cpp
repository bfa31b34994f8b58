/*
 * Builds the small documents and tables that the config and combat tests start from.
 */
#include "tests/game/config/SmallData.h"

#include "engine/data/Json.h"
#include "engine/data/LZ4.h"

namespace config {

TablesDocument SmallData() {
  TablesDocument document;
  // Makes each table present but empty, because a missing one can be rejected as an error.
  TablesDocument::Members(document, [](std::string_view, auto& table) { table.emplace(); });
  Fill(document.Sharpening, {{.Level = 1}});
  Fill(document.Gems, {{.Level = 1}});
  Fill(document.DoubleGems, {{.Level = 1}});
  document.FortuneWheelParameters.emplace(1);
  document.OfflineModeParameters.emplace(1);
  return document;
}

Tables SmallTables(const std::function<void(TablesDocument&)>& change) {
  TablesDocument document = SmallData();
  // The change comes after the required rows, so a test can replace or remove those too.
  change(document);
  return MakeTables(std::move(document));
}

DungeonsRow EmptyDungeon(std::string id) {
  return {.Id = std::move(id), .Monsters0 = "None", .BossChestName = ""};
}

std::string Pack(const TablesDocument& document) {
  return engine::LZ4::Compress(engine::ToJson(document));
}

}  // namespace config
