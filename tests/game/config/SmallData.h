#pragma once
#include "engine/data/Json.h"
#include "engine/data/LZ4.h"
#include "game/config/Passes.h"
#include "game/config/StuffStorageData.h"

namespace config {

template <class Row>
void Fill(Table<Row>& table, std::initializer_list<std::type_identity_t<Row>> rows) {
  table.emplace(rows);
}

// A document with every table, and rows only where one must be.
inline StuffStorageData SmallData() {
  StuffStorageData data;
  StuffStorageData::Members(data, [](std::string_view, auto& table) { table.emplace(); });
  Fill(data.Sharpening, {{.Level = 1}});
  Fill(data.Gems, {{.Level = 1}});
  Fill(data.DoubleGems, {{.Level = 1}});
  data.FortuneWheelParameters.emplace(1);
  data.OfflineModeParameters.emplace(1);
  return data;
}

// What the game makes of such a document, with what a test changes in it.
inline StuffTables SmallTables(const std::function<void(StuffStorageData&)>& change) {
  StuffStorageData data = SmallData();
  change(data);
  return PostProcess(std::move(data));
}

inline std::string Pack(const StuffStorageData& data) {
  return engine::LZ4::Compress(engine::ToJson(data));
}

}  // namespace config
