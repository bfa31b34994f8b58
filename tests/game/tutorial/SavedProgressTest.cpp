#include "game/tutorial/SavedProgress.h"

#include <gtest/gtest.h>

#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"

using namespace tutorial;

// Each hero takes the first lessons. Earlier versions saved them for all heroes, too.
TEST(SavedProgressTest, HeroesOnlySkipLessonsOfOthersAfterTheFirstOnes) {
  const struct {
    StepId ofHero, ofAccount, loaded;
  } cases[] = {
      {{}, ids::resumeBeforeBoss, ids::resumeLearning},
      {{}, ids::resumeBeforeObject, ids::resumeBeforeObject},
      {ids::resumeBeforeBoss, ids::resumeUpgrading, ids::resumeBeforeBoss},
      {ids::resumeUpgrading, ids::shopStart.resume, ids::shopStart.resume},
      {ids::shopStart.resume, ids::resumeBeforeObject, ids::shopStart.resume},
      {{}, ids::tutorialEnded, ids::resumeAfterEnd},
  };
  const std::vector<Step> steps = AllSteps();
  const TempFolder folder;
  TestContext context(GameTables());
  for (const auto& [ofHero, ofAccount, loaded] : cases) {
    model::SavedGame savedGame(GameTables(), context, context.random, context.analytics, engine::Files(folder.path));
    savedGame.Account().SelectHero(savedGame.Account().AddHero("dwarf_male", "Tester", {}).id);
    savedGame.Hero().Record().tutorialStage = ofHero.name;
    savedGame.Account().Record().tutorialStageGlobal = ofAccount.name;
    EXPECT_EQ(LoadStep(savedGame, steps).name, loaded.name) << ofHero.name << " and " << ofAccount.name;
  }
}
