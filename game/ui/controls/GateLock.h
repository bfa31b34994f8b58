#pragma once
#include "engine/ui/Group.h"
#include "game/app/Gates.h"

namespace ui {

// Disables the button on the same object until its gate is open, whatever state the button itself is in.
class GateLock : public engine::Group {
 public:
  static void Describe(engine::Description<GateLock>& d);
  void OnCreate() override;

 private:
  app::Gate gate = app::Gate::IsOpenShop;
};

}  // namespace ui
