#pragma once
#include "engine/core/DateTime.h"

namespace engine {

// Measures real time, also while the computer sleeps.
class Stopwatch {
 public:
  void Start();  // goes on from what it shows
  void Stop();
  void Reset() { *this = {}; }  // stopped, at zero
  TimeSpan Restart();           // what it showed, and goes on from zero
  bool Running() const { return running; }
  TimeSpan Elapsed() const;

 private:
  TimeSpan elapsed{0};  // up to the last stop
  TimeSpan started{0};
  bool running = false;
};

}  // namespace engine
