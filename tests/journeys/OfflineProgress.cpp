/*
 * Checks what the hero earns while the game is closed, asleep, paused or left untouched, and how
 * the player learns of it. Absences are simulated by moving the date around a restart, a detected
 * sleep or a pause, or by playing on without any input. On the return, the level-up popup comes
 * before the report, and the report waits until the player is in the hall. Gold and gear counted
 * before an absence serve as the measure for what the report shows.
 */
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/screens/results/OfflineProgressWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "services/Videos.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/Journey.h"

using namespace std::chrono_literals;

namespace {

struct OfflineProgress : Journey {
  // No monsters, because their loot isn't part of the report.
  OfflineProgress() : Journey({}) { CustomDungeon().monsterSignatures.clear(); }
  void SetUp() override { EnterLocation(); }

  // The next absence brings the hero to level 9, and some gear. Level 10 is too far away for several absences.
  static void PrepareForLevelUp() {
    constexpr int dungeonOfLevel7 = 3;
    Hero().SetCurrentDungeon(dungeonOfLevel7);
    // One point short of level 9, so the absence is sure to bring the popup that OpenReport waits
    // for. The level has to be marked as seen after this change, or the popup could also come from
    // the preparation itself.
    Hero().SetExperience(static_cast<int>(Hero().Context().tables.levelingExperience.At(9)) - 1);
    Hero().UpdateLastSeenLevel();
  }

  // The level-up popup comes first.
  void OpenReport() {
    WaitFor("LevelUpWindow/Content/Confirm");
    Tap("LevelUpWindow/Content/Confirm");
    WaitFor("OfflineProgressWindow/Content/Confirm");
    Play(1);
  }

  // The date moves between pausing and resuming, so the game finds the whole time gone at once
  // when it wakes up.
  void LeaveFor(engine::TimeSpan time) {
    engine::Application::Pause(true);
    SetDate(engine::DateTime::UtcNow() + time);
    Play(1);
    engine::Application::Pause(false);
  }

  // The values serve as child indices under "Content/Gains", so their order has to match the rows
  // there: Gear is 3, the fourth row.
  enum Row { Experience, Gold, Monsters, Gear };  // of the report
  static std::string ReportedValue(Row row) {
    const engine::Object& report = Gui().GetWindow<ui::OfflineProgressWindow>().Owner();
    return report.Find("Content/Gains")->Child(row).Find("Value")->Need<engine::Label>().Text();
  }
};

}  // namespace

TEST_F(OfflineProgress, HeroReceivesWhatTheOfflineReportShows) {
  PrepareForLevelUp();
  Quit();
  SetDate(engine::DateTime::UtcNow() + 8h);
  Restart();
  PlayUntil("hero", 60, [] { return app::App::HasGame() && app::App::SavedGame().Account().IsHeroSelected(); });
  // Counted as soon as a hero is selected and before the report opens. A later count would already
  // contain some of the gains, and the differences below would be smaller than the reported
  // values.
  const int gold = Hero().Gold(), pieces = Hero().inventory.Count();
  OpenReport();
  TakeScreenshots("offline");
  const int withReport = Hero().Gold();
  // A point 20 units inside a corner of the hall's Battle button, which lies behind the report.
  // Neither a tap there nor Enter may close the report while the reward can still be doubled.
  const engine::Vector3 battle = engine::FindShown("HallScreen/Battle")->Need<engine::Element>().Corners()[0];
  Tap(engine::Vector2{battle.x + 20, battle.y + 20});
  Play(0.5);
  Press(engine::Key::Enter);
  Play(0.5);
  ASSERT_TRUE(engine::FindShown("OfflineProgressWindow/Content/Double")) << "the offer to double it comes only once";
  Tap("OfflineProgressWindow/Content/Double");
  // Gold above the amount that came with the plain report is the first sign that the video has
  // been rewarded.
  PlayUntil("reward", 1, [withReport] { return Hero().Gold() > withReport; });
  EXPECT_FALSE(app::App::SavedGame().Context().isChanged) << "the reward is saved immediately";
  Tap(engine::Input::Pointer());  // so quickly that the player hasn't seen the doubled reward yet
  Play(1);
  TakeScreenshots("offline-doubled");
  EXPECT_EQ(ReportedValue(Gold), presentation::NumberFormatter::Format(Hero().Gold() - gold));
  EXPECT_EQ(ReportedValue(Gear), std::to_string(Hero().inventory.Count() - pieces));
  Tap("OfflineProgressWindow/Content/Confirm");

  // The date isn't moved before this second restart, so any difference would come from the same
  // absence being paid again.
  const auto possessions = PossessionsOf(app::App::SavedGame().Account());
  Restart();
  WaitFor("HallScreen/Battle");
  EXPECT_EQ(PossessionsOf(app::App::SavedGame().Account()), possessions) << "the report only pays once";
}

