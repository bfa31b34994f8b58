/*
 * Writes short texts to a temporary Monsters.txt and reads them as rows of monster parameters, to
 * check both the values and the messages for mistakes. The fixture keeps the faults and removes
 * the file after each test.
 */
#include "tools/tables/TableFile.h"

#include <fstream>

#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include "game/config/MonsterRecords.h"

namespace {

class TableFileTest : public testing::Test {
 protected:
  std::vector<config::MonsterParametersRow> Read(const char* text) {
    // The stream is a temporary, so it is closed at the end of this statement and the text is in
    // the file before ReadTable opens it.
    std::ofstream(file) << text;
    return tables::ReadTable<config::MonsterParametersRow>(file, faults);
  }

  std::string Error(const char* text) {
    // A test calls this several times, and faults of earlier texts would mix with the new ones.
    faults = {};
    Read(text);
    return fmt::format("{}", fmt::join(faults.Texts(), "\n"));
  }

  void TearDown() override { std::filesystem::remove(file); }

  tables::Faults faults;
  // The messages begin with this file name.
  std::filesystem::path file = testing::TempDir() + "Monsters.txt";
};

TEST_F(TableFileTest, ColumnsFillTheMembersNamedInTheHeader) {
  const auto rows = Read(R"(
# The first dungeon
Id      Class   Radius  CanBePushed
cutter  Goblin     .42  true         # runs
troll   Trolls       -  false
)");
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].Id, "cutter");
  EXPECT_EQ(rows[0].Radius, .42f);
  EXPECT_TRUE(rows[0].CanBePushed);
  EXPECT_EQ(rows[1].Class, config::MonsterClass::Trolls);
  // A - in the list leaves the number at 0.
  EXPECT_EQ(rows[1].Radius, 0);
}

TEST_F(TableFileTest, ErrorsNameTheLineAndTheProblem) {
  EXPECT_EQ(Error("Id Level\na 1\nb 1 2\n"),
            "Monsters.txt:3: 3 values for 2 columns; write - for a value that isn't needed");
  EXPECT_EQ(Error("Id Level\na one\n"), "Monsters.txt:2: Level \"one\": expected a whole number, found \"one\"");
  EXPECT_EQ(Error("Type\nMeele\n"),
            "Monsters.txt:2: Type \"Meele\": expected one of Melee Range Heavy Zerg Boss Champion");
  // Only the start is compared, so new columns further on don't break the test.
  EXPECT_NE(Error("Speed\n3\n").find("Monsters.txt:1: there is no column Speed, expected one of Id Level Type"),
            std::string::npos);
}

}  // namespace
