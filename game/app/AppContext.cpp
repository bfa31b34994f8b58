/*
 * Walks the object tree and initialises the components that a dynamic_cast finds to implement
 * NeedsAppContext, skipping the others.
 */
#include "game/app/AppContext.h"

namespace app {

void InjectContext(engine::Object& root, AppContext& context) {
  root.Walk([&](engine::Object& object) {
    for (auto& component : object.Components()) {
      if (auto* receiver = dynamic_cast<NeedsAppContext*>(component.get())) receiver->Init(context);
    }
  });
}

}  // namespace app
