/*
 * Turns a typed document into tables of plain strings and prints them. PlainTables visits the
 * tables of the document: AddColumns takes the names from a default row, and AddRow adds one list
 * of texts per record. Both walk the members in the same order, nested records included, so
 * columns[i] names row[i]. The lookups and the printing index rows by column number and rely on
 * this.
 */
#include "tools/tables/PlainTable.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <stdexcept>

namespace tables {

namespace {

template <class Row>
void AddRow(const Row& row, PlainTable& table) {
  AddValues(row, table.rows.emplace_back());
}

template <class Row>
void AddRow(const std::optional<Row>& row, PlainTable& table) {
  // A row without a value still becomes a full row, with the texts of a default record, so it has
  // as many values as there are columns.
  AddRow(row.value_or(Row{}), table);
}

// The document has all promotions in a single record.
void AddRow(const std::optional<config::PromotionsList>& list, PlainTable& table) {
  if (!list || !list->Promotions) return;
  for (const config::Promotion& promotion : *list->Promotions) AddRow(promotion, table);
}

template <class Row>
void AddColumns(const std::optional<Row>&, PlainTable& table) {
  AddColumns(Row{}, table);
}

// The counterpart of AddRow for promotions: since a promotion becomes a row, the columns are those
// of one promotion, not of the list.
void AddColumns(const std::optional<config::PromotionsList>&, PlainTable& table) {
  AddColumns(config::Promotion{}, table);
}

bool IsCommon(const PlainTable& table, size_t column) {
  // In a single row every column would count as common, and nothing would be left to print below.
  return table.rows.size() > 1 &&
         std::ranges::all_of(table.rows, [&](const auto& row) { return row[column] == table.rows[0][column]; });
}

size_t Width(const PlainTable& table, size_t column) {
  size_t width = table.columns[column].size();
  for (const auto& row : table.rows) width = std::max(width, row[column].size());
  return width;
}

std::string_view Shown(const std::string& value) {
  return value.empty() ? "-" : std::string_view(value);
}

}  // namespace

size_t PlainTable::Column(std::string_view column) const {
  const auto found = std::ranges::find(columns, column);
  if (found == columns.end()) throw std::invalid_argument(fmt::format("{} has no column {}", name, column));
  return static_cast<size_t>(found - columns.begin());
}

std::map<std::string, size_t> PlainTable::Values(std::string_view column) const {
  const size_t index = Column(column);
  std::map<std::string, size_t> values;
  // emplace keeps an existing entry, so the first row wins: the texts a, b, a give a = 0 and b =
  // 1.
  for (size_t row = 0; row < rows.size(); ++row) values.emplace(rows[row][index], row);
  return values;
}

PlainTables::PlainTables(const config::TablesDocument& document) {
  config::TablesDocument::Members(document, [&]<class Row>(std::string_view name, const config::Table<Row>& rows) {
    PlainTable& table = tables.emplace_back(PlainTable{.name = std::string(name), .isAbsent = !rows});
    // Must come before the return, so that absent tables have columns too and Column() works on
    // them.
    AddColumns(Row{}, table);
    if (!rows) return;
    for (const Row& row : *rows) AddRow(row, table);
  });
}

const PlainTable& PlainTables::operator[](std::string_view name) const {
  const auto found = std::ranges::find(tables, name, &PlainTable::name);
  if (found == tables.end()) throw std::invalid_argument(fmt::format("There is no table {}", name));
  return *found;
}

// Columns with the same value in every row are printed only once, above the table.
std::string Printed(const PlainTable& table) {
  std::string common;
  std::vector<size_t> columns;
  for (size_t column = 0; column < table.columns.size(); ++column) {
    if (IsCommon(table, column))
      common += fmt::format("# {} {}\n", table.columns[column], Shown(table.rows[0][column]));
    else
      columns.push_back(column);
  }

  std::vector<std::string> lines(table.rows.size() + 1);
  for (size_t column : columns) {
    size_t width = 0;  // the last column needs no padding
    // With the heading Level and values up to 12, the width is 5 + 2 = 7.
    if (column != columns.back()) width = Width(table, column) + 2;
    lines[0] += fmt::format("{:<{}}", table.columns[column], width);
    for (size_t i = 0; i < table.rows.size(); ++i)
      lines[i + 1] += fmt::format("{:<{}}", Shown(table.rows[i][column]), width);
  }
  return common + fmt::format("{}\n", fmt::join(lines, "\n"));
}

}  // namespace tables
