#pragma once
#include "engine/ui/Group.h"
#include "game/app/Gates.h"

namespace ui {

// Disables the button on the same object until the tutorial has opened its gate, even if the button itself is enabled.
// Players who click it before that read from which level on they can use it. Buttons that lead to a place don't need
// this, because `EventSender` locks them.
class GateLock : public engine::Group {
 public:
  static void Describe(engine::Description<GateLock>& d);
  bool Interactable() const override;
  std::string DisabledReason() const override;

 private:
  app::Feature gate = app::Feature::Shop;
};

}  // namespace ui
