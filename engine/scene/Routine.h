#pragma once
#include <memory>

#include "engine/scene/RoutinePromise.h"
#include "engine/scene/Wait.h"

namespace engine {

// A function that takes several frames:
//   engine::Routine Portal::Open() {
//     Shake();
//     co_await engine::Seconds(0.5);
//     ...
//   }
// It runs up to the first `co_await` and then returns to its caller. When the wait is over, the world runs the rest, up
// to the next `co_await`, and so on. `Wait.h` lists what a routine can wait for. It can also await an Operation or
// another routine. If the awaited routine has failed, `co_await` throws its exception.
//
// A routine belongs to a component, its host: it is a member function of the host, or a static function with the host
// as its first argument. When the host's object is deactivated or destroyed, its routines are stopped. Each ends at the
// `co_await` where it is waiting, and its local variables are destroyed. A routine that is running at that moment,
// because it has deactivated its own host, still runs up to its next `co_await`.
//
// The caller gets this handle. Destroying the handle doesn't stop the routine.
class Routine {
 public:
  void Stop() { state->End(); }

 private:
  friend struct RoutinePromise;
  explicit Routine(std::shared_ptr<RoutineState> state) : state(std::move(state)) {}

  std::shared_ptr<RoutineState> state;
};

}  // namespace engine
