#pragma once
#include "engine/scene/Routine.h"

namespace loading {

// Hosts routines that don't belong to a component or must outlive their caller. Created on first use, and survives all
// scene loads.
class RoutineHost : public engine::Component {
 public:
  static RoutineHost& Instance();
};

}  // namespace loading
