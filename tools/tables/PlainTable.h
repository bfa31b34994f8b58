#pragma once
#include <fmt/format.h>

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Record.h"
#include "game/config/TablesDocument.h"

namespace tables {

// A table as text, for printing it and for checks that only compare values.
struct PlainTable {
  std::string name;
  std::vector<std::string> columns;
  std::vector<std::vector<std::string>> rows;
  bool isAbsent = false;

  size_t Column(std::string_view column) const;                         // throws if there is none
  std::map<std::string, size_t> Values(std::string_view column) const;  // with the first row that contains them
};

class PlainTables {
 public:
  explicit PlainTables(const config::TablesDocument& tables);  // copies everything it needs

  const PlainTable& operator[](std::string_view name) const;  // throws if there is no such table
  auto begin() const { return tables.begin(); }
  auto end() const { return tables.end(); }

 private:
  std::vector<PlainTable> tables;
};

std::string Printed(const PlainTable& table);

template <class T>
std::string ToText(const T& value) {
  if constexpr (std::is_enum_v<T>)
    return std::string(engine::NameOf(value));
  else
    return fmt::format("{}", value);
}

inline std::string ToText(engine::DateTime value) {
  return value.ToText();
}

template <class T>
std::string ToText(const std::vector<T>& list) {
  std::string text;
  for (const T& item : list) text += (text.empty() ? "" : ",") + ToText(item);
  return text;
}

template <class T>
std::string ToText(const std::optional<T>& value) {
  return value ? ToText(*value) : "";
}

// Members of nested records are columns as well.
template <class Record>
void AddValues(const Record& record, std::vector<std::string>& values) {
  Record::Members(record, [&]<class T>(std::string_view, const T& value) {
    if constexpr (engine::Record<T>)
      AddValues(value, values);
    else
      values.push_back(ToText(value));
  });
}

template <class Row>
void AddColumns(const Row& row, PlainTable& table) {
  Row::Members(row, [&]<class T>(std::string_view name, const T& value) {
    if constexpr (engine::Record<T>)
      AddColumns(value, table);
    else
      table.columns.emplace_back(name);
  });
}

}  // namespace tables
