#include "game/model/modes/OfflineMode.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "game/app/Gates.h"
#include "game/model/account/Player.h"
#include "game/model/loot/LootManager.h"
#include "game/model/save/Save.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"
#include "tests/support/Things.h"

using model::OfflineResult;
using Operation = model::OfflineResult::AutoOperationType;
using Wish = model::AutoOperationLootSetting::ActionType;
using namespace std::chrono_literals;

namespace {

constexpr model::Finder finder{{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 10};

struct OfflineModeTest : testing::Test {
  OfflineModeTest() {
    model::Character& hero = account->AddCharacter("dwarf_male", "Tester", {});
    hero.SetExperience(static_cast<int>(GameTables().LevelingExperience.At(10)));
    hero.SetCurrentLocation(DungeonOfLevel(10));
    account->SelectCharacter("dwarf_male");
    away.emplace(*account, gates);
    Return();
  }

  static int DungeonOfLevel(int level) {
    const auto& dungeons = GameTables().Dungeons;
    int dungeon = 0;
    while (dungeons.At(dungeon).Level < level) ++dungeon;
    return dungeon;
  }

  model::Character& Hero() const { return account->GetSelectedCharacter(); }
  OfflineResult Return() { return away->ApplyOfflineResult(finder); }

  void Play() {
    away->KeepTime();
    saved = account->Write();
  }
  // Restarts the game with the last save.
  void StartAgain() {
    account = std::make_unique<model::Player>(around.context, saved);
    account->SelectCharacter("dwarf_male");
    away.emplace(*account, gates);
  }

  Surroundings around{GameTables()};
  app::Gates gates;
  std::unique_ptr<model::Player> account = std::make_unique<model::Player>(around.context);
  std::optional<model::OfflineMode> away;
  model::save::PlayerSave saved;
};

int GoldOf(const OfflineResult& result) {
  int gold = result.Soft;
  for (const auto& [type, done] : result.AutoActionedGear) gold += done.Gold;
  return gold;
}

}  // namespace

TEST_F(OfflineModeTest, PaysOnceWhereverTheProgramWasKilled) {
  Play();
  around.now = around.now + 5h;
  StartAgain();
  const int gold = Hero().Soft, pieces = Hero().Inventory.Count(), experience = Hero().Experience;
  const OfflineResult lost = Return();
  EXPECT_GT(lost.Soft, 0);

  StartAgain();  // the result wasn't saved yet
  OfflineResult result = Return();
  EXPECT_EQ(result.Minutes, 5 * 60);
  EXPECT_EQ(result.Kills, 5 * 60 * 9);
  EXPECT_EQ(Hero().Soft, gold + GoldOf(result));
  EXPECT_EQ(Hero().Inventory.Count(), pieces + result.TotalGearObtained);
  EXPECT_EQ(Hero().Experience, experience + result.Experience);

  const OfflineResult once = result;
  away->MultiplyOfflineResult(result, 2, finder);
  EXPECT_EQ(result.Kills, 2 * once.Kills);
  EXPECT_EQ(Hero().Soft, gold + GoldOf(result)) << "the hero also gets what the video adds";

  saved = account->Write();
  const auto things = ThingsOf(*account);
  StartAgain();
  Return();
  EXPECT_EQ(ThingsOf(*account), things);
}

TEST_F(OfflineModeTest, IsReportedApartFromWhatAPlayerWins) {
  Play();
  around.now = around.now + 5h;
  StartAgain();
  std::set<std::string> reasons;
  const auto told = around.analytics.OnMoved.Connect(
      [&](auto, int, const online::Reason& reason, auto&) { reasons.emplace(reason.Name); });
  EXPECT_GT(Return().Experience, 0);
  EXPECT_FALSE(reasons.contains("loot"));
}

TEST_F(OfflineModeTest, CountsTheTimeWhateverTheClockDoes) {
  const struct {
    const char* why;
    engine::TimeSpan passed;
    double minutes;
    bool isTold;
  } cases[] = {{"a short absence", 9min, 9, false},
               {"long enough for a report", 10min, 10, true},
               {"limited to one night", 10h, 480, true},
               {"a clock that is years ahead", 24h * 365 * 5, 480, true},
               {"the clock is corrected", -24h * 365 * 5, 0, false},
               {"time counts from there", 1h, 60, true}};
  for (const auto& [why, passed, minutes, isTold] : cases) {
    Play();
    around.now = around.now + passed;
    StartAgain();
    const int experience = Hero().Experience;
    EXPECT_EQ(away->ShowView(), isTold) << why;
    EXPECT_EQ(Return().Minutes, minutes) << why;
    EXPECT_GE(Hero().Experience, experience) << why;
  }
}

TEST_F(OfflineModeTest, OwesNothingForTheTimeOfPlay) {
  for (const engine::TimeSpan passed : {engine::TimeSpan(1min), engine::TimeSpan(24h * 7), engine::TimeSpan(-24h)}) {
    Play();
    around.now = around.now + passed;
    EXPECT_FALSE(away->ShowView());
    EXPECT_EQ(Return().Minutes, 0);
  }
  Play();
  away->Leave();
  around.now = around.now + 1h;
  away->KeepTime();
  EXPECT_EQ(Return().Minutes, 60);
}

TEST_F(OfflineModeTest, TreatsGearAsThePlayerWants) {
  account->AutoOperationLootSetting.ChangeSetting(config::RarityEnum::Common, Wish::Sell);
  account->AutoOperationLootSetting.ChangeSetting(config::RarityEnum::Rare, Wish::Recycle);
  Hero().Inventory.Capacity = Hero().Inventory.Count() + 1;
  Play();
  around.now = around.now + 8h;
  StartAgain();
  const int gold = Hero().Soft;
  model::Finder lucky = finder;
  lucky.GearMultiplier = 20;  // enough gear to include every rarity
  const OfflineResult result = away->ApplyOfflineResult(lucky);
  int pieces = 1;
  for (const auto& [type, done] : result.AutoActionedGear) pieces += done.Pieces;
  EXPECT_EQ(result.AutoActionedGear.Count(), 3u);
  EXPECT_EQ(pieces, result.TotalGearObtained);
  EXPECT_EQ(Hero().Inventory.FreeSpace(), 0);
  EXPECT_EQ(Hero().Soft, gold + GoldOf(result));
}

TEST_F(OfflineModeTest, RaisesTheHeroByOneLevelAtMost) {
  Hero().SetExperience(static_cast<int>(GameTables().LevelingExperience.At(11)) - 1);
  Hero().SetCurrentLocation(DungeonOfLevel(11));
  for (int night = 0; night < 2; ++night) {
    const int level = Hero().Level();
    away->Leave();
    around.now = around.now + 8h;
    Return();
    EXPECT_LE(Hero().Level(), level + 1);
  }
}

TEST_F(OfflineModeTest, PaysLessTheFurtherTheDungeonIsFromTheHero) {
  const auto earned = [this](int heroLevel) {
    Hero().SetExperience(static_cast<int>(GameTables().LevelingExperience.At(heroLevel)));
    Play();
    away->Leave();
    around.now = around.now + 1h;
    return static_cast<float>(Return().Experience);
  };
  const float all = away->GetWorthPerMin() * 60;
  EXPECT_NEAR(earned(10), all, 1);
  EXPECT_NEAR(earned(12), all * 0.64f, 1);
  EXPECT_NEAR(earned(40), all * 0.05f, 1);
}

TEST_F(OfflineModeTest, BringsOnlyGoldUntilTheFirstLootIsTaught) {
  gates.Open(app::Gate::IsSpawnMobLoot, false);
  Play();
  around.now = around.now + 8h;
  StartAgain();
  const int pieces = Hero().Inventory.Count(), experience = Hero().Experience;
  EXPECT_GT(Return().Soft, 0);
  EXPECT_EQ(Hero().Inventory.Count(), pieces);
  EXPECT_EQ(Hero().Experience, experience);
}

TEST_F(OfflineModeTest, ANightBringsAsMuchGearAtEachLevel) {
  Hero().Inventory.Capacity = 1000;
  for (int level = 10; level <= 50; level += 5) {
    Hero().SetExperience(static_cast<int>(GameTables().LevelingExperience.At(level)));
    Hero().SetCurrentLocation(DungeonOfLevel(level));
    away->Leave();
    around.now = around.now + 8h;
    EXPECT_NEAR(Return().TotalGearObtained, 45, 3) << level;
  }
}
