/*
 * Runs work in forked processes, so that a crash ends only the child. RunInParallel keeps as many
 * children busy as there are cores; each writes its text to a temporary file shared with the
 * parent, which reads it after the child has ended and prints the results by index.
 */
#include "tools/runs/Processes.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <map>
#include <thread>
#include <vector>

namespace runs {

namespace {

struct Process {
  pid_t id;
  int index;
  FILE* result;
};

// Leaves with _exit, which skips the exit handlers and buffers copied from the parent; the file
// therefore has to be flushed by hand. A result that can't be written counts as a failure.
[[noreturn]] void WriteResultAndExit(const std::function<std::string(int)>& work, int index, FILE* file) {
  std::string result;
  bool failed = false;
  try {
    result = work(index);
  } catch (const std::exception& error) {
    result = error.what();
    failed = true;
  }
  const bool written = std::fputs(result.c_str(), file) >= 0 && std::fflush(file) == 0;
  _exit(written && !failed ? 0 : 1);
}

// The result goes into a file: a pipe would block after the beginning of a long one until it is read.
Process Start(const std::function<std::string(int)>& work, int index) {
  FILE* result = std::tmpfile();
  if (!result) throw std::runtime_error("Can't create a temporary file");
  const pid_t id = fork();
  if (id < 0) throw std::runtime_error("Can't start another process");
  if (id == 0) WriteResultAndExit(work, index, result);
  return {id, index, result};
}

std::string ReadAll(FILE* file) {
  std::string text;
  // Parent and child share the file position, which is at the end after the child has written.
  std::rewind(file);
  for (int letter = fgetc(file); letter != EOF; letter = fgetc(file)) text += static_cast<char>(letter);
  // Closing a file from tmpfile also deletes it.
  fclose(file);
  return text;
}

}  // namespace

int RunInProcess(const std::function<void()>& work) {
  const pid_t process = fork();
  if (process < 0) throw std::runtime_error("Can't start another process");
  if (process == 0) {
    try {
      work();
      _exit(0);
    } catch (const std::exception& error) {
      fmt::print(stderr, "{}\n", error.what());
      _exit(1);
    }
  }
  int status = 0;
  waitpid(process, &status, 0);
  // This is the raw status from waitpid: 0 only after a normal exit with code 0, and something
  // else after a crash too.
  return status;
}

int RunInParallel(int count, const std::function<std::string(int index)>& work) {
  // The number of cores may be reported as 0 if it's unknown.
  const size_t cores = std::max(1u, std::thread::hardware_concurrency());
  std::vector<Process> running;
  std::map<int, std::string> finished;  // results that wait until all earlier ones are printed
  int next = 0, printed = 0, failed = 0;
  while (next < count || !running.empty()) {
    if (next < count && running.size() < cores) {
      running.push_back(Start(work, next));
      ++next;
      continue;
    }
    int status = 0;
    const auto ended = std::ranges::find(running, wait(&status), &Process::id);
    // Another child of this process may have ended, which isn't ours to count.
    if (ended == running.end()) continue;
    const char* mark = status == 0 ? "     " : "FAULT";
    finished[ended->index] = fmt::format("{:>4} {} {}\n", ended->index + 1, mark, ReadAll(ended->result));
    if (status != 0) ++failed;
    running.erase(ended);

    // If the second and third end before the first, both wait here, and all three are printed once
    // the first is done.
    for (; finished.contains(printed); ++printed) fmt::print("{}", finished[printed]);
    // Also leaves nothing in the buffer that the next fork would copy.
    std::fflush(stdout);
  }
  return failed;
}

}  // namespace runs
