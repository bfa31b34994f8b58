/*
 * Edits single rows of the shipped Numbers.txt, writes the result to a temporary folder and
 * compares the faults that ReadNumbers collects. Since the other rows stay as shipped, the one
 * fault expected in a case comes from its edit.
 */
#include "tools/tables/Numbers.h"

#include <gmock/gmock.h>

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "tests/support/TempFolder.h"

TEST(TableNumbersTest, InvalidValuesAreRejectedWithTheirName) {
  const std::string shipped = engine::Files(engine::ContentFolder() / "tables/lists").Read("Numbers.txt");
  // A # turns the old value into a comment.
  const struct {
    // The line break and the space around a name make it match only as a whole word at the start
    // of a line. Both must be repeated in the replacement, or the row would join the line above or
    // its own value.
    const char *row, *changed, *fault;
  } cases[] = {
      {"\nGemPrice ", "\nGemPrice 0 #", "GemPrice: it must be above 0"},
      {"\nEliteLife ", "\nEliteLife -2 #", "EliteLife: it must be above 0"},
      {"\nChestChance ", "\nChestChance 1.5 #", "ChestChance: a chance must be between 0 and 1"},
      {"\nGearGrowth ", "\nGearGrowth .13 #", "GearGrowth: a factor per level must be above 1"},
      {"\nTowerFloors ", "\nTowerFloors many #", "TowerFloors: expected a whole number, found \"many\""},
      {"\nTowerLevel ", "\n# ", "Numbers.txt: TowerLevel is missing"},
      {"\nMazeLevel ", "\nMazeLevl ", "there is no value MazeLevl, expected MazeLevel"},
      {"\nMazePower ", "\nMazePower 3\nMazePower ", "MazePower occurs twice"},
      {"\nMazePower ", "\nMazeMood 3\nMazePower ", "there is no value MazeMood, expected none"},
  };
  for (const auto& [row, changed, fault] : cases) {
    TempFolder folder;
    engine::Files(folder.path).Replace("Numbers.txt", engine::Replaced(shipped, row, changed));
    tables::Faults faults;
    tables::ReadNumbers(folder.path / "Numbers.txt", faults);
    // Exactly one fault: a wrong value must not cause others.
    EXPECT_THAT(faults.Texts(), testing::ElementsAre(testing::HasSubstr(fault)));
  }
}

// Zero is the lower bound of a chance and belongs to the range, unlike for a price, which must be
// above 0.
TEST(TableNumbersTest, ChancesMayBeZero) {
  const std::string shipped = engine::Files(engine::ContentFolder() / "tables/lists").Read("Numbers.txt");
  TempFolder folder;
  engine::Files(folder.path).Replace("Numbers.txt", engine::Replaced(shipped, "\nPitChance ", "\nPitChance 0 #"));
  tables::Faults faults;
  EXPECT_EQ(tables::ReadNumbers(folder.path / "Numbers.txt", faults).PitChance, 0);
  EXPECT_THAT(faults.Texts(), testing::IsEmpty());
}
