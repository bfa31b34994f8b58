#pragma once
#include "game/config/StuffStorageData.h"
#include "game/config/StuffTables.h"

namespace config {

template <class Row>
void Fill(Table<Row>& table, std::initializer_list<std::type_identity_t<Row>> rows) {
  table.emplace(rows);
}

// A document with every table, but only the rows that are required.
StuffStorageData SmallData();

// The game's tables from such a document, after `change` was applied to it.
StuffTables SmallTables(const std::function<void(StuffStorageData&)>& change);

DungeonsMap EmptyDungeon(std::string id);  // without monsters and chests

std::string Pack(const StuffStorageData& data);  // in the file format that the game loads at startup

}  // namespace config
