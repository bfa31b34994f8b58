#include "engine/scene/RoutineScheduler.h"

#include "engine/scene/RoutinePromise.h"

namespace engine {

void RoutineScheduler::Add(const std::shared_ptr<RoutineState>& routine) {
  ListFor(routine->wait.moment).push_back(routine);
}

void RoutineScheduler::GoThrough(Routines& list) {
  // Routines that wait again are added to the list, but are only checked the next time. So empty it first.
  std::swap(list, current);
  for (const auto& routine : current) {
    if (routine->hasEnded) continue;
    if (routine->wait.IsOver())
      routine->Resume();
    else
      list.push_back(routine);
  }
  current.clear();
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
