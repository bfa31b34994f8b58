/*
 * Plays sessions of the game with model::SavedGame and checks what survives between them. Each
 * Start replaces the SavedGame but keeps the folder, the settings and the context, so the account
 * it returns is rebuilt from storage. A save goes through LoadLocalSave, may be replaced by
 * UseServerSave and becomes the account in ParseSave; Update and ForceSave write it back. Failures
 * are provoked with planted texts, locked folders and a moved clock.
 */
#include "game/model/account/SavedGame.h"

#include <set>

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/model/save/Save.h"
#include "game/server/Progress.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestWorld.h"

namespace {

// Where the local save is kept in the settings. Planted texts wrap their fields in "save", unlike
// those passed to UseServerSave.
constexpr const char* key = "local_player_save";

struct SavedGameTest : testing::Test {
  // Loads the player's data as the game does at startup.
  model::Account& Start(const config::Tables& tables = GameTables()) {
    // Set before anything is loaded, so a test can go on with savedGame after loading has thrown.
    // The earlier SavedGame is gone then, and so is whatever a test still refers to in it.
    savedGame = std::make_unique<model::SavedGame>(tables, context, context.random, context.analytics, files);
    savedGame->LoadLocalSave();
    savedGame->ParseSave();
    return savedGame->Account();
  }
  void Pass(double seconds) {
    // Advances in frames of a sixtieth of a second, since saving depends on Update being called as
    // time passes. Pass(1) is 60 frames and leaves context.now as it is.
    for (int i = 0; i < seconds * 60; ++i) {
      engine::Time::Advance(1.0 / 60);
      savedGame->Update();
    }
  }
  std::string Stored() const { return settings->Get(key); }

  TestWorld world;
  // Declared ahead of what is built from its path, and therefore removed after savedGame, settings
  // and files.
  const TempFolder folder;
  const engine::Files files{folder.path};
  // Can be emplaced again, which opens the store anew under the folder's current permissions.
  std::optional<engine::Settings> settings{folder.path};
  TestContext context{GameTables()};
  std::unique_ptr<model::SavedGame> savedGame;
};

}  // namespace

TEST_F(SavedGameTest, ChangesAreSavedAfterAFewSeconds) {
  Start().ChangeCrystals(5, "gift");
  Pass(3.1);
  const std::string first = Stored();
  EXPECT_NE(first.find(R"("hrd":5)"), std::string::npos);
  // With no further change, even ten seconds of updates must leave the stored text the same.
  Pass(10);
  EXPECT_EQ(Stored(), first);
  savedGame->Account().ChangeCrystals(1, "gift");
  savedGame->ForceSave();
  EXPECT_EQ(Start().Crystals(), 6);

  // Clears pending changes first. The flag set next isn't reported, so only a ForceSave that
  // writes regardless can store it.
  savedGame->ForceSave();
  savedGame->Account().Record().rateUs = true;
  savedGame->ForceSave();
  EXPECT_TRUE(Start().Record().rateUs) << "a forced save includes unreported changes";
}

TEST_F(SavedGameTest, UnreadableSavesAreBackedUp) {
  const struct {
    const char* text;
    const char* log;
  } cases[] = {
      {R"({"save":{"hrd":90000,"chs":[{)", "Error while loading the local save"},
      {R"({"save":{"chs":[{"cid":"troll_male"}]}})", "troll_male"},
      {R"({"save":{"hrd":)", "Error while loading the local save"},
  };
  int copies = 0;
  for (const auto& [text, log] : cases) {
    settings->Set(key, text);
    // Announced before Start, because the message is logged while loading.
    ExpectLog(log);
    Start().ChangeCrystals(5, "gift");
    EXPECT_TRUE(savedGame->ForceSave());
    EXPECT_EQ(Start().Crystals(), 5);
    // The backup must equal the planted text exactly. Numbers go up by one for each unreadable
    // save, as the folder is shared by the cases.
    EXPECT_EQ(files.Read(fmt::format("Save.backup-{}", ++copies)), text);
  }
}

TEST_F(SavedGameTest, DamagedSaveIsntOverwrittenWithoutABackup) {
  const std::string damaged = R"({"save":{"hrd":)";
  settings->Set(key, damaged);
  ExpectLog("Error while loading the local save");
  Start().ChangeCrystals(5, "gift");
  // The lock follows Start, so loading is undisturbed and only writing fails. Without a backup,
  // the damaged text is the sole copy and must stay in place.
  std::optional<ReadOnlyFolder> locked(folder.path);
  ExpectLog("Error while writing the local save");
  EXPECT_FALSE(savedGame->ForceSave());
  EXPECT_TRUE(savedGame->HasUnsavedProgress());
  EXPECT_EQ(Stored(), damaged);
  locked.reset();
  // The same SavedGame recovers without a restart, and the gift no longer counts as unsaved.
  EXPECT_TRUE(savedGame->ForceSave());
  EXPECT_FALSE(savedGame->HasUnsavedProgress());
}

