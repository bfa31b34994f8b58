#pragma once
#include "engine/scene/Routine.h"

namespace loading {

// The host of routines that don't belong to a component or must outlive their caller: pass it as their first argument.
// Created on first use, and survives all scene loads.
class RoutineHost : public engine::Component {
 public:
  static RoutineHost& Instance();
};

}  // namespace loading
