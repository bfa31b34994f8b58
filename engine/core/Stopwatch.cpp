/*
 * Adds up real time over several runs: `elapsed` holds the finished ones, and `started` marks the
 * beginning of the current one.
 */
#include "engine/core/Stopwatch.h"

#include <time.h>

#include "engine/core/Time.h"

namespace engine {

namespace {

TimeSpan SteadyTime() {
  if (Time::IsStepped()) return FromSeconds(Time::RealNow());
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return std::chrono::duration_cast<TimeSpan>(std::chrono::seconds(now.tv_sec) + std::chrono::nanoseconds(now.tv_nsec));
}

}  // namespace

void Stopwatch::Start() {
  if (running) return;
  running = true;
  started = SteadyTime();
}

void Stopwatch::Stop() {
  // Elapsed must be read while `running` is still set, or the current run would be lost.
  elapsed = Elapsed();
  running = false;
}

TimeSpan Stopwatch::Restart() {
  const TimeSpan total = Elapsed();
  Reset();
  Start();
  return total;
}

TimeSpan Stopwatch::Elapsed() const {
  return running ? elapsed + (SteadyTime() - started) : elapsed;
}

}  // namespace engine
