/*
 * Crashes a forked copy of the test program on purpose and checks what devtools::ReportCrashes
 * leaves in log_stash.txt. SignalOf runs the crash in the child, reaps the processes it leaves
 * behind and returns the fatal signal. Log may be read only after that, because the functions and
 * lines are added to the file by a separate process. The expected texts name the source position
 * of the two crashing functions, so moving these means changing the tests.
 */
#include "game/devtools/CrashReport.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "tests/support/TempFolder.h"

using testing::ContainsRegex;
using testing::HasSubstr;

namespace {

// Without inlining, the function keeps a stack frame of its own that the log can name.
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
    prctl(PR_SET_CHILD_SUBREAPER, 1);  // processes that outlive the game become children of this one
    const pid_t game = fork();
    if (game == 0) {
      signal(SIGSEGV, SIG_DFL);  // sanitisers handle it
      // Installed after the fork, so the test program itself keeps its own signal handling.
      devtools::ReportCrashes(folder.path);
      crash();
      // Reached only if the crash didn't happen; SignalOf then returns 0.
      _exit(0);
    }
    int status = 0;
    waitpid(game, &status, 0);
    while (wait(nullptr) > 0) continue;  // for the process that adds the functions and lines
    return WIFSIGNALED(status) ? WTERMSIG(status) : 0;
  }
  std::string Log() const { return engine::Files(folder.path).Read("log_stash.txt"); }
  TempFolder folder;
};

}  // namespace

TEST_F(CrashReportTest, CrashIsLoggedWithBuildFunctionAndLine) {
  EXPECT_EQ(SignalOf([] { FallIntoThePit(nullptr); }), SIGSEGV);
  EXPECT_THAT(Log(), HasSubstr(engine::GameBuild()));
  EXPECT_THAT(Log(), HasSubstr("The game crashed: Segmentation fault\n"));
  EXPECT_THAT(Log(), ContainsRegex("FallIntoThePit\\(int volatile\\*\\).* at CrashReportTest.cpp:21\n"));
}

TEST_F(CrashReportTest, UncaughtExceptionOfAThreadIsLoggedWithItsOrigin) {
  // An exception that leaves a thread's function calls std::terminate, which aborts; hence
  // SIGABRT.
  EXPECT_EQ(SignalOf([] { std::thread(AnnoyTheKing).join(); }), SIGABRT);
  EXPECT_THAT(Log(), HasSubstr("Aborted, uncaught exception: The king wakes up\n"));
  EXPECT_THAT(Log(), HasSubstr("AnnoyTheKing() at CrashReportTest.cpp:24"));
}
