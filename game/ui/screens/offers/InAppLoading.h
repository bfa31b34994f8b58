#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Keeps the player's hands off the game while he pays in the store.
class InAppLoading : public Window {
  void Refresh() override {}
};

}  // namespace ui
