/*
 * Checks how an account gets to disk and back, using a settings store, old save files and backups
 * in one temporary folder. Start builds a new Data on that folder, so a second Start plays a
 * restart and shows only what was stored. The order is LoadLocalSave, then UseServerSave if the
 * server sent a save, then ParseSave; after that, changes reach the store through Update as time
 * passes or through ForceSave at once.
 */
#include "game/model/account/Data.h"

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

// The settings entry that holds the local save. Tests set it to plant a save and read it to see
// what was written. Its fields lie inside "save", while server saves have them at the top level.
constexpr const char* key = "local_player_save";

struct DataTest : testing::Test {
  // Loads the player's data as the game does at startup.
  model::Player& Start(const config::StuffTables& tables = GameTables()) {
    // Assigned before loading, so data is already usable if loading throws. References taken from
    // an earlier Start must not be used after this.
    data = std::make_unique<model::Data>(tables, context, context.random, context.analytics, files);
    data->LoadLocalSave();
    data->ParseSave();
    return data->Player();
  }
  void Pass(double seconds) {
    // Runs 60 updates for a second, so Pass(4) makes 240. It moves only the engine's time; the
    // clock that timers use is context.now, which tests set themselves.
    for (int i = 0; i < seconds * 60; ++i) {
      engine::Time::Advance(1.0 / 60);
      data->Update();
    }
  }
  std::string Stored() const { return settings->Get(key); }

  TestWorld world;
  // Comes before files and settings because both are built from its path. Members are destroyed in
  // reverse, so data goes first and the folder outlives its users.
  const TempFolder folder;
  const engine::Files files{folder.path};
  // Optional so that a test can reopen the store after locking the folder.
  std::optional<engine::Settings> settings{folder.path};
  TestContext context{GameTables()};
  std::unique_ptr<model::Data> data;
};

}  // namespace

TEST_F(DataTest, ChangesAreSavedAfterAFewSeconds) {
  Start().ChangeHard(5, "gift");
  Pass(3.1);
  const std::string first = Stored();
  EXPECT_NE(first.find(R"("hrd":5)"), std::string::npos);
  Pass(10);
  EXPECT_EQ(Stored(), first);
  data->Player().ChangeHard(1, "gift");
  data->ForceSave();
  EXPECT_EQ(Start().Hard, 6);

  // Leaves nothing waiting to be saved, so the next ForceSave can't pick up RateUs merely because
  // another change was pending.
  data->ForceSave();
  data->Player().Record().RateUs = true;
  data->ForceSave();
  EXPECT_TRUE(Start().Record().RateUs) << "a forced save includes unreported changes";
}

TEST_F(DataTest, UnreadableSavesAreBackedUp) {
  const struct {
    const char* text;
    const char* log;
  } cases[] = {
      {R"({"save":{"hrd":90000,"chs":[{)", "Error while loading the local save"},
      {R"({"save":{"chs":[{"cid":"troll_male"}]}})", "troll_male"},
      {R"({"save":{"hrd":)", "Error while loading the local save"},
  };
  // Counts on through the cases because they share a folder: the three texts end up in
  // Save.backup-1 to Save.backup-3. The readable saves written in between get no backup.
  int copies = 0;
  for (const auto& [text, log] : cases) {
    settings->Set(key, text);
    ExpectLog(log);
    Start().ChangeHard(5, "gift");
    EXPECT_TRUE(data->ForceSave());
    // The account starts from nothing, so the gift alone gives 5; the 90000 in the first, cut-off
    // text isn't salvaged.
    EXPECT_EQ(Start().Hard, 5);
    EXPECT_EQ(files.Read(fmt::format("Save.backup-{}", ++copies)), text);
  }
}

TEST_F(DataTest, DamagedSaveIsntOverwrittenWithoutABackup) {
  const std::string damaged = R"({"save":{"hrd":)";
  settings->Set(key, damaged);
  ExpectLog("Error while loading the local save");
  Start().ChangeHard(5, "gift");
  // Locked only after loading, so it is the backup of the damaged text that can't be written.
  // ForceSave must then leave the entry alone, and succeed with the same Data once the folder is
  // unlocked.
  std::optional<ReadOnlyFolder> locked(folder.path);
  ExpectLog("Error while writing the local save");
  EXPECT_FALSE(data->ForceSave());
  EXPECT_FALSE(data->IsDiskWritable());
  EXPECT_EQ(Stored(), damaged);
  locked.reset();
  EXPECT_TRUE(data->ForceSave());
  EXPECT_TRUE(data->IsDiskWritable());
}

