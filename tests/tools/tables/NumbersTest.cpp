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
    const char *row, *changed, *fault;
  } cases[] = {
      {"\nGemPrice ", "\nGemPrice 0 #", "Numbers.txt: GemPrice: it must be above 0"},
      {"\nEliteLife ", "\nEliteLife -2 #", "Numbers.txt: EliteLife: it must be above 0"},
      {"\nChestChance ", "\nChestChance 1.5 #", "Numbers.txt: ChestChance: a chance must be between 0 and 1"},
      {"\nGearGrowth ", "\nGearGrowth .13 #", "Numbers.txt: GearGrowth: a factor per level must be above 1"},
      {"\nPitChance ", "\nPitChance 0 #", ""},
      {"\nTowerFloors ", "\nTowerFloors many #", "Numbers.txt: TowerFloors: expected a whole number, found \"many\""},
      {"\nTowerLevel ", "\n# ", "Numbers.txt: TowerLevel: it is missing"},
      {"\nMazeLevel ", "\nMazeLevl ", "Numbers.txt: MazeLevel: it is missing"},
      {"\nMazePower ", "\nMazePower 3\nMazePower ", "Numbers.txt: MazePower: it occurs twice"},
      {"\nMazePower ", "\nMazeMood 3\nMazePower ", "Numbers.txt: MazeMood: there is no such value"},
  };
  for (const auto& [row, changed, fault] : cases) {
    TempFolder folder;
    engine::Files(folder.path).Replace("Numbers.txt", engine::Replaced(shipped, row, changed));
    std::string found;
    try {
      tables::ReadNumbers(folder.path / "Numbers.txt");
    } catch (const std::exception& error) {
      found = error.what();
    }
    EXPECT_EQ(found, fault);
  }
}
