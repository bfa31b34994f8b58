#pragma once
#include "engine/ui/Group.h"
#include "game/app/Gates.h"

namespace ui {

// Disables the button on the same object until the tutorial has opened its gate, even if the button itself is enabled.
class GateLock : public engine::Group {
 public:
  static void Describe(engine::Description<GateLock>& d);
  void OnCreate() override;

 private:
  app::Gate gate = app::Gate::IsOpenShop;
};

}  // namespace ui
