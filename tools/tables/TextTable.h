/*
 * Turns a text table into records. `ReadTable` loads the file as words, then hands each value with
 * its column name to `ReadMember`, which finds the member and lets its type choose a `ReadValue`
 * overload. Those overloads report bad text as `std::invalid_argument`, and `ReadTable` adds the
 * place in the file.
 */
#pragma once
#include <fmt/format.h>

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Text.h"

// Tables as people write them: the first line names members of the record, every other line is a row. Blanks part the
// values, "-" leaves a member as the record has it, "#" begins a comment.
namespace tables {

struct TextTable {
  struct Row {
    // Counted from 1 and including blank lines and comments, so that it matches an editor.
    int line;
    std::vector<std::string> values;
  };

  explicit TextTable(const std::filesystem::path& file);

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
    for (const engine::Member<T>& known : engine::Members<T>()) names.append(" ").append(known.name);
    throw std::invalid_argument("expected is one of" + names);
  }
  value = *member;
}

// Reached only if the value isn't "-", so a column for a list may exist as long as its rows skip
// it.
template <class T>
void ReadValue(std::string_view, std::vector<T>&) {
  throw std::invalid_argument("a list has no place in a row");
}

template <class T>
void ReadValue(std::string_view text, std::optional<T>& value) {
  // The inner call picks the overload for T, so an optional enum is still checked against its
  // names.
  ReadValue(text, value.emplace());
}

template <class Record>
void ReadMember(Record& record, std::string_view column, std::string_view text) {
  std::string names;
  bool found = false;
  Record::Members(record, [&](std::string_view name, auto& member) {
    // The visit continues after a match, so the names are complete if none matches and the error
    // has to list them.
    names.append(" ").append(name);
    if (name != column) return;
    found = true;
    // The column counts as found even for "-", so a misspelled name is reported whatever its
    // value.
    if (text != "-") ReadValue(text, member);
  });
  if (!found) throw std::invalid_argument("the columns are" + names);
}

template <class Record>
std::vector<Record> ReadTable(const std::filesystem::path& file) {
  const TextTable table(file);
  std::vector<Record> records;
  for (const auto& [line, values] : table.rows) {
    Record& record = records.emplace_back();
    for (size_t i = 0; i < values.size(); ++i) {
      try {
        // The index is valid for both vectors because the constructor refuses rows of another
        // length.
        ReadMember(record, table.columns[i], values[i]);
      } catch (const std::invalid_argument& error) {
        throw std::runtime_error(
            fmt::format("{}:{}: {} \"{}\": {}", table.name, line, table.columns[i], values[i], error.what()));
      }
    }
  }
  return records;
}

}  // namespace tables
