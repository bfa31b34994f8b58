/*
 * Refuses presses with "refusal_later" while the gate is closed, and lifts that with an empty
 * reason once it opens.
 */
#include "game/ui/controls/Lock.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"

namespace ui {

void Lock::Describe(engine::Description<Lock>& d) {
  FIELDS(gate);
}

void Lock::OnCreate() {
  auto& gates = app::App::Service<app::Gates>();
  const auto follow = [this, &gates] { Refuse(gates.IsOpen(gate) ? "" : "refusal_later"); };
  Listen(gates.OnChanged, follow);
  // Sets the state at the start, before any change is reported.
  follow();
}

}  // namespace ui
