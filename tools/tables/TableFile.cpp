/*
 * Reads a table from a text file and converts its values into members of records. The first line
 * with words names the columns, and the others become rows. CheckColumns compares the names with
 * the members, and Read then converts one row, passing over unknown columns because CheckColumns
 * reports them. Mistakes in the content are collected in Faults with file and line, so one run can
 * show many; a file that can't be opened throws.
 */
#include "tools/tables/TableFile.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <fstream>

namespace tables {

std::string AnyOf(const std::vector<std::string_view>& names) {
  if (names.empty()) return "none";
  return fmt::format("{}{}", names.size() > 1 ? "one of " : "", fmt::join(names, " "));
}

TableFile::TableFile(const std::filesystem::path& file, Faults& faults) : name(file.filename()) {
  std::ifstream text(file);
  if (!text) throw std::runtime_error(fmt::format("Can't read {}", file.string()));

  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    // Everything from # on is a comment. Without one, find returns npos and substr keeps the whole
    // line.
    const auto found = engine::Words(std::string_view(line).substr(0, line.find('#')));
    std::vector<std::string> words(found.begin(), found.end());
    if (words.empty()) continue;
    if (columns.empty()) {
      columns = std::move(words);
      headerLine = number;
    } else if (words.size() != columns.size()) {
      // Such a row is dropped, so the stored rows have one value per column and Read can use the
      // same index for both.
      faults.Add("{}:{}: {} values for {} columns; write - for a value that isn't needed", name, number, words.size(),
                 columns.size());
    } else {
      rows.push_back({number, std::move(words)});
    }
  }
}

void TableFile::CheckColumns(const std::vector<Member>& members, Faults& faults) const {
  std::vector<std::string_view> missing;
  for (const Member& member : members) {
    if (std::ranges::count(columns, member.name) == 0) missing.push_back(member.name);
  }
  bool isMissingReported = false;
  for (size_t i = 0; i < columns.size(); ++i) {
    const bool exists = std::ranges::count(members, columns[i], &Member::name) > 0;
    // Looks only at the columns before this one, so the first of two equal names passes and the
    // later one is reported.
    const bool isSecond = std::find(columns.begin(), columns.begin() + i, columns[i]) != columns.begin() + i;
    if (exists && !isSecond) continue;
    faults.Add("{}:{}: {} column {}, expected {}", name, headerLine, exists ? "a second" : "there is no", columns[i],
               AnyOf(missing));
    isMissingReported = true;  // as what was expected
  }
  // An unknown name is often a misspelt one, and its message has listed the missing columns
  // already.
  if (isComplete && !isMissingReported && !missing.empty())
    faults.Add("{}:{}: column {} is missing", name, headerLine, fmt::join(missing, ", "));
}

void TableFile::Read(const Row& row, const std::vector<Member>& members, Faults& faults) const {
  for (size_t i = 0; i < row.values.size(); ++i) {
    const std::string& text = row.values[i];
    const auto member = std::ranges::find(members, columns[i], &Member::name);
    if (member == members.end()) continue;  // already reported
    // Skipping leaves the member with the value it had before.
    if (text == "-" && (member->hasDefault || !isComplete)) continue;
    const auto choice = std::ranges::find_if(
        choices, [&](const Choices& column) { return column.file == name && column.column == columns[i]; });
    try {
      if (choice != choices.end() && std::ranges::count(engine::Words(choice->names), text) == 0)
        throw std::invalid_argument(fmt::format("expected one of {}", choice->names));
      member->read(text, member->value);
      // Only text can get here with "-". For other types, `read` has thrown an error that says what is expected.
      if (text == "-") throw std::invalid_argument("a value is needed");
    } catch (const std::invalid_argument& error) {
      // The loop goes on after a fault, so one row can report several. Exceptions of other types
      // aren't caught here.
      faults.Add("{}:{}: {} \"{}\": {}", name, row.line, columns[i], text, error.what());
    }
  }
}

}  // namespace tables