TEST_F(OfflineProgress, HeroEarnsOfflineProgressWhileTheComputerSleeps) {
  const int gold = Hero().Gold();
  SetDate(engine::DateTime::UtcNow() + 8h);
  // The date alone doesn't tell the game that it was asleep. There is no pause here, so the sleep
  // has to be reported separately.
  engine::Application::DetectSleep(8h);
  WaitForState("MenuState");
  OpenReport();
  EXPECT_GT(Hero().Gold(), gold);
}

// Otherwise, an open game would earn much more in a night than a closed one.
TEST_F(OfflineProgress, PlayerIsAwayIfTheyTouchNothingForFiveMinutes) {
  app::App::FSM().Event(app::Event::ShowHall);
  // Four minutes must not be enough, but 61 seconds more have to be: the pause comes after 240 and
  // before 301 seconds.
  Play(4 * 60);
  EXPECT_FALSE(engine::Application::IsPaused());
  PlayUntil("pause", 61, [] { return engine::Application::IsPaused(); });
  TakeScreenshots("paused");
  const int gold = Hero().Gold();
  // An hour spent in the pause must not add any gold directly. It is settled by the report when
  // the player returns.
  Play(3600);
  EXPECT_EQ(Hero().Gold(), gold);
  engine::Application::Pause(false);
  Play(0.1);
  EXPECT_TRUE(engine::Application::IsPaused()) << "the window has the focus again, but nobody has pressed anything";
  engine::Application::Pause(false);
  // Resuming alone was undone just before. With a sign of life, the game stays awake and the
  // report can open.
  engine::Input::AddSignOfLife();
  OpenReport();
}

TEST_F(OfflineProgress, OfflineReportAppearsAfterANightInTheBackground) {
  using Action = model::AutoOperationLootSetting::ActionType;
  // Common gear is sold and rare gear recycled by the player's own settings, so one report can
  // show these next to what found no room.
  app::App::SavedGame().Account().autoOperationLootSetting.ChangeSetting(config::RarityEnum::Common, Action::Sell);
  app::App::SavedGame().Account().autoOperationLootSetting.ChangeSetting(config::RarityEnum::Rare, Action::Recycle);
  Hero().inventory.capacity = 1;  // so that the report also says what was sold for lack of room
  LeaveFor(8h);
  WaitForState("MenuState");
  OpenReport();
  TakeScreenshots("offline-full");
}

TEST_F(OfflineProgress, OfflineReportAppearsEvenIfTheHeroHadJustDied) {
  Play(2);  // the hero is still arriving
  // The amount is a change, not a new value, and large enough to kill the hero at once.
  Fighter().ChangeHealth(-1e7f);
  WaitForState("DeathState");
  LeaveFor(8h);
  // The return has to revive the hero and continue the run. The report isn't due until the hall is
  // opened.
  WaitForState("GameState");
  EXPECT_TRUE(Fighter().IsAlive());
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  app::App::FSM().Event(app::Event::ShowHall);
  WaitFor("OfflineProgressWindow/Content/Confirm");
}

