#pragma once
#include "game/ui/framework/Window.h"

namespace ui {

// A window of a state of its own, between header and footer. Whoever leaves it goes where their corner button leads.
// Its template is built on Prefabs/UI/Screen.
class Screen : public Window {
 public:
  void Leave() override;
};

}  // namespace ui
