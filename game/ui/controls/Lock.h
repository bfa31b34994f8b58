#pragma once
#include "engine/ui/Group.h"
#include "game/app/Gates.h"

namespace ui {

// Keeps the button beside it off until its gate is open, whatever else switches the button off.
class Lock : public engine::Group {
 public:
  static void Describe(engine::Description<Lock>& d);
  void OnCreate() override;

 private:
  app::Gate gate = app::Gate::IsOpenShop;
};

}  // namespace ui
