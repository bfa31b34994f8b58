#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Blocks all input while the player pays in the store.
class InAppLoading : public Window {
  void Refresh() override {}
};

}  // namespace ui
