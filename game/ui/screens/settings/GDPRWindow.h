#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Asks the player to accept the terms and the privacy policy, once for each version of them. There is no way past it.
class GDPRWindow : public Window {
 public:
  static bool IsDue();

  static void Describe(engine::Description<GDPRWindow>& d);
  void OnAcceptClick();

 private:
  void Refresh() override {}
};

}  // namespace ui
