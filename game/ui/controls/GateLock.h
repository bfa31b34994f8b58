#pragma once
#include "engine/ui/Group.h"
#include "engine/ui/LabelTerm.h"
#include "game/app/Gates.h"

namespace ui {

// Disables the button on the same object until the tutorial has opened its gate, even if the button itself is enabled.
class GateLock : public engine::Group {
 public:
  static void Describe(engine::Description<GateLock>& d);
  void OnCreate() override;

 private:
  app::Gate gate = app::Gate::IsOpenShop;
  engine::Term reason = "refusal_later";  // shown if the player clicks the button before that
};

}  // namespace ui