TEST_F(DataTest, UnusableSaveIsntOverwritten) {
  const config::StuffTables none;
  const struct {
    const char* why;
    std::string save;
    const config::StuffTables& tables;
  } cases[] = {
      {"saved by a newer game", R"({"save":{"ver":2000000000,"chs":"in another format"}})", GameTables()},
      {"its hero is missing from the tables", R"({"save":{"hrd":9,"chs":[{"cid":"dwarf_male"}]}})", none},
  };
  for (const auto& [why, save, tables] : cases) {
    settings->Set(key, save);
    EXPECT_THROW(Start(tables), std::exception) << why;
    data->Player().ChangeHard(5, "gift");
    // Longer than the 3.1 seconds within which a change is normally saved, so a timed save would
    // show up here. Both ways of saving must leave the text exactly as it was.
    Pass(4);
    EXPECT_FALSE(data->ForceSave()) << why;
    EXPECT_EQ(Stored(), save) << why;
  }
}

TEST_F(DataTest, OldSaveFileIsImportedOnce) {
  Start().ChangeHard(5, "gift");
  data->ForceSave();
  // The file takes precedence over the stored 5 at the next start. It is removed by the save that
  // follows, not by the import itself.
  files.Replace("Save", R"({"hrd":9})");
  EXPECT_EQ(Start().Hard, 9);
  data->ForceSave();
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_EQ(Start().Hard, 9);
  EXPECT_NE(files.Read("Save.backup-1").find(R"("hrd":5)"), std::string::npos);

  // An unreadable file doesn't cost the player the stored 9. It is still cleared away, but its
  // text is kept under the next free backup number.
  files.Replace("Save", "no save");
  ExpectLog("Error while loading the local save");
  EXPECT_EQ(Start().Hard, 9);
  data->ForceSave();
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_EQ(files.Read("Save.backup-2"), "no save");

  files.Replace("Save", files.Read("Save.backup-1"));
  EXPECT_EQ(Start().Hard, 5) << "a restored backup counts";
}

// Otherwise, the server would replace it with the latest save.
TEST_F(DataTest, ImportedSaveIsAlwaysNewToTheServer) {
  std::set<std::string> marks;
  for (int import = 0; import < 3; ++import) {
    files.Replace("Save", R"({"hrd":9})");
    Start();
    data->ForceSave();
    // ForceSave has deleted the file, so this Start reads the stored save instead of importing
    // again. Equal marks would collapse in the set and leave fewer than three.
    marks.insert(server::ProgressOf(engine::ToJson(Start().Write())).mark);
  }
  EXPECT_EQ(marks.size(), 3u);
}

TEST_F(DataTest, OldSaveFileIsDeletedOnlyAfterSaving) {
  files.Replace("Save", R"({"hrd":9})");
  std::optional<ReadOnlyFolder> locked(folder.path);
  ExpectLog("nothing will be saved");
  settings.emplace(folder.path);  // an open store could still be written
  Start().ChangeHard(1, "gift");
  EXPECT_FALSE(data->ForceSave());
  EXPECT_TRUE(files.Exists("Save"));
  locked.reset();
  // The first attempt failed and kept the file; this one stores 9 + 1 = 10 and may then delete it.
  // Deleting first would lose the progress if writing failed.
  EXPECT_TRUE(data->ForceSave());
  EXPECT_FALSE(files.Exists("Save"));
  EXPECT_EQ(Start().Hard, 10);
}

// An imported file that stays must not replace newer progress at each start.
TEST_F(DataTest, OldSaveFileThatCantBeDeletedIsImportedOnce) {
  // Only the old file's folder is read-only. The settings lie in the other folder, so saving works
  // while deleting fails.
  const TempFolder readOnly;
  const engine::Files old(readOnly.path);
  old.Replace("Save", R"({"hrd":9})");
  const ReadOnlyFolder locked(readOnly.path);
  // The first start imports 9 and saves 10. The second must load that 10; importing the file again
  // would give 9.
  for (const int expected : {9, 10}) {
    data = std::make_unique<model::Data>(GameTables(), context, context.random, context.analytics, old);
    data->LoadLocalSave();
    data->ParseSave();
    EXPECT_EQ(data->Player().Hard, expected);
    data->Player().ChangeHard(1, "gift");
    ExpectLog("Can't delete");
    data->ForceSave();
  }
}