TEST_F(OfflineProgress, PlayerStaysOnTheirScreenAndReadsTheReportInTheHall) {
  app::App::FSM().Event(app::Event::ShowEquipment);
  LeaveFor(8h);
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  Play(1);
  EXPECT_EQ(State(), "EquipmentState");
  // The popup for the new level appears over any screen, but the report must not pull the player
  // out of the equipment.
  Tap("Footer/Hall");
  WaitFor("OfflineProgressWindow/Content/Confirm");
}

TEST_F(OfflineProgress, PlayerWhoLeavesWhileTheWheelTurnsStillSeesThePrize) {
  app::App::FSM().Event(app::Event::ShowHall);
  app::App::FSM().Event(app::Event::ShowWheel);
  WaitFor("WheelScreen/Content/Buttons/Free");
  Tap("WheelScreen/Content/Buttons/Free");
  Play(1);
  // The absence begins one second after the wheel was started, before the prize has been shown.
  LeaveFor(1h);
  WaitFor("RewardWindow/Content/Agree");
}

TEST_F(OfflineProgress, LevelGainedOfflineMarksTheSkillsUntilTheyAreSeen) {
  LeaveFor(8h);
  OpenReport();
  Tap("OfflineProgressWindow/Content/Confirm");
  WaitFor("HallScreen/Battle");
  // Kept as a reference, because the same badge has to be gone after the visit to the skills.
  const engine::Object& badge = *Gui().Owner().Find("ScreenFrame/Footer/Skills/Badge");
  EXPECT_TRUE(badge.Active()) << "a new level brings a skill point";
  Tap("Footer/Skills");
  WaitForState("SkillsState");
  Play(0.5);
  EXPECT_FALSE(badge.Active());
}

TEST_F(OfflineProgress, AnotherAbsenceClosesNothingUnread) {
  PrepareForLevelUp();
  const int gold = Hero().Gold(), pieces = Hero().inventory.Count();
  LeaveFor(8h);
  WaitFor("LevelUpWindow/Content/Confirm");
  // The popup of the first absence is still unread. The report that follows has to cover both
  // absences, so it is compared with the counts from before the first.
  LeaveFor(1h);
  OpenReport();
  EXPECT_EQ(ReportedValue(Gold), presentation::NumberFormatter::Format(Hero().Gold() - gold));
  EXPECT_EQ(ReportedValue(Gear), std::to_string(Hero().inventory.Count() - pieces));

  const std::string both = ReportedValue(Gold);
  // What this third absence earns is held back while a report is open, so the shown gold has to
  // stay the same.
  LeaveFor(2h);
  Play(1);
  EXPECT_EQ(ReportedValue(Gold), both) << "the player may still want to double it";
  auto& videos = app::App::Service<services::LocalVideos>();
  // The video doesn't end for now, which keeps the report busy while Escape is pressed and the
  // next report is waiting.
  videos.result = services::SimulatedResult::Never;
  Tap("OfflineProgressWindow/Content/Double");
  Press(engine::Key::Escape);  // would close the report if there were no video
  Play(2);
  EXPECT_EQ(ReportedValue(Gold), both) << "the next report waits until the video has ended";
  // Now the video ends with a reward, and the open report changes to the doubled amount.
  videos.result = services::SimulatedResult::Yes;
  Play(1);
  const std::string doubled = ReportedValue(Gold);
  EXPECT_NE(doubled, both);
  // Confirming makes room for the report that was held back. It appears in the same window, which
  // is why a different amount of gold is the proof that it has come.
  Tap("OfflineProgressWindow/Content/Confirm");
  Play(2);
  EXPECT_NE(ReportedValue(Gold), doubled);
  TakeScreenshots("offline-again");
  EXPECT_FALSE(Gui().GetWindow<ui::OfflineProgressWindow>().Owner().Find("Content/Double")->Active())
      << "the next present comes too late for this report";
  Tap("OfflineProgressWindow/Content/Confirm");
}
