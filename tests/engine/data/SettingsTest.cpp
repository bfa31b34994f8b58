/*
 * Checks that Settings keeps values through kills, locked folders, full disks and damaged files,
 * and that one process at a time can have them open. Several tests fork a second process, which
 * changes the settings, reports numbers through a pipe and then waits to be killed, so that its
 * Settings object is never destroyed. The test reads a report to know how far that process got,
 * kills it and opens the same folder itself. The order matters: as long as the other process
 * lives, opening the folder throws SettingsInUse.
 */
#include "engine/data/Settings.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <set>

#include "engine/core/Log.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"

using engine::Settings;
namespace fs = std::filesystem;

namespace {

// Another process that runs until it is killed. Its reports come through a pipe.
class OtherGame {
 public:
  // Forks, runs play in the child and returns in the parent. Play gets a function that sends one
  // int to NextReport. Reports must not be negative, because -1 tells the reader that none are
  // left.
  explicit OtherGame(const std::function<void(std::function<void(int)> report)>& play) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("Can't create a pipe");
    reports = ends[0];
    process = fork();
    if (process == 0) {
      try {
        play([&](int value) { (void)!write(ends[1], &value, sizeof value); });
      } catch (...) {
      }
      // The child must not return into the test runner, of which it is a copy. _exit also skips
      // the exit handlers and static destructors inherited from the parent.
      _exit(1);
    }
    // With the parent's writing end closed, the child holds the only one. Its death then ends the
    // pipe, and NextReport returns -1 instead of waiting forever.
    close(ends[1]);
  }
  ~OtherGame() {
    Kill();
    close(reports);
  }
  // Waits for the next report. Reports sent before a kill stay in the pipe and can still be read
  // afterwards.
  int NextReport() {
    int value = -1;
    return read(reports, &value, sizeof value) == sizeof value ? value : -1;
  }
  void Kill() {
    // The check for a positive number matters, since kill with 0 or -1 would signal a whole group
    // of processes. waitpid returns once the child is gone, and with it its hold on the settings,
    // so the caller can open them right away.
    if (process > 0 && kill(process, SIGKILL) == 0) waitpid(process, nullptr, 0);
    // Makes a second call, such as the one from the destructor, do nothing.
    process = 0;
  }

 private:
  int reports;
  pid_t process;
};

std::string ReadAllFiles(const fs::path& folder) {
  std::string all;
  for (const auto& file : fs::directory_iterator(folder)) {
    std::ifstream stream(file.path(), std::ios::binary);
    all.append(std::istreambuf_iterator<char>(stream), {});
  }
  return all;
}

}  // namespace

TEST(SettingsTest, FlushedValuesSurviveAKill) {
  const TempFolder temporary;
  for (int round = 0; round < 20; ++round) {
    OtherGame game([&](auto report) {
      Settings settings(temporary.path);
      for (int i = 0;; ++i) {
        settings.Set("save", std::to_string(i) + std::string(20000, 'x'));
        settings.Set("step", std::to_string(i));
        settings.Flush();
        report(i);
      }
    });
    int flushed = 0;
    // The reports 0 to 4 show that the loop is running, so at least five flushes are complete
    // before the kill.
    for (int i = 0; i < 5; ++i) flushed = game.NextReport();
    usleep(static_cast<useconds_t>(round * 137));  // a different moment in each round
    game.Kill();
    // Reads what was reported between the fifth report and the kill, so that flushed is the last
    // step known to be saved.
    for (int last = game.NextReport(); last >= 0; last = game.NextReport()) flushed = last;

    const Settings settings(temporary.path);
    const int found = std::stoi(settings.Get("step"));
    // The found step can be higher than the reported one if the kill came after a flush but before
    // its report.
    EXPECT_GE(found, flushed);
    // stoi stops at the first x, so "7xxx…" gives 7. Both values were set before the same flush
    // and must come from the same step.
    EXPECT_EQ(std::stoi(settings.Get("save")), found) << "only half of the flush was written";
  }
}

TEST(SettingsTest, SettingsInUseByAnotherProcessCantBeOpened) {
  const TempFolder temporary;
  OtherGame game([&](auto report) {
    Settings settings(temporary.path);
    settings.Set("language", "en");
    settings.Flush();
    report(1);
    pause();
  });
  // Waiting for the report makes sure that the other process has the settings open before this one
  // tries.
  ASSERT_EQ(game.NextReport(), 1);
  EXPECT_THROW(Settings{temporary.path}, engine::SettingsInUse);
  game.Kill();
  EXPECT_EQ(Settings(temporary.path).Get("language"), "en");
}

