/*
 * Reads named values into the fields of Numbers, and collects mistakes instead of stopping at the
 * first. Each field looks for the row with its name and removes it, so the rows that remain show
 * which lines are superfluous.
 */
#include "tools/tables/Numbers.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "tools/tables/TableFile.h"

namespace tables {

namespace {

struct NumberRow {
  std::string Name;
  std::optional<std::string> Value;
  MEMBERS(Name, Value)
};

template <class Number>
void ReadNumber(std::string_view name, const std::string& text, Number& number) {
  ReadValue(text, number);
  // The end of the name selects the range: 0 to 1 for Chance, above 1 for Growth, and above 0 for
  // all others. GemChanceLoss ends in neither, so it can't be 0.
  const bool isChance = name.ends_with("Chance");
  if (isChance && (number < 0 || number > 1)) throw std::invalid_argument("a chance must be between 0 and 1");
  if (name.ends_with("Growth") && number <= 1) throw std::invalid_argument("a factor per level must be above 1");
  if (!isChance && number <= 0) throw std::invalid_argument("it must be above 0");
}

}  // namespace

Numbers ReadNumbers(const std::filesystem::path& file, Faults& faults) {
  const std::string list = file.filename();
  List<NumberRow> rows = ReadList<NumberRow>(file, {}, faults);
  Numbers numbers;
  std::vector<std::string_view> missing;
  Numbers::Members(numbers, [&](std::string_view name, auto& number) {
    const auto row = std::ranges::find(rows, name, &NumberRow::Name);
    if (row == rows.end()) return missing.push_back(name);
    try {
      ReadNumber(name, row->Value.value_or("-"), number);
    } catch (const std::invalid_argument& error) {
      faults.Add("{}:{}: {}: {}", list, row->line, name, error.what());
    }
    // Removed even if its value was wrong, or the same line would also be reported as occurring
    // twice.
    rows.erase(row);
  });

  // What is left has been read already, or is misspelt.
  for (const Listed<NumberRow>& row : rows) {
    bool exists = false;
    Numbers::Members(numbers, [&](std::string_view name, auto&) { exists = exists || name == row.Name; });
    if (exists)
      faults.Add("{}:{}: {} occurs twice", list, row.line, row.Name);
    else
      faults.Add("{}:{}: there is no value {}, expected {}", list, row.line, row.Name, AnyOf(missing));
  }
  // A misspelt line already lists the missing names as the expected ones, so they aren't reported
  // again.
  if (rows.empty() && !missing.empty()) faults.Add("{}: {} is missing", list, fmt::join(missing, ", "));
  return numbers;
}

}  // namespace tables
