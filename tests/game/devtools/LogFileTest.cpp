/*
 * Checks how devtools::LogFile stores the entries of the global WriteLog in log_stash.txt. Each
 * test opens a LogFile in a temporary folder and writes entries; most then read the file back
 * through Stored. The tests cover a sudden end of the process, repeated entries, several runs on
 * one file, a file that is too large and a disk that takes no data.
 */
#include "game/devtools/LogFile.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

using engine::LogKind;
using engine::WriteLog;

namespace {

struct LogFileTest : testing::Test {
  std::string Stored() const {
    // A missing file counts as empty, so a run without entries may or may not create one.
    const engine::Files files(folder.path);
    return files.Exists("log_stash.txt") ? files.Read("log_stash.txt") : "";
  }
  TempFolder folder;
};

size_t Count(std::string_view text, std::string_view part) {
  size_t count = 0;
  for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
  return count;
}

}  // namespace

TEST_F(LogFileTest, LastErrorBeforeACrashIsStored) {
  const pid_t game = fork();
  if (game == 0) {
    ExpectLog("The roof comes down");
    const devtools::LogFile log(folder.path);
    WriteLog(LogKind::Error, "The roof comes down");
    // SIGKILL can't be handled and runs no destructors, so the entry has to be in the file by the
    // time WriteLog returns.
    raise(SIGKILL);
  }
  waitpid(game, nullptr, 0);
  EXPECT_NE(Stored().find("[Error]The roof comes down\n"), std::string::npos);
}

TEST_F(LogFileTest, RepeatedEntriesAreCountedAndEarlierRunsKept) {
  {
    const devtools::LogFile quiet(folder.path);
  }
  EXPECT_EQ(Stored(), "");
  // In each run the three equal entries become one with "#count: 3", and the "again" after the
  // run's name is a new entry. That makes two per run, so four entries and two counts in all.
  for (const char* run : {"first", "second"}) {
    const devtools::LogFile log(folder.path);
    for (int i = 0; i < 3; ++i) WriteLog(LogKind::Log, "again");
    WriteLog(LogKind::Log, run);
    WriteLog(LogKind::Log, "again");
  }
  const std::string stored = Stored();
  EXPECT_EQ(Count(stored, "[Log]again\n"), 4u);
  EXPECT_EQ(Count(stored, "#count: 3\n"), 2u);
  EXPECT_LT(stored.find("first"), stored.find("second"));
}

TEST_F(LogFileTest, OldestEntriesOfALargeLogAreDropped) {
  std::string flood;
  // This makes about 319 kB. The entries from 10000 on take 11 bytes each, so 200 kB hold roughly
  // the last 18,000 of them, and the first one kept is near 11,800. It therefore starts with
  // "[Log]1", and the cut must not fall inside an entry.
  for (int i = 0; i < 30'000; ++i) flood += fmt::format("[Log]{}\n", i);
  engine::Files(folder.path).Write("log_stash.txt", flood);
  const devtools::LogFile log(folder.path);
  WriteLog(LogKind::Log, "the last");
  const std::string stored = Stored();
  EXPECT_LT(stored.size(), 200'000u + 100) << "at most 200 kB of earlier entries, and one new one";
  EXPECT_TRUE(stored.starts_with("[Log]1"));
  EXPECT_NE(stored.find("[Log]29999\n"), std::string::npos);
  EXPECT_TRUE(stored.ends_with("[Log]the last\n"));
}

TEST_F(LogFileTest, FullDiskIsTolerated) {
  // Opening /dev/full works, but writing to it fails for lack of space. The test passes if no
  // exception escapes.
  std::filesystem::create_symlink("/dev/full", folder.path / "log_stash.txt");
  ExpectLog("Nobody can write this down");
  const devtools::LogFile log(folder.path);
  WriteLog(LogKind::Error, "Nobody can write this down");
}