TEST_F(SavedGameTest, UnusableSaveIsntOverwritten) {
  const config::Tables none;
  const struct {
    const char* why;
    std::string save;
    const config::Tables& tables;
  } cases[] = {
      {"saved by a newer game", R"({"save":{"ver":2000000000,"chs":"in another format"}})", GameTables()},
      {"its hero is missing from the tables", R"({"save":{"hrd":9,"chs":[{"cid":"dwarf_male"}]}})", none},
  };
  for (const auto& [why, save, tables] : cases) {
    settings->Set(key, save);
    // Here loading throws instead of starting a new account, and saving stays blocked for the
    // session, even after a change and enough time for a timed save.
    EXPECT_THROW(Start(tables), std::exception) << why;
    savedGame->Account().ChangeCrystals(5, "gift");
    Pass(4);
    EXPECT_FALSE(savedGame->ForceSave()) << why;
    EXPECT_EQ(Stored(), save) << why;
  }
}

TEST_F(SavedGameTest, OldSaveFileIsImportedOnce) {
  Start().ChangeCrystals(5, "gift");
  savedGame->ForceSave();
  files.Replace("Save", R"({"hrd":9})");
  EXPECT_EQ(Start().Crystals(), 9);
  // Completes the import: 9 is stored, the file disappears and the replaced save with its 5
  // becomes the first backup.
  savedGame->ForceSave();
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_EQ(Start().Crystals(), 9);
  EXPECT_NE(files.Read("Save.backup-1").find(R"("hrd":5)"), std::string::npos);

  files.Replace("Save", "no save");
  ExpectLog("Error while loading the local save");
  // The file can't be read, so the stored 9 is used. The next save still moves the file's text to
  // the second backup.
  EXPECT_EQ(Start().Crystals(), 9);
  savedGame->ForceSave();
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_EQ(files.Read("Save.backup-2"), "no save");

  // A backup can be put back by naming it "Save". It wins over the stored 9 although its content
  // was the local save before.
  files.Replace("Save", files.Read("Save.backup-1"));
  EXPECT_EQ(Start().Crystals(), 5) << "a restored backup counts";
}

// Otherwise, the server would replace it with the latest save.
TEST_F(SavedGameTest, ImportedSaveIsAlwaysNewToTheServer) {
  std::set<std::string> marks;
  // The imported text is the same each time, so the marks can differ only through something the
  // import adds. The mark is taken after a reload, which shows that it was stored too.
  for (int import = 0; import < 3; ++import) {
    files.Replace("Save", R"({"hrd":9})");
    Start();
    savedGame->ForceSave();
    marks.insert(server::ProgressOf(engine::ToJson(Start().Write())).mark);
  }
  EXPECT_EQ(marks.size(), 3u);
}

TEST_F(SavedGameTest, OldSaveFileIsDeletedOnlyAfterSaving) {
  files.Replace("Save", R"({"hrd":9})");
  std::optional<ReadOnlyFolder> locked(folder.path);
  ExpectLog("nothing will be saved");
  settings.emplace(folder.path);  // an open store could still be written
  Start().ChangeCrystals(1, "gift");
  // Nothing could be written, so the file is still the only lasting copy of the 9. After
  // unlocking, the save holds 9 + 1 = 10 and the file may go.
  EXPECT_FALSE(savedGame->ForceSave());
  EXPECT_TRUE(files.Exists("Save"));
  locked.reset();
  EXPECT_TRUE(savedGame->ForceSave());
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_EQ(Start().Crystals(), 10);
}

// An imported file that stays must not replace newer progress at each start.
TEST_F(SavedGameTest, OldSaveFileThatCantBeDeletedIsImportedOnce) {
  const TempFolder readOnly;
  const engine::Files old(readOnly.path);
  old.Replace("Save", R"({"hrd":9})");
  // Locks the folder after the file has been placed there. The settings stay writable, so the new
  // progress is saved although the file remains.
  const ReadOnlyFolder locked(readOnly.path);
  // The file says 9 at both starts, but the second must continue from the stored 9 + 1 = 10.
  for (const int expected : {9, 10}) {
    savedGame = std::make_unique<model::SavedGame>(GameTables(), context, context.random, context.analytics, old);
    savedGame->LoadLocalSave();
    savedGame->ParseSave();
    EXPECT_EQ(savedGame->Account().Crystals(), expected);
    savedGame->Account().ChangeCrystals(1, "gift");
    ExpectLog("Can't delete");
    savedGame->ForceSave();
  }
}

