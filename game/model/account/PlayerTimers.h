#pragma once
#include <map>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace model {

struct Context;

// A countdown to a moment of the game's clock.
class PTimer {
 public:
  explicit PTimer(const engine::Clock& clock) : clock(clock) {}

  void Start(engine::DateTime end);  // anew, if it runs; one of more than 7 days is a fault, and ends at once
  void Service();

  bool IsRunning() const { return isRunning; }
  bool IsEnded() const { return isEnded; }
  engine::DateTime EndTime() const { return endTime; }
  engine::TimeSpan LeftTime() const { return endTime - clock.Time(); }
  engine::DateTime LocalEndTime() const { return engine::DateTime::LocalNow() + LeftTime(); }

  engine::Event<engine::TimeSpan> OnUpdated;  // with the time left
  engine::Event<engine::DateTime> OnEnded;

 private:
  const engine::Clock& clock;
  engine::DateTime endTime;
  bool isRunning = false, isEnded = false;
  bool isServed = false;
};

// The named countdowns of an account, served once a second. They go on while nobody plays.
class PlayerTimers {
 public:
  explicit PlayerTimers(Context& context) : context(context) {}
  engine::OrderedMap<std::string, engine::DateTime> Write() const;
  void Read(const engine::OrderedMap<std::string, engine::DateTime>& saved);

  PTimer& GetOrCreateTimer(const std::string& name);  // one that is new does not run
  void SetTimer(const std::string& name, engine::TimeSpan span);
  void Service();  // each frame

 private:
  Context& context;
  std::map<std::string, PTimer> timers;
  int64_t lastSecond = 0;
};

}  // namespace model
