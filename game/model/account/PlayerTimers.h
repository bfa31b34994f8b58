#pragma once
#include <map>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace model {

struct Context;

// A countdown to a moment of the game's clock. It is saved with the account.
class PTimer {
 public:
  explicit PTimer(Context& context) : context(context) {}

  void Start(engine::TimeSpan span);  // anew, if it runs; more than 7 days are a fault, and end at once
  void Resume(engine::DateTime end);
  // It is never started for longer. Whoever set his clock right meanwhile does not wait until it is where it was.
  void Limit(engine::TimeSpan span);
  void Service();

  bool IsRunning() const { return isRunning; }
  engine::DateTime EndTime() const { return endTime; }
  engine::TimeSpan LeftTime() const;

  engine::Event<> OnEnded;

 private:
  Context& context;
  engine::DateTime endTime;
  engine::TimeSpan longest = std::chrono::days(7);
  bool isRunning = false, isTelling = false;
};

// The named countdowns of an account, served once a second. They go on while nobody plays.
class PlayerTimers {
 public:
  explicit PlayerTimers(Context& context) : context(context) {}
  engine::OrderedMap<std::string, engine::DateTime> Write() const;
  void Read(const engine::OrderedMap<std::string, engine::DateTime>& saved);

  PTimer& GetOrCreateTimer(const std::string& name);  // one that is new does not run
  void Service();                                     // each frame

 private:
  Context& context;
  std::map<std::string, PTimer> timers;
  int64_t lastSecond = 0;
};

}  // namespace model