TEST_F(SavedGameTest, OldSaveFileIsKeptUntilTheReplacedSaveHasABackup) {
  Start().ChangeCrystals(5, "gift");
  savedGame->ForceSave();
  files.Replace("Save", R"({"hrd":9})");
  std::filesystem::create_directory(folder.path / "Save.backup-1.new");  // keeps the backup from being written
  EXPECT_EQ(Start().Crystals(), 9);
  ExpectLog("Error while writing the local save");
  // The directory blocks just the backup, yet the whole save fails, because the stored 5 would
  // otherwise be replaced without a copy.
  EXPECT_FALSE(savedGame->ForceSave());
  EXPECT_TRUE(files.Exists("Save"));
}

TEST_F(SavedGameTest, ServerSaveReplacesTheLocalOne) {
  settings->Set(key, R"({"save":{"hrd":5}})");
  // Puts the server's save in before ParseSave, so it becomes the account directly and no restart
  // is called for.
  const auto start = [&](const std::string& sent) {
    savedGame = std::make_unique<model::SavedGame>(GameTables(), context, context.random, context.analytics, files);
    savedGame->LoadLocalSave();
    savedGame->UseServerSave(sent);
    EXPECT_FALSE(savedGame->MustRestart());
    savedGame->ParseSave();
    return savedGame->Account().Crystals();
  };
  EXPECT_EQ(Start().Crystals(), 5);
  EXPECT_EQ(start(R"({"hrd":9})"), 9);
  // Too late for this session: the account keeps its 9, and the 7 waits for the next start. The
  // forced save of 14 below must not displace it.
  savedGame->UseServerSave(R"({"hrd":7})");
  EXPECT_TRUE(savedGame->MustRestart()) << "the game has already started";
  EXPECT_EQ(savedGame->Account().Crystals(), 9);
  savedGame->Account().ChangeCrystals(5, "gift");
  savedGame->ForceSave();
  EXPECT_EQ(Start().Crystals(), 7) << "the save that came too late replaces the local one at the next start";
}

TEST_F(SavedGameTest, PurchasesMissingInTheServersSaveAreReported) {
  settings->Set(key, R"({"save":{"grt":["both","here"]}})");
  for (const bool hasStarted : {false, true}) {
    savedGame = std::make_unique<model::SavedGame>(GameTables(), context, context.random, context.analytics, files);
    savedGame->LoadLocalSave();
    if (hasStarted) savedGame->ParseSave();
    std::vector<std::string> lost;
    // Connected before UseServerSave, which reports the losses while it runs. Only "here" is in
    // the local save and not in the server's.
    const auto connection = savedGame->onPurchaseLost.Connect([&](const std::string& id) { lost.push_back(id); });
    savedGame->UseServerSave(R"({"grt":["both","there"]})");
    EXPECT_EQ(lost, std::vector<std::string>{"here"}) << hasStarted;
  }
}

// Until LoadLocalSave and ParseSave are called, the account is temporary.
TEST_F(SavedGameTest, TemporaryAccountIsNeverSaved) {
  savedGame = std::make_unique<model::SavedGame>(GameTables(), context, context.random, context.analytics, files);
  savedGame->Account().ChangeCrystals(5, "gift");
  Pass(4);
  savedGame->ForceSave();
  EXPECT_EQ(Stored(), "");
}

TEST_F(SavedGameTest, TimersContinueWhileTheGameIsClosed) {
  model::SavedTimers& timers = Start().timers;
  timers.GetOrCreateTimer("market").Start(std::chrono::hours(2));
  // Longer than seven days, so Start leaves the timer stopped.
  timers.GetOrCreateTimer("never").Start(std::chrono::hours(24 * 8));
  EXPECT_FALSE(timers.GetOrCreateTimer("never").IsRunning()) << "no timer may run longer than a week";
  savedGame->ForceSave();
  // Time passes after saving and before the next Start, as if the game were closed. One of the
  // market timer's two hours is then left.
  context.now = context.now + std::chrono::hours(1);
  int ended = 0;
  model::SavedTimer& market = Start().timers.GetOrCreateTimer("market");
  EXPECT_TRUE(market.IsRunning());
  const auto connection = market.onEnded.Connect([&] { ++ended; });
  context.now = context.now + std::chrono::hours(1);
  // Reaching the end does nothing until Update runs. Sixty updates follow, but the event must come
  // once, and the stopped state must survive the next save.
  Pass(1);
  EXPECT_EQ(ended, 1);
  savedGame->ForceSave();
  EXPECT_FALSE(Start().timers.GetOrCreateTimer("market").IsRunning());
}
