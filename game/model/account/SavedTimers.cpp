#include "game/model/account/SavedTimers.h"

#include "game/model/Context.h"

namespace model {

// One countdown

void SavedTimer::Start(engine::TimeSpan span) {
  Resume(context.clock.Time() + span);
  context.MarkChanged();
}

void SavedTimer::Resume(engine::DateTime end) {
  endTime = end;
  isRunning = true;
  Service();  // the time may be up already
}

void SavedTimer::SetMaxDuration(engine::TimeSpan span) {
  maxDuration = span;
  Service();
}

void SavedTimer::Service() {
  if (!isRunning) return;
  // A listener has just restarted the timer. It is checked in the next second. Otherwise, a timer that always ends
  // immediately would call its listener for ever.
  if (isNotifying) return;

  CorrectLeftTime();
  const bool isTimeLeft = LeftTime() > engine::TimeSpan();
  if (isTimeLeft) return;

  isRunning = false;
  isNotifying = true;
  onEnded.RaiseSafely();
  isNotifying = false;
}

void SavedTimer::CorrectLeftTime() {
  const engine::DateTime now = context.clock.Time();
  if (LeftTime() > week) {
    // Ends the timer. A year ago instead of now, so that it doesn't continue if the clock is set back once more.
    endTime = now - std::chrono::days(365);
  } else if (LeftTime() > maxDuration) {
    endTime = now + maxDuration;
  }
}

engine::TimeSpan SavedTimer::LeftTime() const {
  return endTime - context.clock.Time();
}

// All countdowns of an account

engine::OrderedMap<std::string, engine::DateTime> SavedTimers::Write() const {
  engine::OrderedMap<std::string, engine::DateTime> saved;
  for (const auto& [name, timer] : timers) saved.Add(name, timer.EndTime());
  return saved;
}

void SavedTimers::Read(const engine::OrderedMap<std::string, engine::DateTime>& saved) {
  for (const auto& [name, end] : saved) GetOrCreateTimer(name).Resume(end);
}

SavedTimer& SavedTimers::GetOrCreateTimer(const std::string& name) {
  const auto [entry, isNew] = timers.try_emplace(name, context);
  return entry->second;
}

void SavedTimers::Service() {
  const int64_t second = context.clock.Time().UnixSeconds();
  if (second == lastSecond) return;
  lastSecond = second;
  for (auto& [name, timer] : timers) timer.Service();
}

}  // namespace model
