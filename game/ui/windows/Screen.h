#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// A window that fills the place between header and footer, which stay above it. Whoever leaves it goes where their
// corner button leads. Its template is built on Prefabs/UI/Screen.
class Screen : public Window {
 public:
  void Leave() override;
  int LowestOrder() const override { return 20; }
};

}  // namespace ui
