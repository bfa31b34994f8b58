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
  FILE* answer;
};

[[noreturn]] void Answer(const std::function<std::string(int)>& work, int index, FILE* file) {
  std::string answer;
  bool failed = false;
  try {
    answer = work(index);
  } catch (const std::exception& error) {
    answer = error.what();
    failed = true;
  }
  const bool written = std::fputs(answer.c_str(), file) >= 0 && std::fflush(file) == 0;
  _exit(written && !failed ? 0 : 1);
}

// The result goes into a file: a pipe would block after the beginning of a long one until it is read.
Process Start(const std::function<std::string(int)>& work, int index, pid_t& id) {
  FILE* answer = std::tmpfile();
  if (!answer) throw std::runtime_error("Can't create a temporary file");
  id = fork();
  if (id < 0) throw std::runtime_error("Can't start another process");
  if (id == 0) Answer(work, index, answer);
  return {index, answer};
}

std::string ReadAll(FILE* file) {
  std::string text;
  std::rewind(file);
  for (int letter = fgetc(file); letter != EOF; letter = fgetc(file)) text += static_cast<char>(letter);
  fclose(file);
  return text;
}

}  // namespace

int InProcess(const std::function<void()>& play) {
  const pid_t player = fork();
  if (player < 0) throw std::runtime_error("Can't start another process");
  if (player == 0) {
    try {
      play();
      _exit(0);
    } catch (const std::exception& error) {
      fmt::print(stderr, "{}\n", error.what());
      _exit(1);
    }
  }
  int status = 0;
  waitpid(player, &status, 0);
  return status;
}

int ShareOut(int count, const std::function<std::string(int index)>& work) {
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
    const std::string answer = ReadAll(ended->second.answer);
    if (status != 0) ++failed;
    fmt::print("{:>4} {} {}\n", ended->second.index + 1, status == 0 ? "     " : "FAULT", answer);
    std::fflush(stdout);
    running.erase(ended);
  }
  return failed;
}

}  // namespace runs
