/*
 * Checks what heroes gain while the player is away for hours, and that the report matches what
 * they really receive. An absence is staged in three ways: a new start at a later date, a computer
 * that wakes up, or a pause during which the date moves. The tests note gold and gear before the
 * reward, open the report, and compare the differences with the text that Told() reads from it.
 */
#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/screens/results/OfflineProgressView.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/Things.h"

using namespace std::chrono_literals;

namespace {

struct Away : Journey {
  Away() : Journey({}) {}
  void SetUp() override { EnterLocation(); }

  // The level-up popup comes first.
  void OpenReport() {
    WaitFor("LevelUpView/Content/Confirm");
    Tap("LevelUpView/Content/Confirm");
    WaitFor("OfflineProgressView/Content/Confirm");
    Play(1);
  }

  // Experience, gold, monsters or gear, as shown in the report.
  static std::string Told(int place) {
    // Places count from 0 in the order above, so Told(1) is the gold and Told(3) the gear.
    const engine::Object& report = app::App::Game().Gui()->Screen<ui::OfflineProgressView>().Owner();
    return report.Find("Content/Gains")->Child(place).Find("Value")->Need<engine::Label>().Text();
  }
};

}  // namespace

TEST_F(Away, TheHeroHasWhatTheReportTells) {
  Hero().AddExperience(2500);
  StartAgain();
  SetDate(engine::DateTime::UtcNow() + 8h);
  PlayUntil("hero", 60, [] { return app::App::HasGame() && app::App::Data().Player().IsCharacterSelected(); });
  // Has to be read before the report pays. Otherwise, the differences below would be smaller than
  // the figures shown.
  const int gold = Hero().Soft, pieces = Hero().Inventory.Count();
  OpenReport();
  TakePicture("away");
  // The single reward has been paid by the time the report is open, so any further gold comes from
  // Double.
  const int once = Hero().Soft;
  Tap("OfflineProgressView/Content/Double");
  PlayUntil("reward", 1, [once] { return Hero().Soft > once; });
  EXPECT_FALSE(app::App::Data().Context().isChanged) << "the reward is saved immediately";
  Play(1);
  TakePicture("away-doubled");
  EXPECT_EQ(Told(1), presentation::NumberFormatter::Format(Hero().Soft - gold));
  EXPECT_EQ(Told(3), std::to_string(Hero().Inventory.Count() - pieces));
  Tap("OfflineProgressView/Content/Confirm");

  const auto things = ThingsOf(app::App::Data().Player());
  StartAgain();
  WaitFor("MenuView/Battle");
  EXPECT_EQ(ThingsOf(app::App::Data().Player()), things) << "the report only pays once";
}

TEST_F(Away, AComputerThatSleepsWithTheGameInFrontIsNoLoss) {
  Hero().AddExperience(2500);
  const int gold = Hero().Soft;
  SetDate(engine::DateTime::UtcNow() + 8h);
  // The game is never paused here, so the sleep is announced separately from the new date, with
  // the same eight hours.
  engine::Application::WakeUp(8h);
  WaitForState("MenuState");
  OpenReport();
  EXPECT_GT(Hero().Soft, gold);
}

TEST_F(Away, WhoLeavesTheWindowOverNightFindsTheReportInTheHall) {
  using Wish = model::AutoOperationLootSetting::ActionType;
  app::App::Data().Player().AutoOperationLootSetting.ChangeSetting(config::RarityEnum::Common, Wish::Sell);
  app::App::Data().Player().AutoOperationLootSetting.ChangeSetting(config::RarityEnum::Rare, Wish::Recycle);
  // With room for a single piece, the report has to deal with a full bag.
  Hero().Inventory.Capacity = 1;
  engine::Application::Pause(true);
  SetDate(engine::DateTime::UtcNow() + 8h);
  Play(1);
  engine::Application::Pause(false);
  WaitForState("MenuState");
  OpenReport();
  TakePicture("away-full");
  Tap("OfflineProgressView/Content/Confirm");
  WaitFor("MenuView/Battle");

  // The badge is looked up once and checked before and after the visit to the skills, so it must
  // be the same object that gets hidden.
  const engine::Object& news = *app::App::Game().Gui()->Owner().Find("PlayerInterface/Footer/Skills/Badge");
  EXPECT_TRUE(news.Active()) << "a new level brings a skill point";
  Tap("Footer/Skills");
  WaitForState("SkillsState");
  Play(0.5);
  EXPECT_FALSE(news.Active());
  Tap("Footer/Hall");
  WaitFor("MenuView/Battle");
  Tap("MenuView/Battle");
  WaitForState("GameState");
  Play(1);
  TakePicture("place");
}

TEST_F(Away, WhoLeavesAgainBeforeHeHasReadTheReportIsToldOfBothTimes) {
  // The date moves between pausing and resuming, so the game finds the gap when it continues.
  const auto leaveFor = [this](engine::TimeSpan time) {
    engine::Application::Pause(true);
    SetDate(engine::DateTime::UtcNow() + time);
    Play(1);
    engine::Application::Pause(false);
  };
  Hero().AddExperience(2500);
  const int gold = Hero().Soft, pieces = Hero().Inventory.Count();
  leaveFor(8h);
  WaitFor("LevelUpView/Content/Confirm");
  // The level-up popup is still open, so the report on the first eight hours hasn't been read yet.
  leaveFor(1h);
  WaitFor("OfflineProgressView/Content/Confirm");
  Play(1);
  // Gold and pieces were noted before both absences. The figures only match if the report covers
  // all nine hours.
  EXPECT_EQ(Told(1), presentation::NumberFormatter::Format(Hero().Soft - gold));
  EXPECT_EQ(Told(3), std::to_string(Hero().Inventory.Count() - pieces));
}
