// How long the game takes from the start of its process to its first state, in a window and with the real clock.
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "tests/support/PlayedGame.h"

namespace {

constexpr double firstWait = 0.3;  // the first scene waits that long
constexpr double limit = 0.3;      // for all the rest
constexpr int runs = 5;

// The same clock in every process.
double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Start(double began) {
  PlayedGame game({});
  while (!app::App::HasFSM()) game.Frame();
  fmt::print("{}\n", Now() - began);
}

double TimeOneStart(const char* program) {
  const std::string command = fmt::format("{} {}", program, Now());
  FILE* child = popen(command.c_str(), "r");
  double seconds = 0;
  const bool answered = child && std::fscanf(child, "%lf", &seconds) == 1;
  if (!child || pclose(child) != 0 || !answered) throw std::runtime_error("The game did not start");
  return seconds;
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1) {
    Start(std::stod(arguments[1]));
    return 0;
  }
  std::vector<double> times;
  for (int i = 0; i < runs; ++i) times.push_back(TimeOneStart(arguments[0]));
  std::ranges::sort(times);
  const double median = times[runs / 2] - firstWait;
  fmt::print("start to first state: {:.3f} s beyond the pause of {} s ({:.3f} to {:.3f}, at most {})\n", median,
             firstWait, times.front() - firstWait, times.back() - firstWait, limit);
  return median <= limit ? 0 : 1;
}
