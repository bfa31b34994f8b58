/*
 * Checks what is left of a player's progress after the game has been restarted, killed or kept
 * from writing to its disk. Each test starts in a dungeon, changes the hero or the account, ends
 * the program in some way and compares what the next start loads. Later tests put damaged, older
 * or too new saves in place, and expect the game to recover from the server or to refuse them with
 * a message. The save folder outlives each restart within a test, and that is what connects the
 * two halves.
 */
#include "game/model/account/SavedGame.h"
#include "engine/core/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/save/Save.h"
#include "game/shop/Shop.h"
#include "tests/bots/Possessions.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/FullDisk.h"
#include "tests/support/ReadOnlyFolder.h"

struct SavedGame : Journey {
  SavedGame() : Journey({}) {}
  void SetUp() override { EnterLocation(); }
  // Looks the account up at each call, so that tests can use it on both sides of a Restart without
  // keeping a reference across it.
  static model::Account& Account() { return app::App::SavedGame().Account(); }
};

TEST_F(SavedGame, HeroAndDungeonSurviveARestart) {
  model::Hero& hero = Account().SelectedHero();
  hero.AddExperience(3000);
  hero.ChangeGold(1234, "gift");
  app::App::Game().fight.Win();
  Play(1);
  // Taken after the victory, so that whatever the fight brought has to survive the restart too.
  const auto possessions = PossessionsOf(Account());
  const int level = hero.Level();
  app::App::FSM().ChangeState(app::State::Menu);
  Play(1);
  TakeScreenshots("restart_before");

  Restart();
  WaitForState("MenuState");
  Play(1);
  TakeScreenshots("restart_after");
  EXPECT_EQ(PossessionsOf(Account()), possessions);
  EXPECT_EQ(Account().SelectedHero().Level(), level);
  EnterLocation();
  // The one fight won before the restart has to count, so the next location is shown as level 2.
  EXPECT_EQ(app::App::Game().Location()->LevelToDisplay(), 2);
}

TEST_F(SavedGame, NewLevelIsSavedImmediately) {
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  // Only one frame passes before the game is killed. A save that waits for a timer would come too
  // late.
  Frame();
  Kill();
  Restart();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().Level(), level);
}

// Otherwise, players could restock the market until they like the goods, and pay only once.
TEST_F(SavedGame, KillingTheGameUndoesNothingThatThePlayerHasDone) {
  // Lists the goods in the order of the market, so the comparison also notices a changed order.
  const auto goods = [] {
    std::vector<std::string> ids;
    for (const model::MarketOffer& offer : app::Session<shop::Shop>().market.GetProducts())
      ids.push_back(offer.item->TypeID());
    return ids;
  };
  Play(4);  // the game has just saved the changes of the start
  // Since a save has just taken place, none is due by chance in the single frame before the kill.
  // The restocking itself has to cause one.
  app::Session<shop::Shop>().market.Refresh();
  const std::vector<std::string> restocked = goods();
  Frame();
  Kill();
  Restart();
  WaitForState("MenuState");
  EXPECT_EQ(goods(), restocked);
}

TEST_F(SavedGame, SecondHeroSharesTheAccountsCrystals) {
  Account().ChangeCrystals(7, "gift");
  Restart({.hero = config::PlayerClass::Drow});
  EnterLocation();
  EXPECT_EQ(Account().SelectedHero().id, "drow_female");
  EXPECT_EQ(Account().Heroes().size(), 2u);
  EXPECT_EQ(Account().Crystals(), 7);
}

TEST_F(SavedGame, DayThatBeginsWhileTheGameIsOpenCountsForTheDailyStreak) {
  // Two days ahead, so that even the minute before this midnight lies in the future and the clock
  // only moves forwards during the test.
  const engine::DateTime midnight = engine::DateTime::UtcNow().Date() + std::chrono::days(2);
  SetDate(midnight - std::chrono::minutes(1));
  Restart();
  EnterLocation();
  const int days = Hero().DailyEntryCounter();
  // 70 seconds cross the midnight that is 60 seconds away. If the first day is the 1st, the game
  // is now open on the 2nd, and the restart below happens on the 3rd. That makes two more days; if
  // the 2nd were missed, the streak would not reach days + 2.
  Play(70);
  SetDate(midnight + std::chrono::days(1) + std::chrono::hours(6));
  Restart();
  EnterHall();
  EXPECT_EQ(Hero().DailyEntryCounter(), days + 2);

  // No restart this time: the game has to notice the new day when it resumes.
  engine::Application::Pause(true);
  SetDate(midnight + std::chrono::days(2) + std::chrono::hours(6));
  engine::Application::Pause(false);
  Play(1);
  EXPECT_EQ(Hero().DailyEntryCounter(), days + 3) << "the player spent the night in the hall";
}

