#pragma once
#include <memory>
#include <vector>

#include "engine/scene/RoutineState.h"

namespace engine {

// Decides when each routine runs its next step. Part of the World.
//
// After a step, the routine joins the list of those that wait for the same moment of a frame. When that moment comes,
// the scheduler goes through the whole list. Routines whose wait isn't over yet, such as one of five seconds, join the
// list again.
class RoutineScheduler {
 public:
  void RunFrame() { GoThrough(waitingForFrame); }
  void RunFixedStep() { GoThrough(waitingForFixedStep); }
  void RunFrameEnd() { GoThrough(waitingForFrameEnd); }

  void RunStep(std::shared_ptr<RoutineState> routine);  // called from outside for the first step of a new routine

 private:
  using Routines = std::vector<std::shared_ptr<RoutineState>>;

  void GoThrough(Routines& list);
  Routines& ListFor(Wait::Moment moment);

  // Routines that are stopped stay in these lists. GoThrough skips and removes them.
  Routines waitingForFrame, waitingForFixedStep, waitingForFrameEnd;
  Routines current;  // the list that GoThrough is going through; a member to avoid reallocation
};

}  // namespace engine
