/*
 * Tests the logging macros through a class that counts how often their arguments are evaluated,
 * and the behaviour of WriteLog when the error stream can't be written.
 */
#include "game/foundation/Log.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

struct Speaker {
  int evaluated = 0;
  int Count() { return ++evaluated; }
  void Chat() { LOG_INFO("{}", Count()); }
  void Report(std::string_view text) {
    // Logs from inside a lambda; the entry must still name the method around it.
    const auto say = [&] { LOG_RELEASE_INFO("{} {}", text, Count()); };
    say();
  }
};

}  // namespace

TEST(LogTest, EntriesNameTheCallingFunction) {
  std::string logged;
  const auto connection = engine::OnLog().Connect([&](const engine::LogEntry& entry) { logged = entry.text; });
  Speaker speaker;
  speaker.Report("count:");
  EXPECT_EQ(logged, "Speaker.Report: count: 1");
}

TEST(LogTest, VerboseMessagesAreOnlyEvaluatedWhenEnabled) {
  Speaker speaker;
  speaker.Chat();
  EXPECT_EQ(speaker.evaluated, 0);
  // The switch is shared by the whole program, so it is turned off again for the other tests.
  foundation::Log::isVerbose = true;
  speaker.Chat();
  foundation::Log::isVerbose = false;
  EXPECT_EQ(speaker.evaluated, 1);
}

TEST(LogTest, LoggingToAFullDiskDoesntThrow) {
  // Keeps a copy of the error stream, because dup2 replaces the original. It is put back before
  // the copies are closed.
  const int stream = dup(STDERR_FILENO), full = open("/dev/full", O_WRONLY);
  dup2(full, STDERR_FILENO);
  EXPECT_NO_THROW(engine::WriteLog(engine::LogKind::Log, "lost"));
  dup2(stream, STDERR_FILENO);
  close(stream);
  close(full);
}