// After a start as root, the files that the game writes itself belong to root, and nobody else can read them.
TEST_F(SavedGame, GameWarnsAndContinuesAfterAStartAsRoot) {
  Hero().AddExperience(3000);
  Hero().UpdateLastSeenLevel();  // otherwise, the popup for the new level would come first
  const int level = Hero().Level();
  const std::filesystem::path folder = app::App::SavedGame().Folder();
  // The level has to be on the disk before the folder is locked, or there would be nothing to
  // load.
  app::App::SavedGame().ForceSave();
  // Optional, so that the folder can be unlocked in the middle of the test.
  std::optional<ReadOnlyFolder> locked(folder);
  // Changing the mode takes ownership of the file, not write access to its folder, so this still
  // works after the lock. Mode 0 takes away the owner's right to read as well.
  for (const char* file : {"Config", "device.key"}) chmod((folder / file).c_str(), 0);
  ExpectLog("nothing will be saved");
  ExpectLog("device.key");
  ExpectLog("player_id");  // encrypted with that key
  Restart();
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  TakeScreenshots("save-readonly");
  Tap("MessageWindow/Content/Buttons/Confirm");
  EXPECT_EQ(Hero().Level(), level);
  Hero().ChangeGold(1234, "gift");
  Play(4);
  // With unsaved gold, closing only opens a question. Cancel then keeps the game running for the
  // rest of the test.
  engine::Application::Close();
  EXPECT_FALSE(engine::Application::IsQuitting());
  WaitFor("MessageWindow/Content/Buttons/Cancel");
  TakeScreenshots("save-quit");
  Tap("MessageWindow/Content/Buttons/Cancel");

  locked.reset();
  Hero().ChangeGold(1, "gift");
  // Nobody restarts or confirms anything here: the running game has to find out by itself that it
  // can write again.
  PlayUntil("writable disk", 4, [] { return !app::App::SavedGame().HasUnsavedProgress(); });
  Play(0.5);
  TakeScreenshots("save-writable");
  const int gold = Hero().Gold();
  Restart();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().Gold(), gold);
}

TEST_F(SavedGame, PlayerLearnsInTheDungeonThatTheDiskIsFull) {
  ExpectLog("nothing will be saved");
  // in_place creates the full disk at once; without it, the optional would be empty.
  std::optional<FullDisk> full(std::in_place);
  Hero().ChangeGold(1234, "gift");
  PlayUntil("warning", 10, [] { return engine::FindShown("MessageWindow/Content/Buttons/Confirm") != nullptr; });
  Play(0.5);
  const double paused = engine::Time::Now();
  Play(1);
  // Game time stands still behind the message, although the test has played for another second.
  EXPECT_NEAR(engine::Time::Now(), paused, 0.01) << "the fight waits";
  EXPECT_TRUE(app::App::SavedGame().HasUnsavedProgress());

  // Space is free again before the player confirms, so the save that follows can succeed.
  full.reset();
  TakeScreenshots("save-disk-full");
  Tap("MessageWindow/Content/Buttons/Confirm");
  PlayUntil("save", 10, [] { return !app::App::SavedGame().HasUnsavedProgress(); });
  EXPECT_EQ(State(), "GameState");
}

// The game's own server has seen the backup before, and a newer save since.
TEST_F(SavedGame, RestoredBackupReplacesANewerSave) {
  app::App::FSM().ChangeState(app::State::Menu);
  Account().ChangeCrystals(70, "gift");
  Restart();
  WaitForState("MenuState");
  Play(5);
  // Holds 70 crystals. The next change leaves 70 - 60 = 10 in the newer save, so the two can be
  // told apart by their crystals.
  const std::string backup = engine::Settings::Current().Get("local_player_save");
  Account().ChangeCrystals(-60, "gift");
  Restart();
  WaitForState("MenuState");
  Play(2);
  ASSERT_EQ(Account().Crystals(), 10);

  engine::Files(app::App::SavedGame().Folder()).Replace("Save", backup);  // the game imports this file
  // The second start shows that the newer save with 10 crystals doesn't come back from the server
  // after the import.
  for (int start = 1; start <= 2; ++start) {
    Restart();
    WaitForState("MenuState");
    Play(5);
    EXPECT_EQ(Account().Crystals(), 70) << "start " << start;
  }
}

TEST_F(SavedGame, HeroKeepsACompanionThatTheContentLacks) {
  const LogCapture log;
  Hero().SetCompanionID("frost_owl");
  Restart();
  EnterLocation();
  EXPECT_EQ(Hero().CompanionID(), "frost_owl") << "its content may come back";
}

TEST_F(SavedGame, UnreadableSaveIsRestoredFromTheServer) {
  Hero().AddExperience(3000);
  const int level = Hero().Level();
  // Asked for while the game is still running, since the file is changed after it has quit.
  const std::filesystem::path folder = app::App::SavedGame().Folder();
  Quit();
  // The JSON breaks off inside an array, so it can't be parsed. The game has quit before, or it
  // could write its own save over this one.
  engine::Settings(folder).Set("local_player_save", R"({"save": {"chs": [)");
  ExpectLog("Error while loading the local save");
  Restart();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().Level(), level);
}

TEST_F(SavedGame, SaveOfANewerVersionIsRejectedWithAMessage) {
  const std::filesystem::path folder = app::App::SavedGame().Folder();
  Quit();
  // This is valid JSON, and the number still fits into 32 bits, so it is the version that gets the
  // save rejected and not a parsing error.
  engine::Settings(folder).Set("local_player_save", R"({"save": {"ver": 2000000000}})");
  ExpectLog("newer version");
  Restart();
  WaitForState("ConnectionLostState");
  WaitFor("Fault/Panel/Retry");
  TakeScreenshots("save-too-new");
}
