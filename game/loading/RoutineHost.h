#pragma once
#include "engine/scene/Routine.h"

namespace loading {

// Hosts the routines of what is no component, or must outlive its caller. It is made at its first use and survives
// every load of scenes.
class RoutineHost : public engine::Component {
 public:
  static RoutineHost& Instance();
};

}  // namespace loading
