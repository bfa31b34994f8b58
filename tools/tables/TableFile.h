#pragma once
#include <fmt/format.h>

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Text.h"

// Tables written by hand: the first line names members of the record, and every other line is a row. Values are
// separated by spaces, "-" keeps a member's default, and "#" begins a comment.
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

template <class T>
void ReadValue(std::string_view, std::vector<T>&) {
  throw std::invalid_argument("a row can't contain a list");
}

template <class T>
void ReadValue(std::string_view text, std::optional<T>& value) {
  ReadValue(text, value.emplace());
}

template <class T>
void ReadValueAt(std::string_view text, void* value) {
  ReadValue(text, *static_cast<T*>(value));
}

template <class Record>
std::vector<Record> ReadTable(const std::filesystem::path& file) {
  const TableFile table(file);
  std::vector<Record> records(table.rows.size());
  for (size_t i = 0; i < records.size(); ++i) {
    std::vector<TableFile::Member> members;
    Record::Members(records[i], [&]<class T>(std::string_view name, T& member) {
      members.push_back({name, ReadValueAt<T>, &member});
    });
    table.Read(table.rows[i], members);
  }
  return records;
}

}  // namespace tables
