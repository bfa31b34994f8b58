#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <ctime>
#include <string_view>
#include <vector>

// Prints the results of a benchmark next to their limits. The program fails if any limit is missed.
class Limits {
 public:
  void AtMost(std::string_view what, double value, double limit, std::string_view unit) {
    Print(what, value, unit, "most", limit, value <= limit);
  }
  void AtLeast(std::string_view what, double value, double limit, std::string_view unit) {
    Print(what, value, unit, "least", limit, value >= limit);
  }
  int ExitCode() const { return isMissed ? 1 : 0; }

 private:
  void Print(std::string_view what, double value, std::string_view unit, const char* side, double limit, bool isMet) {
    fmt::print("{:<52}{:>9.4g} {} (at {} {}){}\n", what, value, unit, side, limit, isMet ? "" : "  MISSED");
    isMissed = isMissed || !isMet;
  }
  bool isMissed = false;
};

// CPU time in milliseconds. Unlike real time, it isn't affected by other programs.
inline double CpuTime(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
inline double TimeOfThisThread() {
  return CpuTime(CLOCK_THREAD_CPUTIME_ID);
}
inline double TimeOfAllThreads() {  // includes drawing if there is no graphics card
  return CpuTime(CLOCK_PROCESS_CPUTIME_ID);
}

// The time that this thread spends on `work`.
template <class Work>
double TimeOf(Work work) {
  const double start = TimeOfThisThread();
  work();
  return TimeOfThisThread() - start;
}

// The median time of `count` runs. `before` is called before each run and isn't measured.
template <class Before, class Work>
double MedianOf(int count, Before before, Work work) {
  std::vector<double> times;
  for (int i = 0; i < count; ++i) {
    before();
    times.push_back(TimeOf(work));
  }
  std::ranges::sort(times);
  return times[times.size() / 2];
}
template <class Work>
double MedianOf(int count, Work work) {
  return MedianOf(count, [] {}, work);
}
