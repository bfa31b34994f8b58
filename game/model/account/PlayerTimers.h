#pragma once
#include <map>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace model {

struct Context;

// A countdown on the game clock. It is saved with the account.
class PTimer {
 public:
  explicit PTimer(Context& context) : context(context) {}

  // A timer with more time left than this is an error and ends immediately.
  static constexpr engine::TimeSpan longestDuration = std::chrono::days(7);
  void Start(engine::TimeSpan span);  // restarts a running timer
  void Resume(engine::DateTime end);
  // The longest duration this timer is ever started with. The remaining time is capped to it, in case the clock was
  // corrected.
  void SetMaxDuration(engine::TimeSpan span);
  void Service();

  bool IsRunning() const { return isRunning; }
  engine::DateTime EndTime() const { return endTime; }
  engine::TimeSpan LeftTime() const;

  engine::Event<> OnEnded;

 private:
  Context& context;
  engine::DateTime endTime;
  engine::TimeSpan maxDuration = longestDuration;
  bool isRunning = false, isNotifying = false;
};

// An account's named countdowns, updated once a second. They keep running while the game is closed.
class PlayerTimers {
 public:
  explicit PlayerTimers(Context& context) : context(context) {}
  engine::OrderedMap<std::string, engine::DateTime> Write() const;
  void Read(const engine::OrderedMap<std::string, engine::DateTime>& saved);

  PTimer& GetOrCreateTimer(const std::string& name);  // a new timer isn't running
  void Service();                                     // call every frame

 private:
  Context& context;
  std::map<std::string, PTimer> timers;
  int64_t lastSecond = 0;
};

}  // namespace model
