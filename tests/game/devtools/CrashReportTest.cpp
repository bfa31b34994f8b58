#include "game/devtools/CrashReport.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "tests/support/TempFolder.h"

namespace {

[[gnu::noinline]] void FallIntoThePit(volatile int* floor) {
  *floor = 1;
}
[[gnu::noinline]] void AnnoyTheKing() {
  throw std::runtime_error("The king wakes up");
}

struct CrashReportTest : testing::Test {
  // Returns the signal that ends the game.
  template <class F>
  int SignalOf(F crash) {
    const pid_t game = fork();
    if (game == 0) {
      signal(SIGSEGV, SIG_DFL);  // sanitisers handle it
      devtools::ReportCrashes(folder.path);
      crash();
      _exit(0);
    }
    int status = 0;
    waitpid(game, &status, 0);
    return WIFSIGNALED(status) ? WTERMSIG(status) : 0;
  }
  // Waits until the log contains this text: another process writes the functions and lines.
  bool IsLogged(std::string_view text) {
    const engine::Files files(folder.path);
    for (int tries = 0; tries < 300; ++tries) {
      if (files.Exists("log_stash.txt") && files.Read("log_stash.txt").find(text) != std::string::npos) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return false;
  }
  TempFolder folder;
};

}  // namespace

TEST_F(CrashReportTest, CrashIsLoggedWithBuildFunctionAndLine) {
  EXPECT_EQ(SignalOf([] { FallIntoThePit(nullptr); }), SIGSEGV);
  EXPECT_TRUE(IsLogged(engine::GameBuild()));
  EXPECT_TRUE(IsLogged("The game crashed: Segmentation fault\n"));
  EXPECT_TRUE(IsLogged("FallIntoThePit(int volatile*) at CrashReportTest.cpp:18"));
}

TEST_F(CrashReportTest, UncaughtExceptionOfAThreadIsLoggedWithItsOrigin) {
  EXPECT_EQ(SignalOf([] { std::thread(AnnoyTheKing).join(); }), SIGABRT);
  EXPECT_TRUE(IsLogged("Aborted, uncaught exception: The king wakes up\n"));
  EXPECT_TRUE(IsLogged("AnnoyTheKing() at CrashReportTest.cpp:21"));
}
