#include "tools/tables/Numbers.h"

#include <map>

#include "tools/tables/TableFile.h"

namespace tables {

namespace {

struct NumberRow {
  std::string Name, Value;
  MEMBERS(Name, Value)
};

template <class Number>
void ReadNumber(std::string_view name, const std::string& text, Number& number) {
  ReadValue(text, number);
  const bool isChance = name.ends_with("Chance");
  if (isChance && (number < 0 || number > 1)) throw std::invalid_argument("a chance must be between 0 and 1");
  if (name.ends_with("Growth") && number <= 1) throw std::invalid_argument("a factor per level must be above 1");
  if (!isChance && number <= 0) throw std::invalid_argument("it must be above 0");
}

}  // namespace

Numbers ReadNumbers(const std::filesystem::path& file) {
  const auto fail = [&](std::string_view name, std::string_view problem) {
    throw std::runtime_error(fmt::format("{}: {}: {}", file.filename().string(), name, problem));
  };
  std::map<std::string, std::string, std::less<>> rows;
  for (const NumberRow& row : ReadTable<NumberRow>(file)) {
    if (!rows.emplace(row.Name, row.Value).second) fail(row.Name, "it occurs twice");
  }

  Numbers numbers;
  Numbers::Members(numbers, [&](std::string_view name, auto& number) {
    const auto row = rows.find(name);
    if (row == rows.end()) return fail(name, "it is missing");
    try {
      ReadNumber(name, row->second, number);
    } catch (const std::invalid_argument& error) {
      fail(name, error.what());
    }
    rows.erase(row);
  });
  if (!rows.empty()) fail(rows.begin()->first, "there is no such value");
  return numbers;
}

}  // namespace tables