TEST(SettingsTest, OnlyOneOfSeveralProcessesOpensTheSettings) {
  enum { Opened, InUse };
  const auto open = [](const fs::path& folder, auto report) {
    try {
      Settings settings(folder);
      settings.SetSecret("login", "token");
      settings.Flush();
      report(Opened);
      // The winner keeps the settings open until it is killed. If it ended, a slower process could
      // open them as well and report Opened, too.
      pause();
    } catch (const engine::SettingsInUse&) {
      report(InUse);
    }
  };
  for (int round = 0; round < 5; ++round) {
    const TempFolder temporary;
    // The folder doesn't exist yet, so the processes also compete to create it.
    const fs::path folder = temporary.path / "new";
    {
      const auto play = [&](auto report) { open(folder, report); };
      OtherGame games[] = {OtherGame(play), OtherGame(play), OtherGame(play)};
      // Any of the three may win, so only the number of each result is compared.
      std::multiset<int> reports;
      for (OtherGame& game : games) reports.insert(game.NextReport());
      EXPECT_EQ(reports, (std::multiset<int>{Opened, InUse, InUse}));
    }
    // The games were killed at the end of the block above, which frees the settings for this
    // process.
    EXPECT_EQ(Settings(folder).GetSecret("login"), "token");
  }
}

TEST(SettingsTest, SettingsStayInMemoryIfTheFolderCantBeCreated) {
  const TempFolder temporary;
  // A plain file takes the place of the parent folder, so "file/data" can't be created.
  std::ofstream(temporary.path / "file") << "no folder";
  ExpectLog("nothing will be saved");
  Settings settings(temporary.path / "file/data");
  settings.SetSecret("login", "token");
  settings.Flush();
  settings.Flush();  // must not log the warning again
  EXPECT_EQ(settings.GetSecret("login"), "token");
}

TEST(SettingsTest, ReadOnlySettingsAreSavedOnceTheFolderIsWritable) {
  const TempFolder temporary;
  OtherGame killed([&](auto report) {
    Settings settings(temporary.path);
    settings.Set("save", "rich");
    settings.Flush();
    report(1);
    pause();
  });
  ASSERT_EQ(killed.NextReport(), 1);
  killed.Kill();  // its data is only in the database's journal now

  // An optional, so that reset can end the lock in the middle of the test while the settings stay
  // open.
  std::optional<ReadOnlyFolder> locked(temporary.path);
  ExpectLog("nothing will be saved");
  {
    Settings settings(temporary.path);
    EXPECT_FALSE(settings.CanSave());
    EXPECT_EQ(settings.Get("save"), "rich");
    settings.Set("save", "richer");
    settings.SetSecret("login", "token");
    // A failed flush keeps the changes in memory. The next one, after the reset, writes them
    // without another call to Set.
    EXPECT_FALSE(settings.Flush());
    locked.reset();
    EXPECT_TRUE(settings.Flush());
    EXPECT_TRUE(settings.CanSave());
  }
  const Settings settings(temporary.path);
  EXPECT_EQ(settings.Get("save"), "richer");
  EXPECT_EQ(settings.GetSecret("login"), "token");
}

TEST(SettingsTest, ChangesByAnotherProcessAreNotOverwritten) {
  const TempFolder temporary;
  std::optional<ReadOnlyFolder> locked(temporary.path);
  ExpectLog("nothing will be saved");
  Settings settings(temporary.path);
  settings.Set("save", "poor");
  locked.reset();
  // This second object can open the folder because the first one couldn't open it for saving. Its
  // value is saved when the temporary is destroyed.
  Settings(temporary.path).Set("save", "rich");
  // The file has changed since the first object read it, so its "poor" must not replace "rich".
  EXPECT_FALSE(settings.Flush());
  EXPECT_EQ(Settings(temporary.path).Get("save"), "rich");
}

