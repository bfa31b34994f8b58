#pragma once
#include "game/ui/framework/Screen.h"

namespace ui {

// What the hero carries.
class InventoryInterface : public Screen {
 public:
  std::string_view WindowName() const override { return "Inventory"; }

 private:
  void Refresh() override {}
};

}  // namespace ui
