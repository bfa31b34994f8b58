#include "game/devtools/CrashReport.h"

#include <execinfo.h>
#include <fcntl.h>
#include <link.h>
#include <signal.h>
#include <unistd.h>

#include <charconv>
#include <cstring>

#include "game/devtools/LogFile.h"

namespace devtools {

namespace {

constexpr int maxFrames = 64;

// Everything that the report needs is prepared at the start, because a crashed program can't allocate memory. It is
// never deleted: the game may crash while it quits.
struct Preparations {
  std::string logFile, title, program;
  uintptr_t programStart;       // address in memory
  std::string exception;        // message of the uncaught exception that ends the game, if there is one
  std::terminate_handler next;  // prints that exception and calls `abort`
};
Preparations* prepared = nullptr;

void Write(int file, const char* text) {
  [[maybe_unused]] const ssize_t written = write(file, text, std::strlen(text));  // the disk may be full
}

// Runs addr2line in a process of its own. The game doesn't wait for it.
void AddFunctionsAndLines(int log, std::span<void* const> stack) {
  if (_Fork() != 0) return;  // `fork` isn't safe here
  char addresses[maxFrames][sizeof "0123456789abcdef"] = {};
  const char* arguments[maxFrames + 4] = {"addr2line", "-Cfips", "-e", prepared->program.c_str()};
  for (size_t i = 0; i < stack.size(); ++i) {
    // The stack has the addresses at which each function continues, except for the first. The call is before that.
    const uintptr_t address = reinterpret_cast<uintptr_t>(stack[i]) - prepared->programStart - (i == 0 ? 0 : 1);
    std::to_chars(std::begin(addresses[i]), std::end(addresses[i]), address, 16);
    arguments[i + 4] = addresses[i];
  }
  dup2(log, STDOUT_FILENO);
  dup2(log, STDERR_FILENO);
  close_range(STDERR_FILENO + 1, ~0u, 0);  // otherwise the game's window would stay open
  execvp(arguments[0], const_cast<char**>(arguments));
  _exit(1);
}

// Only calls functions that are safe in a signal handler.
void Report(int signal) {
  alarm(10);  // ends the game if anything here hangs
  void* stack[maxFrames];
  const int count = backtrace(stack, maxFrames);
  const int log = open(prepared->logFile.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  if (log >= 0) {
    Write(log, prepared->title.c_str());
    Write(log, sigdescr_np(signal));
    Write(log, prepared->exception.c_str());
    Write(log, "\n");
    constexpr int ownFrames = 2;  // this function and its caller, which belongs to the system
    const std::span crashed(stack + ownFrames, static_cast<size_t>(std::max(0, count - ownFrames)));
    backtrace_symbols_fd(crashed.data(), static_cast<int>(crashed.size()), log);
    AddFunctionsAndLines(log, crashed);
  }
  raise(signal);  // ends the game as soon as this function returns
}

void KeepException() {
  if (const std::exception_ptr error = std::current_exception())
    prepared->exception = ", uncaught exception: " + engine::MessageOf(error);
  prepared->next();
}

}  // namespace

void ReportCrashes(const std::filesystem::path& dataFolder) {
  std::error_code ignored;
  prepared = new Preparations{.logFile = dataFolder / LogFile::fileName,
                              .title = LogFile::Header() + "The game crashed: ",
                              .program = std::filesystem::read_symlink("/proc/self/exe", ignored),
                              .programStart = _r_debug.r_map->l_addr,
                              .exception = {},
                              .next = std::set_terminate(KeepException)};
  void* frame = nullptr;
  backtrace(&frame, 1);  // the first call loads a library, which isn't possible after a crash

  // A stack of its own lets it report endless recursion of the main thread, too.
  static char stack[1 << 16];
  const stack_t alternative{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
  sigaltstack(&alternative, nullptr);

  for (const int crash : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
    struct sigaction action = {};
    sigaction(crash, nullptr, &action);
    if (action.sa_handler != SIG_DFL) continue;  // sanitisers have their own reports
    action.sa_handler = Report;
    action.sa_flags = SA_ONSTACK | SA_RESETHAND;
    sigaction(crash, &action, nullptr);
  }
}

}  // namespace devtools
