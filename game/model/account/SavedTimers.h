#pragma once
#include <map>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace model {

struct Context;

// A countdown on the game clock. The account saves when it ends, so it continues while the game is closed.
//
// If the clock was ahead when the timer started and has been corrected since, the timer has too much time left. Then it
// is shortened to the maximum duration of this timer. If it has even more than a week left, it ends immediately.
class SavedTimer {
 public:
  explicit SavedTimer(Context& context) : context(context) {}

  void Start(engine::TimeSpan span);           // also restarts a running timer
  void Resume(engine::DateTime end);           // continues a timer that was saved
  void SetMaxDuration(engine::TimeSpan span);  // the longest span that this timer is ever started with
  void Service();                              // ends the timer if its time is up

  bool IsRunning() const { return isRunning; }
  engine::DateTime EndTime() const { return endTime; }
  engine::TimeSpan LeftTime() const;

  engine::Event<> onEnded;

 private:
  void CorrectLeftTime();

  static constexpr engine::TimeSpan week = std::chrono::days(7);

  Context& context;
  engine::DateTime endTime;
  engine::TimeSpan maxDuration = week;
  bool isRunning = false;
  bool isNotifying = false;  // while listeners of onEnded are called
};

// An account's named countdowns, updated once a second.
class SavedTimers {
 public:
  explicit SavedTimers(Context& context) : context(context) {}
  engine::OrderedMap<std::string, engine::DateTime> Write() const;
  void Read(const engine::OrderedMap<std::string, engine::DateTime>& saved);

  SavedTimer& GetOrCreateTimer(const std::string& name);  // a new timer isn't running
  void Service();                                         // call every frame

 private:
  Context& context;
  std::map<std::string, SavedTimer> timers;
  int64_t lastSecond = 0;
};

}  // namespace model
