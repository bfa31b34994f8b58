#include "game/app/AppContext.h"

namespace app {

void Prepare(engine::Object& root, AppContext& context) {
  root.Walk([&](engine::Object& object) {
    for (auto& component : object.Components()) {
      if (auto* waiting = dynamic_cast<NeedsAppContext*>(component.get())) waiting->Init(context);
    }
  });
}

}  // namespace app
