#pragma once
#include "game/ui/framework/Screen.h"

namespace ui {

// What the hero wears, and what he is worth with it.
class EquipmentInterface : public Screen {
 public:
  std::string_view WindowName() const override { return "Equipment"; }

 private:
  void Refresh() override {}
};

}  // namespace ui
