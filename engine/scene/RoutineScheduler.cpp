#include "engine/scene/RoutineScheduler.h"

namespace engine {

void RoutineScheduler::GoThrough(Routines& list) {
  // Routines that have to wait again join the list, but are only checked the next time. So empty it first.
  std::swap(list, current);
  for (const auto& routine : current) {
    if (routine->hasEnded) continue;
    if (!routine->wait.IsOver()) {
      list.push_back(routine);
      continue;
    }
    RunStep(routine);
    routine->LogFailureIfNeeded();
  }
  current.clear();
}

void RoutineScheduler::RunStep(std::shared_ptr<RoutineState> routine) {
  routine->RunStep();
  if (!routine->hasEnded) ListFor(routine->wait.moment).push_back(std::move(routine));
}

RoutineScheduler::Routines& RoutineScheduler::ListFor(Wait::Moment moment) {
  switch (moment) {
    case Wait::Moment::InFrame:
      return waitingForFrame;
    case Wait::Moment::EndOfFrame:
      return waitingForFrameEnd;
    case Wait::Moment::FixedStep:
      return waitingForFixedStep;
  }
  return waitingForFrame;
}

}  // namespace engine
