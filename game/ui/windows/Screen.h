#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// A window that fills the space between header and footer, which stay on top of it. When the player leaves it,
// ScreenFrame decides where to go. Its template is based on Prefabs/UI/Screen.
class Screen : public Window {
 public:
  void Leave() override;
  int LowestOrder() const override { return 20; }
};

}  // namespace ui
