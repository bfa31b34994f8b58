#pragma once
#include <fmt/format.h>

#include <filesystem>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Record.h"
#include "engine/core/Text.h"
#include "tools/tables/Faults.h"

// Tables written by hand: the first line names members of the record, and every other line is a row. Values are
// separated by spaces, items of a list by commas. "-" keeps a member's default, and "#" begins a comment.
namespace tables {

// Narrows down what a column may contain: these names, separated by spaces.
struct Choices {
  std::string_view file, column, names;
};

struct TableFile {
  struct Row {
    int line;
    std::vector<std::string> values;
  };

  // Where to store a value of a row, and the function that reads it from text.
  struct Member {
    std::string_view name;
    void (*read)(std::string_view text, void* value);
    void* value;
    bool hasDefault;  // "-" makes sense for it: it is a number or optional
  };

  TableFile(const std::filesystem::path& file, Faults& faults);
  void CheckColumns(const std::vector<Member>& members, Faults& faults) const;
  void Read(const Row& row, const std::vector<Member>& members, Faults& faults) const;

  std::string name;
  bool isComplete = false;  // each member needs a column, and a value if it has no default
  std::span<const Choices> choices;
  int headerLine = 0;
  std::vector<std::string> columns;
  std::vector<Row> rows;
};

std::string AnyOf(const std::vector<std::string_view>& names);  // for "expected ..."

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

// A bool must be written out, because nobody would guess what "-" means for it.
template <class T>
constexpr bool hasDefault = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;
template <class T>
constexpr bool hasDefault<std::optional<T>> = true;

// Members of nested records are columns as well.
template <class Record>
void ListMembers(Record& record, std::vector<TableFile::Member>& members) {
  Record::Members(record, [&]<class T>(std::string_view name, T& member) {
    if constexpr (engine::Record<T>)
      ListMembers(member, members);
    else
      members.push_back({name, ReadValueAt<T>, &member, hasDefault<T>});
  });
}

template <class Record>
std::vector<Record> ReadRows(const TableFile& table, Faults& faults) {
  std::vector<TableFile::Member> members;
  Record example;  // only for the names of its members
  ListMembers(example, members);
  table.CheckColumns(members, faults);

  std::vector<Record> records(table.rows.size());
  for (size_t i = 0; i < records.size(); ++i) {
    members.clear();
    ListMembers(records[i], members);
    table.Read(table.rows[i], members, faults);
  }
  return records;
}

// If there are mistakes in the file, these are added to `faults`, and the rows aren't valid.
template <class Record>
std::vector<Record> ReadTable(const std::filesystem::path& file, Faults& faults) {
  return ReadRows<Record>(TableFile(file, faults), faults);
}

// A row of a list, and its line in the file.
template <class Record>
struct Listed : Record {
  int line = 0;
};

template <class Record>
using List = std::vector<Listed<Record>>;

// The files in lists/ must be complete. In other tables, columns that keep their defaults may be absent.
template <class Record>
List<Record> ReadList(const std::filesystem::path& file, std::span<const Choices> choices, Faults& faults) {
  TableFile table(file, faults);
  table.isComplete = true;
  table.choices = choices;
  List<Record> list;
  for (Record& record : ReadRows<Record>(table, faults))
    list.push_back({std::move(record), table.rows[list.size()].line});
  return list;
}

}  // namespace tables
