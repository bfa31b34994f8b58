#include "game/model/account/PlayerTimers.h"

#include <utility>

#include "game/model/Context.h"

namespace model {

// Whoever restarts it while it tells of its end is served at the next pass.
void PTimer::Start(engine::DateTime end) {
  endTime = end;
  isRunning = true;
  isEnded = false;
  if (!isServed) Service();
}

void PTimer::Service() {
  if (!isRunning) return;
  // Also while it runs: the clock may have been set back.
  if (LeftTime() > std::chrono::days(7)) endTime = clock.Time() - std::chrono::days(365);
  const engine::TimeSpan left = LeftTime();
  isEnded = left <= engine::TimeSpan();
  isRunning = !isEnded;
  isServed = true;
  isEnded ? OnEnded.RaiseEach(endTime) : OnUpdated.RaiseEach(left);
  isServed = false;
}

engine::OrderedMap<std::string, engine::DateTime> PlayerTimers::Write() const {
  engine::OrderedMap<std::string, engine::DateTime> saved;
  for (const auto& [name, timer] : timers) saved.Add(name, timer.EndTime());
  return saved;
}

void PlayerTimers::Read(const engine::OrderedMap<std::string, engine::DateTime>& saved) {
  for (const auto& [name, end] : saved) GetOrCreateTimer(name).Start(end);
}

PTimer& PlayerTimers::GetOrCreateTimer(const std::string& name) {
  return timers.try_emplace(name, context.clock).first->second;
}

void PlayerTimers::SetTimer(const std::string& name, engine::TimeSpan span) {
  GetOrCreateTimer(name).Start(context.clock.Time() + span);
  context.Changed();
}

void PlayerTimers::Service() {
  const int64_t second = context.clock.Time().UnixSeconds();
  if (std::exchange(lastSecond, second) == second) return;
  for (auto& [name, timer] : timers) timer.Service();
}

}  // namespace model
