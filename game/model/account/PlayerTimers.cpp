#include "game/model/account/PlayerTimers.h"

#include <utility>

#include "game/model/Context.h"

namespace model {

void PTimer::Start(engine::TimeSpan span) {
  Resume(context.clock.Time() + span);
  context.MarkChanged();
}

// If a listener of `OnEnded` restarts the timer, the next `Service` handles it.
void PTimer::Resume(engine::DateTime end) {
  endTime = end;
  isRunning = true;
  if (!isNotifying) Service();
}

void PTimer::SetMaxDuration(engine::TimeSpan span) {
  maxDuration = span;
  Service();
}

// Also checks a running timer, as the clock may have been set back.
void PTimer::Service() {
  constexpr engine::TimeSpan longAgo = std::chrono::days(365);  // stays ended if the clock is set back again
  if (!isRunning) return;
  if (LeftTime() > longestDuration) endTime = context.clock.Time() - longAgo;
  if (LeftTime() > maxDuration) endTime = context.clock.Time() + maxDuration;
  if (LeftTime() > engine::TimeSpan()) return;
  isRunning = false;
  isNotifying = true;
  OnEnded.RaiseSafely();
  isNotifying = false;
}

engine::TimeSpan PTimer::LeftTime() const {
  return endTime - context.clock.Time();
}

engine::OrderedMap<std::string, engine::DateTime> PlayerTimers::Write() const {
  engine::OrderedMap<std::string, engine::DateTime> saved;
  for (const auto& [name, timer] : timers) saved.Add(name, timer.EndTime());
  return saved;
}

void PlayerTimers::Read(const engine::OrderedMap<std::string, engine::DateTime>& saved) {
  for (const auto& [name, end] : saved) GetOrCreateTimer(name).Resume(end);
}

PTimer& PlayerTimers::GetOrCreateTimer(const std::string& name) {
  return timers.try_emplace(name, context).first->second;
}

void PlayerTimers::Service() {
  const int64_t second = context.clock.Time().UnixSeconds();
  if (std::exchange(lastSecond, second) == second) return;
  for (auto& [name, timer] : timers) timer.Service();
}

}  // namespace model
