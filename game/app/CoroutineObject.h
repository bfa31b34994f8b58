#pragma once
#include "engine/scene/Routine.h"

namespace app {

// Hosts the routines of what is no component, or must outlive its caller. It is made at its first use and survives
// every load of scenes.
class CoroutineObject : public engine::Component {
 public:
  static CoroutineObject& Instance();
};

}  // namespace app