TEST(SettingsTest, SavingIsRetriedAfterAFullDisk) {
  const TempFolder temporary;
  // The limit on file sizes holds for a whole process, so the full disk is simulated in a child.
  OtherGame game([&](auto report) {
    ExpectLog("nothing will be saved");
    Settings settings(temporary.path);
    int warnings = 0;
    const auto connection = engine::OnLog().Connect([&](const engine::LogEntry&) { ++warnings; });
    // By default this signal ends a process that writes past the limit. When it is ignored, the
    // write fails with an error, as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    (void)!freopen("/dev/null", "w", stderr);  // otherwise a log that goes to a file would hit the limit, too
    rlimit size{};
    getrlimit(RLIMIT_FSIZE, &size);
    // Only the soft limit drops to 1 byte. The hard limit stays, which allows the process to raise
    // the soft one again below.
    const rlimit full{1, size.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    settings.Set("save", std::string(100000, 'x'));
    settings.Flush();
    settings.Flush();
    report(warnings);

    setrlimit(RLIMIT_FSIZE, &size);
    settings.Flush();
    report(warnings);
    pause();
  });
  // Two failed flushes log one warning. The second report is still 1 because the flush that
  // succeeds logs nothing.
  EXPECT_EQ(game.NextReport(), 1);
  EXPECT_EQ(game.NextReport(), 1);
  game.Kill();
  EXPECT_EQ(Settings(temporary.path).Get("save").size(), 100000u);
}

TEST(SettingsTest, DamagedDatabaseIsMovedAside) {
  const struct {
    const char* part;
    long from;  // offset of the damage
    size_t length;
  } cases[] = {{"the beginning", 0, 4000}, {"the middle", 5000, 3000}};
  for (const auto& [part, from, length] : cases) {
    const TempFolder temporary;
    {
      Settings settings(temporary.path);
      // 200 values of 100 bytes make at least 20,000 bytes, so the damage at 5000 to 7999 lies
      // well inside the file.
      for (int i = 0; i < 200; ++i) settings.Set("key" + std::to_string(i), std::string(100, 'v'));
    }
    std::fstream(temporary.path / "settings.db", std::ios::in | std::ios::out | std::ios::binary)
        .seekp(from)
        .write(std::string(length, '#').data(), static_cast<std::streamsize>(length));

    ExpectLog("settings.damaged-1.db");
    {
      Settings settings(temporary.path);
      EXPECT_FALSE(settings.Has("key1")) << part;
      settings.Set("key1", "new");
    }
    EXPECT_EQ(Settings(temporary.path).Get("key1"), "new") << part;
    EXPECT_TRUE(fs::exists(temporary.path / "settings.damaged-1.db")) << part;
  }
}

TEST(SettingsTest, FolderInPlaceOfTheDatabaseIsMovedAside) {
  const TempFolder temporary;
  // The folder isn't empty, and its content must still be there after the move.
  fs::create_directories(temporary.path / "settings.db/things");
  ExpectLog("settings.damaged-1.db");
  Settings(temporary.path).Set("key", "value");
  EXPECT_EQ(Settings(temporary.path).Get("key"), "value");
  EXPECT_TRUE(fs::exists(temporary.path / "settings.damaged-1.db/things"));
}

TEST(SettingsTest, SecretsAreEncryptedForThisDevice) {
  const TempFolder here, elsewhere;
  // The last two bytes are an ä in UTF-8, which has to come back unchanged.
  const std::string token = "token 1,5 \xC3\xA4";
  {
    Settings settings(here.path);
    settings.SetSecret("login", token);
    settings.Set("language", "plain");
    EXPECT_EQ(settings.GetSecret("login"), token);
  }
  EXPECT_EQ(Settings(here.path).GetSecret("login"), token);
  const std::string files = ReadAllFiles(here.path);
  // Finding the ordinary value shows that the search would also find a token that was stored as it
  // is.
  EXPECT_NE(files.find("plain"), std::string::npos);
  EXPECT_EQ(files.find("token"), std::string::npos);

  // A copy of settings.db alone in another folder is enough to count as another device: the secret
  // then reads as empty instead of throwing.
  fs::copy_file(here.path / "settings.db", elsewhere.path / "settings.db");
  ExpectLog("saved on another device");
  EXPECT_EQ(Settings(elsewhere.path).GetSecret("login"), "");
}

TEST(SettingsTest, DeleteAllRemovesEarlierValues) {
  const TempFolder temporary;
  {
    Settings settings(temporary.path);
    settings.Set("old", "1");
    // Saves the old value first, so that DeleteAll has to remove it from the file and not just
    // from memory.
    settings.Flush();
    settings.DeleteAll();
    settings.Set("new", "2");
  }
  const Settings settings(temporary.path);
  EXPECT_FALSE(settings.Has("old"));
  EXPECT_EQ(settings.Get("new"), "2");
}

TEST(SettingsTest, EachWorldStartsWithEmptySettings) {
  for (const char* world : {"first", "second"}) {
    const TestWorld fresh;
    EXPECT_FALSE(Settings::Current().Has("key")) << world;
    Settings::Current().Set("key", "1");
    EXPECT_TRUE(Settings::Current().Has("key")) << world;
  }
}
