#pragma once
#include "engine/core/DateTime.h"

namespace engine {

// Measures real time, including time that the computer spends asleep.
class Stopwatch {
 public:
  void Start();  // continues from the current value
  void Stop();
  void Reset() { *this = {}; }  // stopped, at zero
  TimeSpan Restart();           // returns the elapsed time and starts again from zero
  bool Running() const { return running; }
  TimeSpan Elapsed() const;

 private:
  TimeSpan elapsed{0};  // up to the last stop
  TimeSpan started{0};
  bool running = false;
};

}  // namespace engine
