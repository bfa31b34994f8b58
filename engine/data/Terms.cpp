/*
 * Reads all files of a language into one table. ReadTerms passes each file to AddTerms, which adds
 * an entry for each line that is neither empty nor a comment. A malformed line or a duplicate key
 * stops everything with an exception that names the file and the line.
 */
#include "engine/data/Terms.h"

#include <fmt/format.h>

#include <fstream>
#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/data/Content.h"

namespace engine {

namespace {

std::string WithoutEscapes(const std::string& text) {
  return Replaced(Replaced(text, "\\n", "\n"), "\\_", "\u00A0");
}

void AddTerms(const std::filesystem::path& path, Terms& terms) {
  std::ifstream file(path);
  if (!file) throw std::runtime_error(fmt::format("Can't read {}", path.string()));
  int number = 0;
  for (std::string line; std::getline(file, line);) {
    // Skipped lines count too, so that the number in an error matches the file.
    ++number;
    if (line.empty() || line.front() == '#') continue;
    const std::string location = fmt::format("{}:{}", path.filename().string(), number);
    // The first separator counts, so a text can contain another one: "a = b = c" gives the key "a"
    // and the text "b = c".
    const size_t separator = line.find(" = ");
    if (separator == std::string::npos) throw std::runtime_error(location + ": expected \"key = text\"");
    const std::string key = line.substr(0, separator);
    // Also finds keys that are repeated in different files, because they share one table.
    if (!terms.emplace(key, WithoutEscapes(line.substr(separator + 3))).second)
      throw std::runtime_error(fmt::format("{}: duplicate text for {}", location, key));
  }
}

}  // namespace

Terms ReadTerms(const std::filesystem::path& folder) {
  if (!is_directory(folder)) throw std::runtime_error(folder.string() + " is missing");
  Terms terms;
  for (const std::filesystem::path& file : ContentFiles(folder)) AddTerms(ContentFile(file), terms);
  return terms;
}

}  // namespace engine
