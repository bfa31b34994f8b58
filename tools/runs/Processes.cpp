#include "tools/runs/Processes.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <map>
#include <thread>

namespace runs {

namespace {

struct Process {
  int index;
  FILE* result;
};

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
Process Start(const std::function<std::string(int)>& work, int index, pid_t& id) {
  FILE* result = std::tmpfile();
  if (!result) throw std::runtime_error("Can't create a temporary file");
  id = fork();
  if (id < 0) throw std::runtime_error("Can't start another process");
  if (id == 0) WriteResultAndExit(work, index, result);
  return {index, result};
}

std::string ReadAll(FILE* file) {
  std::string text;
  std::rewind(file);
  for (int letter = fgetc(file); letter != EOF; letter = fgetc(file)) text += static_cast<char>(letter);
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
  return status;
}

int RunInParallel(int count, const std::function<std::string(int index)>& work) {
  const size_t cores = std::max(1u, std::thread::hardware_concurrency());
  std::map<pid_t, Process> running;
  int failed = 0;
  for (int next = 0; next < count || !running.empty();) {
    if (next < count && running.size() < cores) {
      pid_t id = 0;
      const Process process = Start(work, next++, id);
      running.emplace(id, process);
      continue;
    }
    int status = 0;
    const auto ended = running.find(wait(&status));
    if (ended == running.end()) continue;
    const std::string result = ReadAll(ended->second.result);
    if (status != 0) ++failed;
    fmt::print("{:>4} {} {}\n", ended->second.index + 1, status == 0 ? "     " : "FAULT", result);
    std::fflush(stdout);
    running.erase(ended);
  }
  return failed;
}

}  // namespace runs
