#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Blocks all input and pauses the run while the player pays in the store or watches a video.
class WaitingWindow : public Window {
 public:
  std::string_view WindowName() const override { return "InAppLoading"; }
  bool PausesGame() const override { return true; }

 private:
  void Refresh() override {}
};

}  // namespace ui
