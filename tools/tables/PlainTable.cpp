#include "tools/tables/PlainTable.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

#include "engine/core/Enumeration.h"

namespace tables {

namespace {

template <class T>
std::string Plain(const T& value) {
  if constexpr (std::is_enum_v<T>)
    return std::string(engine::NameOf(value));
  else
    return fmt::format("{}", value);
}

template <class T>
std::string Plain(const std::vector<T>& list) {
  return fmt::format("[{}]", list.size());
}

template <class T>
std::string Plain(const std::optional<T>& value) {
  return value ? Plain(*value) : "";
}

template <class Row>
void AddRow(const Row& row, PlainTable& table) {
  std::vector<std::string>& values = table.rows.emplace_back();
  Row::Members(row, [&](std::string_view, const auto& value) { values.push_back(Plain(value)); });
}

template <class Row>
void AddRow(const std::optional<Row>& row, PlainTable& table) {
  AddRow(row.value_or(Row{}), table);
}

template <class Row>
void AddColumns(const Row& row, PlainTable& table) {
  Row::Members(row, [&](std::string_view name, const auto&) { table.columns.emplace_back(name); });
}

template <class Row>
void AddColumns(const std::optional<Row>&, PlainTable& table) {
  AddColumns(Row{}, table);
}

}  // namespace

size_t PlainTable::Column(std::string_view column) const {
  const auto found = std::ranges::find(columns, column);
  if (found == columns.end()) throw std::invalid_argument(fmt::format("{} has no column {}", name, column));
  return static_cast<size_t>(found - columns.begin());
}

PlainTables::PlainTables(const config::StuffStorageData& document) {
  config::StuffStorageData::Members(document, [&]<class Row>(std::string_view name, const config::Table<Row>& rows) {
    PlainTable& table = tables.emplace_back(PlainTable{.name = std::string(name), .isAbsent = !rows});
    AddColumns(Row{}, table);
    if (!rows) return;
    for (const Row& row : *rows) AddRow(row, table);
  });
}

const PlainTable& PlainTables::operator[](std::string_view name) const {
  const auto found = std::ranges::find(tables, name, &PlainTable::name);
  if (found == tables.end()) throw std::invalid_argument(fmt::format("No table is named {}", name));
  return *found;
}

// Members that are the same in every row stand above the table, once.
std::string Printed(const PlainTable& table) {
  std::string text, common;
  std::vector<size_t> shown, widths;
  for (size_t column = 0; column < table.columns.size(); ++column) {
    const auto value = [column](const auto& row) -> const std::string& { return row[column]; };
    const bool isCommon = table.rows.size() > 1 && std::ranges::adjacent_find(table.rows, std::ranges::not_equal_to{},
                                                                              value) == table.rows.end();
    if (isCommon) {
      common +=
          fmt::format("# {} {}\n", table.columns[column], value(table.rows[0]).empty() ? "-" : value(table.rows[0]));
      continue;
    }
    size_t width = table.columns[column].size();
    for (const auto& row : table.rows) width = std::max(width, row[column].size());
    shown.push_back(column);
    widths.push_back(width);
  }

  const auto add = [&](const std::vector<std::string>& values) {
    for (size_t i = 0; i < shown.size(); ++i) {
      const std::string& value = values[shown[i]];
      text += fmt::format("{:<{}}", value.empty() ? "-" : value, widths[i] + 2);
    }
    text.erase(text.find_last_not_of(' ') + 1);
    text += '\n';
  };
  add(table.columns);
  for (const auto& row : table.rows) add(row);
  return common + text;
}

}  // namespace tables
