#pragma once
#include <memory>
#include <vector>

#include "engine/scene/Wait.h"

namespace engine {

struct RoutineState;

// Resumes routines when their wait is over. Part of the World.
//
// There is a list of waiting routines for each moment of a frame. When that moment comes, the scheduler goes through
// the whole list. Routines whose wait isn't over yet, such as one of five seconds, stay in the list.
//
// Routines keep their order in a list as long as they always wait for the same kind of moment. So the one that was
// started first also carries on first in each frame. If a routine starts another one, that comes right before it.
class RoutineScheduler {
 public:
  void RunFrame() { GoThrough(waitingForFrame); }
  void RunFixedStep() { GoThrough(waitingForFixedStep); }
  void RunFrameEnd() { GoThrough(waitingForFrameEnd); }

  void Add(const std::shared_ptr<RoutineState>& routine);  // call when the routine begins to wait

 private:
  using Routines = std::vector<std::shared_ptr<RoutineState>>;

  void GoThrough(Routines& list);
  Routines& ListFor(Wait::Moment moment);

  // Routines that are stopped while they wait stay in these lists. GoThrough removes them.
  Routines waitingForFrame, waitingForFixedStep, waitingForFrameEnd;
  Routines current;  // the list that GoThrough is going through; a member to avoid reallocation
};

}  // namespace engine
