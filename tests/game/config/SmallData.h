#pragma once
#include "game/config/Tables.h"
#include "game/config/TablesDocument.h"

namespace config {

template <class Row>
void Fill(Table<Row>& table, std::initializer_list<std::type_identity_t<Row>> rows) {
  table.emplace(rows);
}

// A document with every table, but only the rows that are required.
TablesDocument SmallData();

// The game's tables from such a document, after `change` was applied to it.
Tables SmallTables(const std::function<void(TablesDocument&)>& change);

DungeonsRow EmptyDungeon(std::string id);  // without monsters and chests

std::string Pack(const TablesDocument& document);  // in the file format that the game loads at startup

}  // namespace config
