#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>
#include <sstream>

#include "engine/data/Files.h"

namespace {

// The words in all lists of members that a header has: MEMBERS, SOME_MEMBERS and KEYED_MEMBERS.
std::set<std::string> ListedMembers(const std::string& text) {
  static const std::regex list("MEMBERS\\([^;{}]*"), word("\\w+");
  std::set<std::string> names;
  for (std::sregex_iterator found(text.begin(), text.end(), list), end; found != end; ++found) {
    const std::string members = found->str();
    names.insert(std::sregex_token_iterator(members.begin(), members.end(), word), std::sregex_token_iterator());
  }
  return names;
}

// The name of a data member that begins with a capital letter, such as `Counts` in "  std::vector<int> Counts;". Empty
// for all other lines. A function has a parenthesis after its name.
std::string CapitalMember(const std::string& line) {
  static const std::regex member(
      "  +(?:mutable |static |constexpr |const )*[\\w:]+(?:<.*>)?[*&]* (?:const )?"
      "([A-Z]\\w*)(?:;|,| = |\\{|\\[).*");
  static const std::regex noMember(" +(?:class|struct|enum|using|return|case|friend|throw) .*");
  std::smatch match;
  return std::regex_match(line, match, member) && !std::regex_match(line, noMember) ? match.str(1) : "";
}

}  // namespace

// A capital letter tells readers that a name is stored or sent, so that renaming the member would break something.
TEST(MemberNamesTest, OnlyStoredMembersBeginWithACapital) {
  const std::filesystem::path project = PROJECT_FOLDER;
  for (const char* folder : {"engine", "services", "game", "tools", "tests"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(project / folder)) {
      if (file.path().extension() != ".h") continue;
      const std::string text = engine::ReadFile(file.path());
      const std::set<std::string> stored = ListedMembers(text);
      std::istringstream lines(text);
      for (std::string line; std::getline(lines, line);) {
        const std::string name = CapitalMember(line);
        if (!name.empty() && !stored.contains(name)) ADD_FAILURE() << relative(file.path(), project) << ": " << line;
      }
    }
  }
}
