#pragma once
#include <functional>

#include "engine/scene/Routine.h"

namespace loading {

// Hosts the routines of what is no component, or must outlive its caller. It is made at its first use and survives
// every load of scenes.
class RoutineHost : public engine::Component {
 public:
  static RoutineHost& Instance();

  // In real time: a paused game does not hold it up.
  static engine::Routine RunActAfterDelay(std::function<void()> act, float delay);

 private:
  static engine::Routine CallLater(engine::Component& host, std::function<void()> act, float delay);
};

}  // namespace loading
