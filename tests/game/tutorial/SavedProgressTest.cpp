/*
 * Checks which step the tutorial resumes at for a given save. The progress is kept in two strings,
 * one in the hero's record and one in the account's, and LoadStep combines them. Load overwrites
 * both before it asks, so the cases don't affect each other, while the round trip uses SaveStep to
 * write them.
 */
#include "game/tutorial/SavedProgress.h"

#include <gtest/gtest.h>

#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/tutorial/Course.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"

using namespace tutorial;

namespace {

struct SavedProgressTest : testing::Test {
  // Load writes to the record of the current hero, so one has to be created and selected first.
  SavedProgressTest() { savedGame.Account().SelectHero(savedGame.Account().AddHero("dwarf_male", "Tester", {}).id); }
  StepId Load(std::string ofHero, std::string ofAccount = "") {
    savedGame.Hero().Record().tutorialStage = std::move(ofHero);
    savedGame.Account().Record().tutorialStageGlobal = std::move(ofAccount);
    return LoadStep(savedGame);
  }

  // The saved game is built from the folder's path and from parts of the context, so both have to
  // be declared before it.
  TempFolder folder;
  TestContext context{GameTables()};
  model::SavedGame savedGame{GameTables(), context, context.random, context.analytics, engine::Files(folder.path)};
};

}  // namespace

// Each hero takes the first lessons. Earlier versions saved them for all heroes, too.
TEST_F(SavedProgressTest, HeroesOnlySkipLessonsOfOthersAfterTheFirstOnes) {
  const char* beforeBoss = "Loading.AwaitingLevel3";
  const char* beforeUpgrading = "Loading.SkillUpgrading";
  const char* beforeObject = "Loading.AwaitingLevel7ReturnIngame";
  const char* beforeShop = "Shop.AwaitOfflineResult";
  EXPECT_EQ(Load("", beforeBoss), ids::waitForLevel2);
  EXPECT_EQ(Load("", beforeObject), ids::waitForLevel6);
  // The hero's own stage counts here: with the account's alone, the hero would be further on. In
  // the next two cases the shop's stage leads to the same step, whether the hero or the account
  // has it.
  EXPECT_EQ(Load(beforeBoss, beforeUpgrading), ids::waitForLevel3);
  EXPECT_EQ(Load(beforeUpgrading, beforeShop), ids::shopStart.wait);
  EXPECT_EQ(Load(beforeShop, beforeObject), ids::shopStart.wait);
  EXPECT_EQ(Load("", "AwaitingOfflineResult"), ids::tutorialEnded);
}

TEST_F(SavedProgressTest, EachCheckpointIsLoadedAgain) {
  const std::vector<Step> steps = AllSteps();
  for (const Step& step : steps) {
    if (!step.resumeAt) continue;
    // Empties both strings, so that nothing is left of the checkpoint before.
    Load("");
    SaveStep(FindStep(*step.resumeAt, steps), savedGame);
    EXPECT_EQ(LoadStep(savedGame), *step.resumeAt) << step.id.name;
  }
}

// Their lessons had more parts, such as equipping the first skill and selling gear.
TEST_F(SavedProgressTest, PlayersInTheMiddleOfEarlierLessonsGoOnAfterThem) {
  // The stages are compared as saved text, so their spelling has to stay as it is, even where it
  // looks odd.
  EXPECT_EQ(Load("Loading.PressEquipmentButtonForSkillEquip"), ids::waitForLevel3);
  EXPECT_EQ(Load("Loading.ItemSelling"), ids::waitForLevel5);
  EXPECT_EQ(Load("Shop.AwaitOfflineRefrashResult"), ids::sharpeningStart.wait);
  EXPECT_EQ(Load("Socceting.AwaitOfflineSalectinResult"), ids::openGearToUnlock);
}