TEST_F(DataTest, OldSaveFileIsKeptUntilTheReplacedSaveHasABackup) {
  Start().ChangeHard(5, "gift");
  data->ForceSave();
  files.Replace("Save", R"({"hrd":9})");
  std::filesystem::create_directory(folder.path / "Save.backup-1.new");  // keeps the backup from being written
  EXPECT_EQ(Start().Hard, 9);
  ExpectLog("Error while writing the local save");
  // The folder is still writable, so this failure comes from the backup alone: without it, neither
  // the stored 5 is replaced nor the file deleted.
  EXPECT_FALSE(data->ForceSave());
  EXPECT_TRUE(files.Exists("Save"));
}

TEST_F(DataTest, ServerSaveReplacesTheLocalOne) {
  settings->Set(key, R"({"save":{"hrd":5}})");
  // Like Start, but hands over the server's save between loading and parsing, the moment at which
  // it can be used without a restart.
  const auto start = [&](const std::string& sent) {
    data = std::make_unique<model::Data>(GameTables(), context, context.random, context.analytics, files);
    data->LoadLocalSave();
    data->UseServerSave(sent);
    EXPECT_FALSE(data->MustRestart());
    data->ParseSave();
    return data->Player().Hard.Value();
  };
  EXPECT_EQ(Start().Hard, 5);
  EXPECT_EQ(start(R"({"hrd":9})"), 9);
  data->UseServerSave(R"({"hrd":7})");
  EXPECT_TRUE(data->MustRestart()) << "the game has already started";
  EXPECT_EQ(data->Player().Hard, 9);
  data->Player().ChangeHard(5, "gift");
  data->ForceSave();
  // Neither the running account's 9 nor the forced save of 9 + 5 = 14 may win over the 7 that is
  // waiting.
  EXPECT_EQ(Start().Hard, 7) << "the save that came too late replaces the local one at the next start";
}

TEST_F(DataTest, PurchasesMissingInTheServersSaveAreReported) {
  settings->Set(key, R"({"save":{"grt":["both","here"]}})");
  for (const bool hasStarted : {false, true}) {
    data = std::make_unique<model::Data>(GameTables(), context, context.random, context.analytics, files);
    data->LoadLocalSave();
    if (hasStarted) data->ParseSave();
    std::vector<std::string> lost;
    const auto connection = data->OnPurchaseLost.Connect([&](const std::string& id) { lost.push_back(id); });
    data->UseServerSave(R"({"grt":["both","there"]})");
    // "both" is in the two saves and "there" is only in the server's, so neither is lost. The
    // result is the same before and after ParseSave.
    EXPECT_EQ(lost, std::vector<std::string>{"here"}) << hasStarted;
  }
}

// Until LoadLocalSave and ParseSave are called, the account is temporary.
TEST_F(DataTest, TemporaryAccountIsNeverSaved) {
  data = std::make_unique<model::Data>(GameTables(), context, context.random, context.analytics, files);
  data->Player().ChangeHard(5, "gift");
  Pass(4);
  data->ForceSave();
  EXPECT_EQ(Stored(), "");
}

TEST_F(DataTest, TimersContinueWhileTheGameIsClosed) {
  model::PlayerTimers& timers = Start().Timers;
  timers.GetOrCreateTimer("market").Start(std::chrono::hours(2));
  // Eight days exceed the limit of a week, and the timer is refused rather than shortened.
  timers.GetOrCreateTimer("never").Start(std::chrono::hours(24 * 8));
  EXPECT_FALSE(timers.GetOrCreateTimer("never").IsRunning()) << "no timer may run longer than a week";
  data->ForceSave();
  context.now = context.now + std::chrono::hours(1);
  int ended = 0;
  model::PTimer& market = Start().Timers.GetOrCreateTimer("market");
  EXPECT_TRUE(market.IsRunning());
  const auto connection = market.OnEnded.Connect([&] { ++ended; });
  // Exactly two hours have now passed, one of them between the two starts. The end is noticed by
  // Update, so Pass is needed, and its 60 updates must report it once.
  context.now = context.now + std::chrono::hours(1);
  Pass(1);
  EXPECT_EQ(ended, 1);
  data->ForceSave();
  EXPECT_FALSE(Start().Timers.GetOrCreateTimer("market").IsRunning());
}
