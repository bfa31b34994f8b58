#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/screens/results/OfflineProgressView.h"
#include "game/ui/windows/GuiManager.h"
#include "services/Videos.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/Possessions.h"

using namespace std::chrono_literals;

namespace {

struct OfflineProgress : Journey {
  // No monsters, because their loot isn't part of the report.
  OfflineProgress() : Journey({}) { CustomDungeon().MonsterSignatures.clear(); }
  void SetUp() override { EnterLocation(); }

  // The next absence brings the hero to level 9, and some gear. Level 10 is too far away for several absences.
  static void PrepareForLevelUp() {
    constexpr int dungeonOfLevel7 = 3;
    Hero().SetCurrentDungeon(dungeonOfLevel7);
    Hero().SetExperience(static_cast<int>(Hero().Context().stuff.LevelingExperience.At(9)) - 1);
    Hero().UpdateLastSeenLevel();
  }

  // The level-up popup comes first.
  void OpenReport() {
    WaitFor("LevelUpView/Content/Confirm");
    Tap("LevelUpView/Content/Confirm");
    WaitFor("OfflineProgressView/Content/Confirm");
    Play(1);
  }

  void LeaveFor(engine::TimeSpan time) {
    engine::Application::Pause(true);
    SetDate(engine::DateTime::UtcNow() + time);
    Play(1);
    engine::Application::Pause(false);
  }

  enum Row { Experience, Gold, Monsters, Gear };  // of the report
  static std::string ReportedValue(Row row) {
    const engine::Object& report = Gui().GetWindow<ui::OfflineProgressView>().Owner();
    return report.Find("Content/Gains")->Child(row).Find("Value")->Need<engine::Label>().Text();
  }
};

}  // namespace

TEST_F(OfflineProgress, HeroReceivesWhatTheOfflineReportShows) {
  PrepareForLevelUp();
  Quit();
  SetDate(engine::DateTime::UtcNow() + 8h);
  Restart();
  PlayUntil("hero", 60, [] { return app::App::HasGame() && app::App::Data().Player().IsCharacterSelected(); });
  const int gold = Hero().Soft, pieces = Hero().Inventory.Count();
  OpenReport();
  TakeScreenshots("offline");
  const int withReport = Hero().Soft;
  Press(engine::Key::Enter);  // doubles the reward
  PlayUntil("reward", 1, [withReport] { return Hero().Soft > withReport; });
  EXPECT_FALSE(app::App::Data().Context().isChanged) << "the reward is saved immediately";
  Press(engine::Key::Enter);  // so quickly that the player hasn't seen the doubled reward yet
  Play(1);
  TakeScreenshots("offline-doubled");
  EXPECT_EQ(ReportedValue(Gold), presentation::NumberFormatter::Format(Hero().Soft - gold));
  EXPECT_EQ(ReportedValue(Gear), std::to_string(Hero().Inventory.Count() - pieces));
  Tap("OfflineProgressView/Content/Confirm");

  const auto possessions = PossessionsOf(app::App::Data().Player());
  Restart();
  WaitFor("MenuView/Battle");
  EXPECT_EQ(PossessionsOf(app::App::Data().Player()), possessions) << "the report only pays once";
}

TEST_F(OfflineProgress, HeroEarnsOfflineProgressWhileTheComputerSleeps) {
  const int gold = Hero().Soft;
  SetDate(engine::DateTime::UtcNow() + 8h);
  engine::Application::DetectSleep(8h);
  WaitForState("MenuState");
  OpenReport();
  EXPECT_GT(Hero().Soft, gold);
}

TEST_F(OfflineProgress, OfflineReportAppearsAfterANightInTheBackground) {
  using Action = model::AutoOperationLootSetting::ActionType;
  app::App::Data().Player().AutoOperationLootSetting.ChangeSetting(config::RarityEnum::Common, Action::Sell);
  app::App::Data().Player().AutoOperationLootSetting.ChangeSetting(config::RarityEnum::Rare, Action::Recycle);
  Hero().Inventory.Capacity = 1;  // so that the report also says what was sold for lack of room
  LeaveFor(8h);
  WaitForState("MenuState");
  OpenReport();
  TakeScreenshots("offline-full");
}

TEST_F(OfflineProgress, OfflineReportAppearsEvenIfTheHeroHadJustDied) {
  Play(2);  // the hero is still arriving
  Fighter().ChangeHealth(-1e7f);
  WaitForState("DeathState");
  LeaveFor(8h);
  WaitForState("MenuState");
  OpenReport();
  Tap("OfflineProgressView/Content/Confirm");
  WaitFor("MenuView/Battle");
  Tap("MenuView/Battle");
  WaitForState("GameState");
  EXPECT_TRUE(Fighter().IsAlive());
}

TEST_F(OfflineProgress, PlayerWhoLeavesWhileTheWheelTurnsStillSeesThePrize) {
  app::App::FSM().Event(app::Event::ShowHall);
  app::App::FSM().Event(app::Event::ShowWheel);
  WaitFor("WheelInterface/Content/Buttons/Free");
  Tap("WheelInterface/Content/Buttons/Free");
  Play(1);
  LeaveFor(1h);
  WaitFor("RewardView/Content/Agree");
}

TEST_F(OfflineProgress, LevelGainedOfflineMarksTheSkillsUntilTheyAreSeen) {
  LeaveFor(8h);
  OpenReport();
  Tap("OfflineProgressView/Content/Confirm");
  WaitFor("MenuView/Battle");
  const engine::Object& badge = *Gui().Owner().Find("PlayerInterface/Footer/Skills/Badge");
  EXPECT_TRUE(badge.Active()) << "a new level brings a skill point";
  Tap("Footer/Skills");
  WaitForState("SkillsState");
  Play(0.5);
  EXPECT_FALSE(badge.Active());
}

TEST_F(OfflineProgress, AnotherAbsenceClosesNothingUnread) {
  PrepareForLevelUp();
  const int gold = Hero().Soft, pieces = Hero().Inventory.Count();
  LeaveFor(8h);
  WaitFor("LevelUpView/Content/Confirm");
  LeaveFor(1h);
  OpenReport();
  EXPECT_EQ(ReportedValue(Gold), presentation::NumberFormatter::Format(Hero().Soft - gold));
  EXPECT_EQ(ReportedValue(Gear), std::to_string(Hero().Inventory.Count() - pieces));

  const std::string both = ReportedValue(Gold);
  LeaveFor(2h);
  Play(1);
  EXPECT_EQ(ReportedValue(Gold), both) << "the player may still want to double it";
  auto& videos = app::App::Service<services::LocalVideos>();
  videos.Result = services::SimulatedResult::Never;
  Tap("OfflineProgressView/Content/Double");
  Press(engine::Key::Escape);  // would close the report if there were no video
  Play(2);
  EXPECT_EQ(ReportedValue(Gold), both) << "the next report waits until the video has ended";
  videos.Result = services::SimulatedResult::Yes;
  Play(1);
  const std::string doubled = ReportedValue(Gold);
  EXPECT_NE(doubled, both);
  Tap("OfflineProgressView/Content/Confirm");
  Play(2);
  EXPECT_NE(ReportedValue(Gold), doubled);
  TakeScreenshots("offline-again");
  EXPECT_FALSE(Gui().GetWindow<ui::OfflineProgressView>().Owner().Find("Content/Double")->Active())
      << "the next present comes too late for this report";
  Tap("OfflineProgressView/Content/Confirm");
}
