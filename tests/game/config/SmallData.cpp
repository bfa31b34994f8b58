#include "tests/game/config/SmallData.h"

#include "engine/data/Json.h"
#include "engine/data/LZ4.h"

namespace config {

StuffStorageData SmallData() {
  StuffStorageData data;
  StuffStorageData::Members(data, [](std::string_view, auto& table) { table.emplace(); });
  Fill(data.Sharpening, {{.Level = 1}});
  Fill(data.Gems, {{.Level = 1}});
  Fill(data.DoubleGems, {{.Level = 1}});
  data.FortuneWheelParameters.emplace(1);
  data.OfflineModeParameters.emplace(1);
  return data;
}

StuffTables SmallTables(const std::function<void(StuffStorageData&)>& change) {
  StuffStorageData data = SmallData();
  change(data);
  return MakeTables(std::move(data));
}

DungeonsMap EmptyDungeon(std::string id) {
  return {.Id = std::move(id), .Monsters0 = "None", .BossChestName = ""};
}

std::string Pack(const StuffStorageData& data) {
  return engine::LZ4::Compress(engine::ToJson(data));
}

}  // namespace config
