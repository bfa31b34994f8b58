/*
 * Parses corrected texts into a map from language to terms, and decides whether one set of them
 * replaces another. ReadTermUpdate checks the format in the header first, then passes the table of
 * each block to ReadTable, which adds its cells to the shared map. Damage to the header or the
 * block markers throws, whereas a table with the wrong columns is only logged and skipped.
 */
#include "game/presentation/texts/TermUpdate.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <stdexcept>
#include <vector>

#include "engine/core/Text.h"
#include "game/foundation/Log.h"

namespace presentation {

namespace {

// Returns one part more than there are separators. Even an empty text gives one empty part, so
// callers can use front() without a check. The parts are views into `text`.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string_view> parts;
  size_t end = text.find(separator);
  while (end != std::string_view::npos) {
    parts.push_back(text.substr(0, end));
    text.remove_prefix(end + separator.size());
    end = text.find(separator);
  }
  parts.push_back(text);
  return parts;
}

std::string_view TextBetween(std::string_view text, std::string_view from, std::string_view to) {
  const size_t start = text.find(from);
  // A missing `from` makes `end` npos as well, so the check below covers both markers.
  const size_t end = start == std::string_view::npos ? start : text.find(to, start + from.size());
  if (end == std::string_view::npos) throw std::runtime_error("The corrected texts are incomplete");
  return text.substr(start + from.size(), end - start - from.size());
}

// Finds a value in a header such as "version=12,script_version=5,". There may be other text before it, such as the byte
// order mark that some editors put at the beginning of a file.
std::string_view FieldOf(std::string_view header, std::string_view name) {
  const std::string start = std::string(name) + "=";
  // In "script_version=5,version=12,", the first match for "version=" is at the end of the longer
  // name. The underscore before it rules it out, and the search goes on to 12.
  const auto isPartOfLongerName = [&](size_t at) { return at > 0 && header[at - 1] == '_'; };
  size_t at = header.find(start);
  while (at != std::string_view::npos && isPartOfLongerName(at)) at = header.find(start, at + 1);
  // If the name wasn't found, `at` is npos. The minimum turns that into an empty text, for which
  // TextBetween reports incomplete texts.
  return TextBetween(header.substr(std::min(at, header.size())), start, ",");
}

std::optional<int64_t> NumberIn(std::string_view text) {
  int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be a number that fits: "12a", an empty text and an overflow all give
  // nullopt.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

void ReadTable(std::string_view table, std::map<std::string, engine::Terms>& languages) {
  constexpr size_t firstLanguage = 3;
  const auto rows = Split(table, "[ln]");
  const auto columns = Split(rows.front(), "[*]");
  if (columns.size() < firstLanguage || columns.front() != "Key") {
    LOG_ERROR("Bad Spreadsheet Format.\nFirst columns should be 'Key', 'Type' and 'Desc'");
    return;
  }
  for (size_t row = 1; row < rows.size(); ++row) {
    const auto cells = Split(rows[row], "[*]");
    // Rows may have fewer or more cells than the header. Empty cells are skipped, so an
    // untranslated term gets no entry instead of an empty text. If a term occurs twice, the later
    // cell wins.
    for (size_t i = firstLanguage; i < std::min(cells.size(), columns.size()); ++i)
      if (!cells[i].empty()) languages[std::string(columns[i])][std::string(cells[0])] = cells[i];
  }
}

}  // namespace

bool TermUpdate::IsNewerThan(const TermUpdate& other) const {
  if (version.empty()) return false;
  const auto number = NumberIn(version), otherNumber = NumberIn(other.version);
  // As numbers, 12 is newer than 9, which a comparison of texts would deny. Equal numbers aren't
  // newer. Any update that has a version is newer than a default TermUpdate, whose version is
  // empty.
  return !number || !otherNumber || *number > *otherNumber;
}

TermUpdate ReadTermUpdate(std::string_view text) {
  constexpr std::string_view supportedFormat = "5", block = "[vqcategory]", blockEnd = "[/vqcsv]";
  // Without a block, the header is the whole text and nothing is left for the loop below. Its body
  // still runs once and throws.
  const std::string_view header = text.substr(0, text.find(block));
  if (FieldOf(header, "script_version") != supportedFormat)
    throw std::runtime_error("The corrected texts have an unsupported format");

  TermUpdate update;
  const std::string_view version = FieldOf(header, "version");
  constexpr size_t longestNumber = 19;  // digits of an int64_t
  if (version.size() <= longestNumber) update.version = version;

  std::string_view rest = engine::Trimmed(text.substr(header.size()));  // editors end files with a newline
  do {
    // Blocks must follow each other directly; even a newline between two of them throws.
    if (!rest.starts_with(block)) throw std::runtime_error("The corrected texts are incomplete");
    const std::string_view table = TextBetween(rest, "[/vqcategory]", blockEnd);
    ReadTable(table, update.languages);
    // `table` is a view into `rest`, so the distance between them is the length up to the end
    // marker.
    rest.remove_prefix(static_cast<size_t>(table.end() - rest.begin()) + blockEnd.size());
  } while (!rest.empty());
  return update;
}

}  // namespace presentation
