/*
 * Finds the receivers in a tree of objects by dynamic_cast, so a component opts in just by
 * inheriting NeedsAppContext.
 */
#include "game/flow/AppContext.h"

namespace flow {

void InjectContext(engine::Object& root, AppContext& context) {
  root.Walk([&](engine::Object& object) {
    for (auto& component : object.Components()) {
      if (auto* receiver = dynamic_cast<NeedsAppContext*>(component.get())) receiver->Init(context);
    }
  });
}

}  // namespace flow
