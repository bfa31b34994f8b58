#include <set>

#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/run/Run.h"
#include "game/tutorial/StepIds.h"
#include "game/ui/windows/Window.h"
#include "tests/journeys/support/TutorialJourney.h"

using InterruptedTutorial = TutorialJourney;

// Players keep everything that the tutorial gives them, and don't get it again.
TEST_F(InterruptedTutorial, TutorialCanBeFinishedEvenIfTheGameIsKilledInEachStep) {
  engine::Connection connection;
  std::set<std::string> gifts;
  const auto checkGift = [&gifts](std::string_view kind, int amount, const online::Reason& reason, auto&) {
    const std::string_view step = reason.name;
    const bool isGift = amount > 0 && step.starts_with("tutorial");
    if (!isGift) return;
    EXPECT_TRUE(gifts.insert(fmt::format("{} {}", step, kind)).second) << step << " gave a gift twice";
  };
  onFrame = [&] {  // connects in each frame, because a restart creates a new hero
    const bool hasHero = app::App::HasGame() && app::App::SavedGame().Account().IsHeroSelected();
    if (hasHero) connection = Hero().Context().analytics.onResource.Connect(checkGift);
  };
  std::set<std::string_view> steps;
  bot.beforeAction = [&] {
    const tutorial::StepId step = TutorialBot::CurrentStep().id;
    if (step == tutorial::ids::greet) return;  // nothing is saved before this step ends
    if (!steps.insert(step.name).second) return;
    Kill();
    bot.RestartGame();
  };
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("TutorialEnded");
  EXPECT_EQ(gifts.size(), 8u)
      << "gold for a skill and for the shop; gold, wood, metal and a frame for a weapon; a gem, and gold for it";
}

TEST_F(InterruptedTutorial, TutorialCanBeFinishedDespiteRandomDetours) {
  engine::Random random(1);
  bot.beforeAction = [&] { bot.DoSomethingElse(random); };
  bot.stepTimeout = 1200;
  bot.ChooseHero(config::PlayerClass::Drow);
  bot.PlayUntilStep("TutorialEnded");
}

// The hero has reached the level of the next lesson offline. The player was taken to the hall for the report, and must
// get it before the lesson begins.
TEST_F(InterruptedTutorial, OfflineReportComesBeforeTheNextLesson) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Shop.AwaitingLevel8");
  EnterLocation();
  Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(8)) - 1);
  engine::Application::Pause(true);
  SetDate(engine::DateTime::UtcNow() + std::chrono::hours(8));
  engine::Application::Pause(false);
  WaitFor("OfflineProgressWindow/Content/Confirm");
  engine::Application::Pause(true);  // so briefly that there is no other report
  engine::Application::Pause(false);
  Play(1);
  for (const char* window : {"OfflineProgressWindow", "LevelUpWindow"}) {
    const std::string button = fmt::format("{}/Content/Confirm", window);
    WaitFor(button);
    Tap(button);
  }
  EXPECT_EQ(TutorialBot::CurrentStep().id.name, "Shop.PressShopButton");
}

// The popup for the new level waits until the player has seen the boss fall.
TEST_F(InterruptedTutorial, LevelGainedWithABossIsAnnouncedEvenIfThePlayerQuitsBeforeThat) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("Shop.AwaitingLevel8");
  EnterLocation();
  Hero().SetScrolls(app::App::Game().Location()->scrollsAmount);
  PlayUntil("boss room", 60, [this] {  // the hero may have to come back from a bonus room first
    Play(1);
    Press(engine::Key::E);
    return Fighter().IsInBossRoom();
  });
  Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(8)) - 1);
  app::Session<run::Run>().Boss()->ChangeHealth(-100000);
  Play(1);
  bot.RestartGame();
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  Play(1);
  EXPECT_EQ(TutorialBot::CurrentStep().id.name, "Shop.PressShopButton");
}

// At this level, the hall is still locked, so nobody stays there long enough to read anything.
TEST_F(InterruptedTutorial, LevelGainedOfflineIsAnnouncedInTheDungeonBeforeTheHallOpens) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("SkillUpgrading.AwaitingLevel5Ingame");
  const int level = Hero().Level();
  Quit();
  SetDate(engine::DateTime::UtcNow() + std::chrono::hours(10));
  bot.RestartGame();
  WaitFor("LevelUpWindow/Content/Confirm");
  EXPECT_EQ(State(), "GameState");
  EXPECT_GT(Hero().Level(), level);
  Play(1);
  Tap("LevelUpWindow/Content/Confirm");
  Play(1);
  EXPECT_EQ(TutorialBot::CurrentStep().id.name, "SkillUpgrading.PressEquipButtonForSkillUpgrade");
}

// They do this in the hall, which is still locked, so they must get from there to the dungeon.
TEST_F(InterruptedTutorial, NewPlayersAcceptChangedTermsBeforeAnythingElse) {
  bot.ChooseHero(config::PlayerClass::Dwarf);
  bot.PlayUntilStep("SkillUpgrading.AwaitingLevel5Ingame");
  Quit();
  SetDate(engine::DateTime::UtcNow() + std::chrono::hours(10));
  Restart();
  AcceptLegalDocuments(false);
  WaitFor("GDPRWindow/Content/Accept");
  Play(2);
  EXPECT_EQ(TopWindow()->WindowName(), "GDPRWindow") << "the hero has a new level, but the player learns of it later";
  Tap("GDPRWindow/Content/Accept");
  WaitForState("GameState");
  WaitFor("LevelUpWindow/Content/Confirm");
}
