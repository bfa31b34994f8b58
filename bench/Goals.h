#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <ctime>
#include <string_view>
#include <vector>

// Prints the figures of a bench, each beside its goal. A program that misses one fails.
class Goals {
 public:
  void AtMost(std::string_view what, double value, double limit, std::string_view unit) {
    Tell(what, value, unit, "most", limit, value <= limit);
  }
  void AtLeast(std::string_view what, double value, double limit, std::string_view unit) {
    Tell(what, value, unit, "least", limit, value >= limit);
  }
  int Result() const { return isMissed ? 1 : 0; }

 private:
  void Tell(std::string_view what, double value, std::string_view unit, const char* side, double limit, bool isMet) {
    fmt::print("{:<52}{:>9.4g} {} (at {} {}){}\n", what, value, unit, side, limit, isMet ? "" : "  MISSED");
    isMissed = isMissed || !isMet;
  }
  bool isMissed = false;
};

// Milliseconds that this thread has worked: others may be using the machine.
inline double WorkTime() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

template <class Work>
double TimeOf(Work work) {
  const double began = WorkTime();
  work();
  return WorkTime() - began;
}

// The median of so many times. What comes before each is not counted.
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
  return MedianOf(
      count, [] {}, work);
}
