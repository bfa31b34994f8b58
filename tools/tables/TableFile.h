#pragma once
#include <fmt/format.h>

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Record.h"
#include "engine/core/Text.h"

// Tables written by hand: the first line names members of the record, and every other line is a row. Values are
// separated by spaces, items of a list by commas. "-" keeps a member's default, and "#" begins a comment.
namespace tables {

struct TableFile {
  struct Row {
    int line;
    std::vector<std::string> values;
  };

  // A member of a record, and the function that reads it from text.
  struct Member {
    std::string_view name;
    void (*read)(std::string_view text, void* value);
    void* value;
  };

  explicit TableFile(const std::filesystem::path& file);
  void Read(const Row& row, const std::vector<Member>& members) const;

  std::string name;
  std::vector<std::string> columns;
  std::vector<Row> rows;
};

template <class T>
void ReadValue(std::string_view text, T& value) {
  value = engine::ReadText<T>(text);
}

template <class T>
  requires std::is_enum_v<T>
void ReadValue(std::string_view text, T& value) {
  const std::optional<T> member = engine::TryParse<T>(text);
  if (!member) {
    std::string names;
    for (const engine::Member<T>& valid : engine::Members<T>()) names.append(" ").append(valid.name);
    throw std::invalid_argument("expected one of" + names);
  }
  value = *member;
}

inline void ReadValue(std::string_view text, engine::DateTime& value) {
  value = engine::DateTime::Parse(text);
}

template <class T>
void ReadValue(std::string_view text, std::vector<T>& list) {
  for (std::string_view item : engine::Split(text, ',')) ReadValue(item, list.emplace_back());
}

template <class T>
void ReadValue(std::string_view text, std::optional<T>& value) {
  ReadValue(text, value.emplace());
}

template <class T>
void ReadValueAt(std::string_view text, void* value) {
  ReadValue(text, *static_cast<T*>(value));
}

// Members of nested records are columns as well.
template <class Record>
void ListMembers(Record& record, std::vector<TableFile::Member>& members) {
  Record::Members(record, [&]<class T>(std::string_view name, T& member) {
    if constexpr (engine::Record<T>)
      ListMembers(member, members);
    else
      members.push_back({name, ReadValueAt<T>, &member});
  });
}

template <class Record>
std::vector<Record> ReadTable(const std::filesystem::path& file) {
  const TableFile table(file);
  std::vector<Record> records(table.rows.size());
  for (size_t i = 0; i < records.size(); ++i) {
    std::vector<TableFile::Member> members;
    ListMembers(records[i], members);
    table.Read(table.rows[i], members);
    if constexpr (requires { records[i].line; }) records[i].line = table.rows[i].line;
  }
  return records;
}

}  // namespace tables
