#include "game/wheel/Wheel.h"

#include <gtest/gtest.h>

#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"
#include "tests/support/Things.h"

using wheel::Way;

namespace {

struct WheelTest : testing::Test {
  WheelTest() {
    data.ParseSave();
    data.Player().AddCharacter("dwarf_male", "Tester", {}).SetExperience(GameTables().LevelingExperience.At(20) + 1);
    data.Player().SelectCharacter("dwarf_male");
    wheel.emplace(data);
  }
  int Has(const std::string& thing) { return ThingsOf(data.Player())[thing]; }

  TestWorld world;
  TempFolder folder;
  Surroundings around{GameTables()};
  model::Data data{GameTables(), around, around.random, around.analytics, engine::Files(folder.path)};
  std::optional<wheel::Wheel> wheel;
};

}  // namespace

TEST_F(WheelTest, TurnsOnceADayForNothing) {
  EXPECT_EQ(wheel->Turn(Way::Free).place, 0) << "a hero's first spin";
  EXPECT_EQ(Has("equipment_legendary_weapon"), 1);
  EXPECT_EQ(wheel->FreeTurns(), 0);
  const auto before = ThingsOf(data.Player());
  EXPECT_THROW(wheel->Turn(Way::Free), std::runtime_error);
  EXPECT_EQ(ThingsOf(data.Player()), before);

  around.now = around.now + std::chrono::days(400);
  EXPECT_EQ(wheel->FreeTurns(), 1);
  wheel->Turn(Way::Free);
  around.now = around.now - std::chrono::days(400);
  EXPECT_EQ(wheel->FreeTurns(), 0) << "a day in the future counts as today";
  around.now = around.now + std::chrono::days(1);
  EXPECT_EQ(wheel->FreeTurns(), 1);
}

TEST_F(WheelTest, TakesItsPriceAndGivesThePrizeInOneGo) {
  EXPECT_THROW(wheel->Turn(Way::Crystals), std::exception) << "the player has no crystals";
  EXPECT_EQ(Has("equipment_legendary_weapon"), 0);
  data.Player().ChangeHard(wheel->Price(), "gift");
  wheel->Turn(Way::Crystals);
  EXPECT_EQ(Has("crystals"), 0);
  EXPECT_EQ(Has("equipment_legendary_weapon"), 1);
  EXPECT_EQ(wheel->FreeTurns(), 1) << "a paid spin doesn't use up the free one";
}

TEST_F(WheelTest, StopsEverywhereEquallyOften) {
  wheel->Turn(Way::Video);
  std::map<int, int> stops;
  constexpr int turns = 2'400;
  for (int i = 0; i < turns; ++i) ++stops[wheel->Turn(Way::Video).place];
  ASSERT_EQ(stops.size(), 12u);
  for (const auto& [place, count] : stops) EXPECT_NEAR(count, turns / 12, turns / 12 / 4) << place;
}
