#include "engine/scene/Routine.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

void LogFailure(const RoutineState& routine) {
  WriteException(routine.failure, "A routine failed");
}

}  // namespace

Routine::~Routine() {
  // If the routine failed before its first wait, nobody had a chance to await it until now.
  if (state && state->failure && !state->waited && !state->awaited) LogFailure(*state);
}

void Routine::Stop() {
  if (Running() && World::Exists()) World::Current().routines.Stop(*state);
}

Routine::Awaiter Routine::operator co_await() {
  state->awaited = true;
  return {state};
}

RoutinePromise::RoutinePromise(Component& host) : state(std::make_shared<RoutineState>()) {
  if (!host.Owner().Active()) {
    throw std::logic_error(fmt::format("{} is inactive and can't run routines", host.Owner().Path()));
  }
  state->frame = std::coroutine_handle<RoutinePromise>::from_promise(*this);
  state->host = &host;
  RoutineScheduler& scheduler = World::Current().routines;
  state->outer = std::exchange(scheduler.current, state.get());
  ++host.routines;
}

RoutinePromise::~RoutinePromise() {
  if (state->stepping) World::Current().routines.current = state->outer;
  --state->host->routines;
  state->frame = nullptr;
  state->done = true;
}

void RoutinePromise::unhandled_exception() {
  state->failure = std::current_exception();
  if (state->waited && !state->awaited) LogFailure(*state);
}

void RoutinePromise::Wait(WaitFor reason, double until, const bool* done) {
  RoutineScheduler& scheduler = World::Current().routines;
  scheduler.current = state->outer;
  state->stepping = false;
  state->waited = true;
  if (state->stopped) {
    scheduler.stopped.push_back(state->frame);
    return;
  }
  auto& sleepers = reason == WaitFor::FixedStep  ? scheduler.atFixedStep
                   : reason == WaitFor::FrameEnd ? scheduler.atFrameEnd
                                                 : scheduler.waiting;
  sleepers.push_back({state.get(), reason, until, done});
}

void detail::Wait::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  const double now = reason == WaitFor::RealTime ? Time::RealNow() : Time::Now();
  frame.promise().Wait(reason, now + seconds);
}

bool RoutineScheduler::Sleeper::Ready() const {
  switch (reason) {
    case WaitFor::GameTime:
      return Time::Now() >= until;
    case WaitFor::RealTime:
      return Time::RealNow() >= until;
    case WaitFor::Completion:
      return *done;
    default:
      return true;
  }
}

void RoutineScheduler::Run(Sleepers& sleepers) {
  DestroyStopped();
  // Routines that wait again are resumed by the next run, not this one. Runs are never nested.
  std::swap(sleepers, due);
  for (size_t next = 0; next < due.size(); ++next) {
    const Sleeper sleeper = due[next];
    if (!sleeper.routine) continue;
    due[next].routine = nullptr;  // otherwise, StopWhere could destroy its frame while it runs, or twice
    if (!sleeper.Ready()) {
      sleepers.push_back(sleeper);
      continue;
    }
    sleeper.routine->stepping = true;
    sleeper.routine->outer = std::exchange(current, sleeper.routine);
    sleeper.routine->frame.resume();
    if (!stopped.empty()) DestroyStopped();
  }
  due.clear();
}

void RoutineScheduler::DestroyStopped() {
  while (!stopped.empty()) {
    const std::coroutine_handle<> frame = stopped.back();
    stopped.pop_back();
    frame.destroy();
  }
}

template <class Matches>
void RoutineScheduler::StopWhere(Matches matches) {
  for (RoutineState* routine = current; routine; routine = routine->outer) {
    if (matches(*routine)) routine->stopped = true;  // its coroutine frame is destroyed after this step
  }
  std::vector<std::coroutine_handle<>> frames;
  for (Sleepers* sleepers : {&waiting, &atFixedStep, &atFrameEnd, &due}) {
    for (Sleeper& sleeper : *sleepers) {
      if (!sleeper.routine || !matches(*sleeper.routine)) continue;
      frames.push_back(sleeper.routine->frame);
      sleeper.routine = nullptr;
    }
  }
  // Destroying a frame may stop other routines, so all lists must be up to date by now.
  for (auto frame : frames) frame.destroy();
}

void RoutineScheduler::Stop(const Component& host) {
  StopWhere([&](const RoutineState& routine) { return routine.host == &host; });
}

void RoutineScheduler::Stop(RoutineState& stopping) {
  StopWhere([&](const RoutineState& routine) { return &routine == &stopping; });
}

}  // namespace engine
