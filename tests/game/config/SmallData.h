#pragma once
#include "game/config/StuffStorageData.h"
#include "game/config/StuffTables.h"

namespace config {

template <class Row>
void Fill(Table<Row>& table, std::initializer_list<std::type_identity_t<Row>> rows) {
  table.emplace(rows);
}

// A document with every table, and rows only where one must be.
StuffStorageData SmallData();

// What the game makes of such a document, with what a test changes in it.
StuffTables SmallTables(const std::function<void(StuffStorageData&)>& change);

std::string Pack(const StuffStorageData& data);  // as the file that a start reads

}  // namespace config
