#pragma once
#include "game/ui/framework/Screen.h"

namespace ui {

// Makes new gear from materials and gold.
class CraftView : public Screen {
 public:
  std::string_view WindowName() const override { return "Craft"; }

 private:
  void Refresh() override {}
};

}  // namespace ui
