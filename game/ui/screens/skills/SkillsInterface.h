#pragma once
#include "game/ui/framework/Screen.h"

namespace ui {

// What the hero can do, and what he can still learn.
class SkillsInterface : public Screen {
 public:
  std::string_view WindowName() const override { return "Skills"; }

 private:
  void Refresh() override {}
};

}  // namespace ui
