/*
 * Checks what outlives the running game: each test changes the hero, the account, the date or the
 * files on the disk, starts the game again and compares what it loads with values noted before. A
 * restart replaces the loaded data, so tests keep plain values across it and fetch the account
 * anew. Where a start should complain, the expected log lines are announced before it.
 */
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/LockedFolder.h"
#include "tests/support/Things.h"

// Every test begins with the hero in a location, as SetUp enters one.
struct Kept : Journey {
  Kept() : Journey({}) {}
  void SetUp() override { EnterLocation(); }
  // Looks the account up at each call, so it stays right after a restart, unlike a reference that
  // was taken before.
  static model::Player& Account() { return app::App::Data().Player(); }
};

TEST_F(Kept, TheHeroGoesOnWhereHeStopped) {
  model::Character& hero = Account().GetSelectedCharacter();
  hero.AddExperience(3000);
  hero.ChangeSoft(1234, "gift");
  app::App::Game().Fight.Win();
  Play(1);
  const auto things = ThingsOf(Account());
  const int level = hero.Level();
  app::App::FSM().ChangeState("MenuState");
  Play(1);
  TakePicture("kept_before");

  StartAgain();
  WaitForState("MenuState");
  Play(1);
  TakePicture("kept_after");
  EXPECT_EQ(ThingsOf(Account()), things);
  EXPECT_EQ(Account().GetSelectedCharacter().Level(), level);
  EnterLocation();
  // The fight that was won before the restart counts, so the hero doesn't begin at the first level
  // again.
  EXPECT_EQ(app::App::Game().Location()->LevelToDisplay(), 2);
}

TEST_F(Kept, ANewLevelIsOnTheDiskBeforeHeReadsOfIt) {
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  // The save has this single frame to reach the disk, since Kill follows at once.
  Frame();
  Kill();
  StartAgain();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().Level(), level);
}

TEST_F(Kept, TheDrowIsAHeroOfTheSameAccount) {
  Account().ChangeHard(7, "gift");
  StartAgain({.hero = config::PlayerClass::Drow});
  EnterLocation();
  EXPECT_EQ(Account().GetSelectedCharacter().Id, "drow_female");
  EXPECT_EQ(Account().Characters().size(), 2u);
  // Hard currency belongs to the account, so the new hero finds what was given while the other one
  // played.
  EXPECT_EQ(Account().Hard, 7);
}

TEST_F(Kept, ADayThatBeganInTheMidstOfARunCountsAmongThoseInARow) {
  // The midnight after tomorrow's date. The game starts one minute before it, on the first of
  // three days.
  const engine::DateTime midnight = engine::DateTime::UtcNow().Date() + std::chrono::days(2);
  SetDate(midnight - std::chrono::minutes(1));
  StartAgain();
  EnterLocation();
  const int days = Hero().DailyEntryCounter();
  // 70 seconds pass midnight by 10, so the second day begins without a start of the game.
  Play(70);
  // 6:00 on the third day. Had the second day not counted, there would be a gap here instead of
  // two more days in a row.
  SetDate(midnight + std::chrono::hours(30));
  StartAgain();
  EnterHall();
  EXPECT_EQ(Hero().DailyEntryCounter(), days + 2);
}

// After a start as root, the files that the game writes itself belong to root, and nobody else can read them.
TEST_F(Kept, WhoStartedItOnceAsRootPlaysOnAndIsTold) {
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  const std::filesystem::path folder = app::App::Data().Folder();
  // The level has to be on the disk before the folder is locked, because nothing can be written
  // after that.
  app::App::Data().ForceSave();
  // Optional, so that the lock can be lifted in the middle of the test.
  std::optional<LockedFolder> locked(folder);
  for (const char* file : {"Config", "device.key"}) chmod((folder / file).c_str(), 0);
  ExpectLog("nothing will be saved");
  ExpectLog("device.key");
  ExpectLog("player_id");
  StartAgain();
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  Play(0.5);
  TakePicture("kept-not");
  Tap("MessageWindowView/Content/Buttons/Confirm");
  EXPECT_EQ(Hero().Level(), level);
  Hero().ChangeSoft(1234, "gift");
  Play(4);

  locked.reset();
  // A further change gives the game a reason to save again. The gold that was earned while the
  // folder was locked must be kept along with it.
  Hero().ChangeSoft(1, "gift");
  PlayUntil("writable disk", 4, [] { return app::App::Data().CanKeep(); });
  Play(0.5);
  TakePicture("kept-again");
  const int gold = Hero().Soft;
  StartAgain();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().Soft, gold);
}

// The game's own server already knows this copy, and a later save.
TEST_F(Kept, ACopyThatIsBroughtBackCounts) {
  app::App::FSM().ChangeState("MenuState");
  Account().ChangeHard(70, "gift");
  // Several starts, with time to play in each, let the server learn of the save with 70.
  for (int start = 1; start <= 3; ++start) {
    StartAgain();
    WaitForState("MenuState");
    Play(5);
  }
  const engine::Files files(app::App::Data().Folder());
  const std::string copy = engine::Settings::Current().Get("local_player_save");
  Account().ChangeHard(-60, "gift");
  StartAgain();
  WaitForState("MenuState");
  Play(2);
  // The rest only means something if the later save, with 70 - 60 = 10, has really replaced the
  // first.
  ASSERT_EQ(Account().Hard, 10);

  files.Replace("Save", copy);
  // The second start shows that the restored 70 lasts and that the server's later save doesn't
  // bring back the 10.
  for (int start = 1; start <= 2; ++start) {
    StartAgain();
    WaitForState("MenuState");
    Play(5);
    EXPECT_EQ(Account().Hard, 70) << "start " << start;
  }
}

TEST_F(Kept, ASaveThatCannotBeReadComesBackFromTheGamesServer) {
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  const std::filesystem::path folder = app::App::Data().Folder();
  // The game must have ended before its save is overwritten, or it could write a good one over it.
  // The folder's path was copied earlier for this reason.
  End();
  // JSON that breaks off inside a list, so it can't be parsed.
  engine::Settings(folder).Set("local_player_save", R"({"save": {"chs": [)");
  ExpectLog("Error while loading the local save");
  StartAgain();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().Level(), level);
}

TEST_F(Kept, ASaveOfANewerGameIsRefusedInWords) {
  // Higher than the game's own version, but still within a signed 32-bit integer. The start must
  // then stop at the fault screen and not reach the menu.
  Account().Record().Version = 2'000'000'000;
  ExpectLog("newer version");
  StartAgain();
  WaitForState("ConnectionLostState");
  WaitFor("Fault/Panel/Retry");
  TakePicture("fault");
}
