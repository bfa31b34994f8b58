#include "game/ui/controls/GateLock.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"

namespace ui {

void GateLock::Describe(engine::Description<GateLock>& d) {
  FIELDS(gate, reason);
}

void GateLock::OnCreate() {
  auto& gates = app::App::Service<app::Gates>();
  const auto update = [this, &gates] { SetDisabledReason(gates.IsOpen(gate) ? "" : reason); };
  Listen(gates.OnChanged, update);
  update();
}

}  // namespace ui
