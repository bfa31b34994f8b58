/*
 * Splits a text file into column names and rows of words, without knowing the record they are
 * meant for.
 */
#include "tools/tables/TextTable.h"

#include <fstream>

namespace tables {

TextTable::TextTable(const std::filesystem::path& file) : name(file.filename()) {
  std::ifstream text(file);
  if (!text) throw std::runtime_error(fmt::format("{} cannot be read", file.string()));

  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    // Without a '#', `find` returns npos and the whole line is kept.
    const auto found = engine::Words(std::string_view(line).substr(0, line.find('#')));
    std::vector<std::string> words(found.begin(), found.end());
    if (words.empty()) continue;
    if (columns.empty()) {
      columns = std::move(words);
      continue;
    }
    // Readers can then use one index for values and columns: "Wolf 3" under three columns is
    // refused.
    if (words.size() != columns.size())
      throw std::runtime_error(
          fmt::format("{}:{}: {} values stand under {} columns", name, number, words.size(), columns.size()));
    rows.push_back({number, std::move(words)});
  }
}

}  // namespace tables
