#include <csignal>
#include <cstdio>
#include <optional>

#include "engine/data/TempFolder.h"
#include "engine/input/Application.h"
#include "game/Program.h"
#include "game/devtools/CrashReport.h"
#include "game/devtools/LogFile.h"

// The error may have occurred before there was a `Program` to log it.
static void Report(const Options& options, const char* error) {
  std::fprintf(stderr, "%s\n", error);  // doesn't throw if the output goes to a full disk
  devtools::LogFile(options.DataFolder()).Add({engine::LogKind::Error, error});
  if (!options.offscreen) engine::Application::ShowErrorMessage(error);
}

// Treats a closed terminal like SIGTERM. SDL handles that, so the game saves before it quits.
static void QuitWithTerminal() {
  const auto previous = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
  if (previous == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // started with nohup
}

int main(int count, char** arguments) {
  std::signal(SIGPIPE, SIG_IGN);  // a program that reads our output may exit before the game does
  QuitWithTerminal();
  Options options;
  std::optional<engine::TempFolder> temporary;
  try {
    options = ReadOptions({arguments + 1, arguments + count});
    if (!options.answer.empty()) {
      std::fputs(options.answer.c_str(), stdout);
      return 0;
    }
    // Offscreen runs always begin on the same day. If they continued a save, each would bring the gifts of a new day.
    if (options.offscreen) options.data = temporary.emplace().path;
    devtools::ReportCrashes(options.DataFolder());
    Program(options).Run();
    return 0;
  } catch (const WrongOption& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  } catch (const std::exception& error) {
    Report(options, error.what());
    return 1;
  }
}
