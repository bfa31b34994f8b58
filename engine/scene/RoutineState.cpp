#include "engine/scene/RoutineState.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"

namespace engine {

void RoutineState::RunStep() {
  const auto isResultThere = [this] { return wait.isDone && *wait.isDone; };
  isInStep = true;
  do {
    coroutine.resume();  // returns at the next `co_await`, or at the end of the routine
    if (coroutine.done()) End();
  } while (!hasEnded && isResultThere());
  isInStep = false;
  if (hasEnded) coroutine.destroy();
}

void RoutineState::End() {
  if (hasEnded) return;
  hasEnded = true;
  std::erase_if(host.routines, [this](const auto& routine) { return routine.get() == this; });
  if (!isInStep) coroutine.destroy();  // otherwise, RunStep does this after the step
}

void RoutineState::LogFailureIfNeeded() {
  if (!failure || !mustLogFailure) return;
  mustLogFailure = false;
  WriteException(failure, "A routine failed");
}

}  // namespace engine
