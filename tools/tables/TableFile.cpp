#include "tools/tables/TableFile.h"

#include <fstream>

namespace tables {

TableFile::TableFile(const std::filesystem::path& file) : name(file.filename()) {
  std::ifstream text(file);
  if (!text) throw std::runtime_error(fmt::format("Can't read {}", file.string()));

  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    const auto found = engine::Words(std::string_view(line).substr(0, line.find('#')));
    std::vector<std::string> words(found.begin(), found.end());
    if (words.empty()) continue;
    if (columns.empty()) {
      columns = std::move(words);
      continue;
    }
    if (words.size() != columns.size())
      throw std::runtime_error(
          fmt::format("{}:{}: {} values for {} columns", name, number, words.size(), columns.size()));
    rows.push_back({number, std::move(words)});
  }
}

static const TableFile::Member& FindMember(const std::vector<TableFile::Member>& members, std::string_view name) {
  std::string names;
  for (const TableFile::Member& member : members) {
    if (member.name == name) return member;
    names.append(" ").append(member.name);
  }
  throw std::invalid_argument("no such column, expected one of" + names);
}

void TableFile::Read(const Row& row, const std::vector<Member>& members) const {
  for (size_t i = 0; i < row.values.size(); ++i) {
    const std::string& text = row.values[i];
    try {
      const Member& member = FindMember(members, columns[i]);
      if (text != "-") member.read(text, member.value);
    } catch (const std::invalid_argument& error) {
      throw std::runtime_error(fmt::format("{}:{}: {} \"{}\": {}", name, row.line, columns[i], text, error.what()));
    }
  }
}

}  // namespace tables
