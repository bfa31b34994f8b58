/*
 * Puts one mistake at a time into a fresh copy of the shipped tables and expects the checks to
 * report just that one. Make changes a single word of a list and returns the number of its line,
 * which then takes the place of LINE in the expected text. FaultsIn reads and checks the changed
 * copy. A new case needs only another entry in the array of mistakes.
 */
#include <algorithm>

#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "tests/support/TempFolder.h"
#include "tools/tables/Check.h"
#include "tools/tables/Tables.h"

namespace {

// Returns what `tables_tool check` reports, except for missing files.
std::vector<std::string> FaultsIn(const std::filesystem::path& folder) {
  // Faults come in two ways: Check returns them, while reading throws them in one text. That text
  // is split into lines, so that the test can count both alike.
  try {
    const config::TablesDocument document = tables::ReadTables(folder);
    const tables::Lists lists(folder / "lists");
    const engine::Terms terms = engine::ReadTerms(engine::ContentFolder() / "terms/English");
    // The expected texts name lines of the lists, so what Check finds goes through InLists first.
    return tables::InLists(tables::Check(document, lists.curves, terms), lists);
  } catch (const std::exception& error) {
    const auto lines = engine::Split(error.what(), '\n');
    return {lines.begin(), lines.end()};
  }
}

struct Mistake {
  const char* list;
  const char* row;  // its first words; empty for the names of the columns
  const char* column;
  const char* value;  // the new one
  const char* fault;  // LINE stands for the changed line
};

// Returns the number of the changed line.
int Make(const Mistake& mistake, const std::filesystem::path& lists) {
  engine::Files files(lists);
  const std::string name = fmt::format("{}.txt", mistake.list), text = files.Read(name);
  std::string changed;
  // The space at the end keeps "BossLife 1" from also matching "BossLife 10".
  const std::string row = fmt::format("{} ", mistake.row);
  std::vector<std::string_view> columns;
  int number = 0, changedLine = 0;
  for (std::string_view line : engine::Split(text, '\n')) {
    ++number;
    // Without a # find returns npos, and substr then keeps the whole line.
    std::vector<std::string_view> words = engine::Words(line.substr(0, line.find('#')));
    // Empty lines and comments leave the columns empty, so the first line with words becomes the
    // header.
    const bool isHeader = columns.empty();
    if (isHeader) columns = words;
    const bool isRow = isHeader ? !*mistake.row : fmt::format("{} ", fmt::join(words, " ")).starts_with(row);
    // Only the first match is changed. Lines without words are left out, because with an empty row
    // they would match too.
    if (!words.empty() && changedLine == 0 && isRow) {
      changedLine = number;
      // If the header lacks the column, the index is the number of columns, and at() throws
      // instead of leaving the list without its mistake.
      words.at(static_cast<size_t>(std::ranges::find(columns, mistake.column) - columns.begin())) = mistake.value;
    }
    // Comments and spacing are lost, but a line is written even where no words are left, so that
    // the lines keep their numbers.
    changed += fmt::format("{}\n", fmt::join(words, " "));
  }
  files.Replace(name, changed);
  return changedLine;
}

// A # as the value turns the rest of its line into a comment, so in the first column it removes
// the whole row. An empty value vanishes between two spaces and leaves the row one value short, as
// in 19 values for 20 columns.
const Mistake mistakes[] = {
    // Columns and names
    {"Skills", "", "Cooldown", "Coldown", "Skills.txt:LINE: there is no column Coldown, expected Cooldown"},
    {"Skills", "", "Cooldown", "Lasts", "Skills.txt:LINE: a second column Lasts, expected Cooldown"},
    {"Skills", "Dwarf Fire 1", "Hero", "Any", "Skills.txt:LINE: Hero \"Any\": expected one of Dwarf Drow"},
    {"Skills", "Dwarf Fire 1", "Area", "-", "Skills.txt:LINE: Area \"-\": expected one of Dot Circular Sector"},
    {"Skills", "Dwarf Fire 3", "Effect", "brun", "Skills.txt:LINE: Effect \"brun\" is not in Effects.txt"},
    // Rows
    {"Skills", "Dwarf Fire 1", "Cooldown", "", "Skills.txt:LINE: 19 values for 20 columns"},
    {"Heroes", "Drow", "Class", "Dwarf", "Heroes.txt:LINE: Dwarf is already in line"},
    {"Heroes", "Drow", "Class", "#", "Heroes.txt: Drow is missing"},
    // Numbers
    {"Skills", "Dwarf Fire 5", "Level", "99", "Skills.txt:LINE: Level must be from 1 to 50"},
    {"Skills", "Dwarf Fire 5", "Cooldown", "-", "Skills.txt:LINE: Cooldown must be above 0"},
    {"Skills", "Dwarf Air 4", "JumpLength", "-", "Skills.txt:LINE: JumpLength is needed, because JumpRange is"},
    {"Monsters", "rat_zerg", "MinScale", "9", "Monsters.txt:LINE: MinScale must not be above MaxScale"},
    {"Numbers", "DestructibleLeast", "Value", "2", "Numbers.txt: DestructibleLeast must be below DestructibleMost"},
    // What grows with the level
    {"FirstLevels", "3", "Level", "4", "FirstLevels.txt:LINE: Level must be 3"},
    {"Curves", "BossLife 1", "Curve", "#", "Curves.txt: BossLife needs a row for level 1"},
    {"Curves", "BossLife 1", "Change", "-1", "Curves.txt:LINE: BossLife becomes -1 at level 1, but must stay above 0"},
    {"Curves", "FightLength 30", "Change", "-.9",
     "Curves.txt:LINE: the life of monsters doesn't rise from level 29 to 30"},
    // Found in the generated tables, where one mistake affects many rows
    {"Skills", "Dwarf Fire 1", "Animation", "swnig",
     "Skills.txt:LINE: \"dwarf_swnig\" is not in PlayerAttackAnimations"},
    {"Skills", "Dwarf Water 2", "Cooldown", "2", "Skills.txt:LINE: it lasts until the skill can be used again"},
    {"Places", "ember_delve", "Monsters2", "None", "Places.txt:LINE: none of its monsters is Zerg"},
    // Rooms
    {"TowerTeams", "Sewers Lizard", "Theme", "SunkenMarket",
     "TowerTeams.txt:LINE: SunkenMarket has no room of type Tower"},
};

TEST(ListMistakesTest, EachMistakeIsReportedOnceWithItsLine) {
  for (const Mistake& mistake : mistakes) {
    // A new copy for each mistake, or the earlier ones would be reported again.
    TempFolder folder;
    copy(engine::ContentFolder() / "tables", folder.path, std::filesystem::copy_options::recursive);
    const int line = Make(mistake, folder.path / "lists");
    const std::string fault = engine::Replaced(mistake.fault, "LINE", std::to_string(line));
    // ElementsAre with one matcher fails if nothing is reported, and also if the mistake causes
    // further faults.
    EXPECT_THAT(FaultsIn(folder.path), testing::ElementsAre(testing::HasSubstr(fault)));
  }
}

}  // namespace
