#include "game/ui/controls/Lock.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"

namespace ui {

void Lock::Describe(engine::Description<Lock>& d) {
  FIELDS(gate);
}

void Lock::OnCreate() {
  auto& gates = app::App::Service<app::Gates>();
  const auto follow = [this, &gates] { SetInteractable(gates.IsOpen(gate)); };
  Listen(gates.OnChanged, follow);
  follow();
}

}  // namespace ui
